import type { Page } from '@playwright/test';
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import type { App, Fixtures } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';

type Controls = Fixtures['controls'];

export const reviewCard = (page: Page) => page.getByTestId('dashboard-review');
export const next = (page: Page) => button(page, 'Next');

/** Goes on by one page, and waits until a slow phone has turned it. */
export async function turnPage(page: Page) {
  const label = await page.getByRole('progressbar', { name: /^Page / }).getAttribute('aria-label');
  await next(page).click();
  await page.getByRole('progressbar', { name: label ?? '', exact: true }).waitFor({ state: 'hidden' });
}

/** Shows last month on the dashboard's card, which in a month's first days begins with it. */
export async function openLastMonthCard(page: Page, app: App) {
  const card = reviewCard(page);
  const lastMonth = new Date();
  lastMonth.setDate(0);
  const name = lastMonth.toLocaleDateString('en-US', { month: 'long' });
  await app.open('/');
  await loadLowerCards(page);
  await card.getByText(/'s (progress|review)$/).waitFor();
  const title = card.getByText(`${name} ${lastMonth.getFullYear()}`);
  if (!(await title.isVisible())) {
    // On a month's first day nothing of it is left to review, so the card is folded.
    const previous = card.getByRole('button', { name: 'Previous month' });
    if (!(await previous.isVisible())) await card.getByRole('button', { name: /'s progress$/ }).click();
    await previous.click();
  }
  await title.waitFor();
  return { card, month: name, open: card.getByRole('button', { name: /^(Open review|Resume|See it again)$/ }) };
}

/** Opens last month's review, past the words that come once. */
export async function openLastMonth(page: Page, app: App) {
  const { card, month, open } = await openLastMonthCard(page, app);
  await open.click();
  await button(page, 'Get started').click();
  return { card, month };
}

/** Has the household be in this year's January, when last year's review is offered. */
export async function moveToJanuary(page: Page, controls: Controls) {
  const january = new Date(new Date().getFullYear(), 0, 10, 12);
  await controls.setFlag('yearly-review-prompt', 'on');
  await controls.setClock(january);
  await page.clock.setSystemTime(january);
  return { lastYear: january.getFullYear() - 1, viewProgress: button(page, 'View progress').last() };
}
