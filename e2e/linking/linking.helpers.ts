import type { Page } from '@playwright/test';
import { expect, type App } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';

/** The page of the provider, or of what stands in for it. */
export const bankPage = (page: Page) => page.frameLocator('iframe');

export async function openAddAccount(page: Page, app: App) {
  await app.open('/accounts');
  await button(page, 'Link account').or(button(page, 'Add an account')).first().click();
  await expect(button(page, /^Banks & credit cards/)).toBeVisible();
}

/** Searches for an institution on the add-account screen, and presses it. */
export async function chooseInstitution(page: Page, name: string) {
  await page.getByRole('searchbox').fill(name);
  await page.getByRole('button', { name: new RegExp(`^${name}`) }).click();
}

/** Says yes at the bank, and waits for the accounts. */
export async function connect(page: Page, choice: string | RegExp = /^Connect \d/) {
  await bankPage(page).getByRole('button', { name: choice }).click();
  await expect(page.getByRole('heading', { name: /synced$/ })).toBeVisible();
}
