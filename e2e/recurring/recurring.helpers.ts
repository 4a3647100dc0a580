import type { Page } from '@playwright/test';
import type { App } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

/** Waits for the month, and for the dashboard beneath, which loads as well. */
export async function waitForMonth(page: Page) {
  await page
    .getByText(/ total$/)
    .first()
    .waitFor();
  await page.waitForLoadState('networkidle');
}

export async function openRecurring(page: Page, app: App) {
  await app.open('/recurring');
  await waitForMonth(page);
}

export const options = (page: Page, name: string) => button(page, `Options for ${name}`);

export const monthTitle = (page: Page) => heading(page, /^[A-Z][a-z]+ \d{4}$/);

/** The days of a month, such as "March 2026", on which something is due. */
export const daysOf = (page: Page, month: string) =>
  page.getByRole('button', { name: new RegExp(`^${month.split(' ')[0]} .* recurring items?$`) });

/** Pages back, and waits for what that month holds. Gives its title. */
export async function openLastMonth(page: Page) {
  const thisMonth = (await monthTitle(page).textContent()) ?? '';
  await button(page, 'Previous month').click();
  await monthTitle(page).filter({ hasNotText: thisMonth }).waitFor();
  const month = (await monthTitle(page).textContent()) ?? '';
  await daysOf(page, month).first().waitFor();
  return month;
}
