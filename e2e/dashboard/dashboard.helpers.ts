import type { Page } from '@playwright/test';
import { expect, type App } from '../testing/fixtures.ts';

export function dashboard(page: Page) {
  const netWorth = page.getByTestId('dashboard-net-worth');
  const transactions = page.getByTestId('dashboard-transactions');
  return {
    netWorth,
    transactions,
    investments: page.getByTestId('dashboard-investments'),
    netWorthTitle: netWorth.getByRole('heading').first(),
    transactionRows: transactions.getByRole('button', { name: /\$/ }),
    customize: page.getByRole('button', { name: 'Customize dashboard' }),
    refresh: page.getByRole('button', { name: 'Refresh', exact: true }),
  };
}

/** The cards further down load once somebody scrolls. */
export const loadLowerCards = (page: Page) =>
  dashboard(page).netWorth.evaluate((card) => card.scrollIntoView({ block: 'start' }));

/** Opens the app, and waits for the figures of its upper cards. */
export async function openDashboard(page: Page, app: App) {
  const screen = dashboard(page);
  await app.open('/');
  await expect(screen.netWorthTitle).toHaveText(/^\$[\d,]+ net worth$/);
  await loadLowerCards(page);
  await expect(screen.transactionRows).toHaveCount(5);
  await expect(screen.investments).toContainText(/\$[\d,]+ investments/);
  return screen;
}

/** Opens the app on an answer that the transactions card can't draw, which brings up the error screen. */
export async function crashDashboard(page: Page, app: App) {
  const data = { allTransactions: { __typename: 'TransactionList', results: [null] } };
  await page.route('**/graphql', (route) =>
    route.request().postData()?.includes('Mobile_GetTransactionsDashboardCard')
      ? route.fulfill({ json: { data } })
      : route.fallback(),
  );
  await app.open('/');
  await loadLowerCards(page);
  await expect(page.getByRole('heading', { name: 'Oops!' })).toBeVisible();
}
