import type { Page } from '@playwright/test';
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import type { App } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

export const recapCard = (page: Page) => button(page, 'Your Weekly Recap');

/** The first words of the overview. */
export const overview = (page: Page) =>
  heading(page, /^(You (kept|spent) \$[\d,.]+ |You came out even |Last week was )/);

const CONSENT = 'mutation { updateUserProfile(input: { aiAssistantOptedIn: true }) { userProfile { id } } }';

export async function pressRecapCard(page: Page) {
  await loadLowerCards(page);
  await recapCard(page).click();
}

/** Opens the recap as a member who has agreed to it before. */
export async function openRecap(page: Page, app: App) {
  await app.graphql(CONSENT);
  await app.open('/');
  await pressRecapCard(page);
}
