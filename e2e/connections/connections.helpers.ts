import type { Page } from '@playwright/test';
import type { App } from '../testing/fixtures.ts';
import { button, field } from '../testing/page.ts';

export const WHOLE_REFRESH_MS = 20_000;

interface Clock {
  advanceClock: (ms: number) => Promise<unknown>;
}

/** The first refresh loses the connection of the car loan. */
export async function loseConnection(app: App, controls: Clock) {
  await app.graphql('mutation { forceRefreshAllAccounts { success } }');
  await controls.advanceClock(WHOLE_REFRESH_MS);
  await app.graphql('{ hasAccountsSyncing }');
}

/** On the stand-in's page, which is a frame. */
export const reconnect = (page: Page) =>
  page.frameLocator('iframe').getByRole('button', { name: 'Reconnect', exact: true }).click();

export async function chooseForConnection(page: Page, institution: string, action: string) {
  await button(page, `Options for ${institution}`).click();
  await page.getByRole('menuitem', { name: action }).click();
}

/** In the question that ends a connection. */
export async function confirmEnd(page: Page, institution: string, choice?: string) {
  if (choice) await page.getByRole('radio', { name: choice }).click();
  await field(page, institution).fill(institution.toUpperCase());
  await button(page, 'Delete permanently').click();
}
