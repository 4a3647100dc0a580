/*
 * Puts the dashboard into the states that are to be pictured: filled, empty, loading, failing, and
 * with a sheet open. Delays, failures and flags are set before the app opens, and each scene then
 * waits for an element that shows its state has been reached.
 */
import type { Page } from '@playwright/test';
import { picture } from '../testing/picture.ts';
import { loadLowerCards } from './dashboard.helpers.ts';

/**
 * The chart's slider stands for a drawn net worth chart.
 */
const loaded = (page: Page) => page.getByRole('slider', { name: 'Point on the chart' }).waitFor();
async function scrollTo(page: Page, testId: string) {
  // Goes down in two steps, because the cards below load only after a first scroll; the second
  // then centres the one wanted.
  await loadLowerCards(page);
  await page.getByTestId(testId).evaluate((card) => card.scrollIntoView({ block: 'center' }));
}

/**
 * Held back together for the loading picture, and made to fail together for the failing one.
 */
const CARD_QUERIES = [
  'Common_GetAggregateSnapshots',
  'Mobile_GetSpendingDashboardCard',
  'Mobile_GetTransactionsDashboardCard',
  'Mobile_GetInvestmentsDashboardCard',
];

picture('dashboard', async ({ app, page }) => {
  await app.open();
  await loaded(page);
});

picture('dashboard-end', async ({ app, page }) => {
  await app.open();
  await loaded(page);
  await page.getByRole('tab', { name: 'Page 2 of 3' }).click();
  await scrollTo(page, 'dashboard-investments');
});

picture(
  'dashboard-empty',
  async ({ app, page }) => {
    await app.open();
    await page.getByText(/net worth$/).waitFor();
  },
  { sample: false },
);

picture('dashboard-loading', async ({ app, page, controls }) => {
  // Twenty seconds are meant to outlast the scene, so the cards are still loading when it ends.
  for (const name of CARD_QUERIES) await controls.delay(name, 20_000);
  await controls.setFlag('show-outage-banner', 'on', {
    message: 'Some banks are slow to answer today. Balances may be a few hours old.',
    link: 'https://example.com/status',
  });
  await app.open();
  // Waits for the card alone, since its figures are still held back.
  await page.getByTestId('dashboard-net-worth').waitFor();
});

picture('dashboard-failing', async ({ app, page, controls, allowConsoleError }) => {
  allowConsoleError(/500/);
  // With a limited number of failures, a repeated request could fill a card before the picture.
  for (const name of CARD_QUERIES) await controls.fail(name, { times: Infinity });
  await app.open();
  await page.getByText("We couldn't load your accounts").waitFor();
  await scrollTo(page, 'dashboard-transactions');
});

picture('dashboard-customize', async ({ app, page }) => {
  await app.open();
  await page.getByRole('button', { name: 'Customize dashboard' }).click();
  // The change is left unapplied, which keeps the sheet open with the box switched over.
  await page.getByRole('checkbox', { name: 'Investments' }).click();
});

picture('dashboard-review-choice', async ({ app, page }) => {
  await app.open();
  await loadLowerCards(page);
  await page.getByRole('button', { name: 'Show transactions: All' }).click();
  // The choices are awaited by the name of a household member, not just by the opening of the
  // sheet.
  await page.getByRole('radio', { name: /Sam/ }).waitFor();
});
