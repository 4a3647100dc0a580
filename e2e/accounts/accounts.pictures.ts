/*
 * Brings the accounts screens into the states to be pictured, each under its own name. The
 * callbacks end by waiting for a text or by finishing an action, and most begin with openAccounts.
 */
import { picture } from '../testing/picture.ts';
import { accountRow, chooseFromMenu, openAccounts, refreshAll } from './accounts.helpers.ts';

picture('accounts', ({ page, app }) => openAccounts(page, app));

picture('accounts-debts', async ({ page, app }) => {
  await openAccounts(page, app);
  await accountRow(page, 'Car Loan').scrollIntoViewIfNeeded();
  await refreshAll(page);
});

picture(
  'accounts-empty',
  async ({ page, app }) => {
    // Without the sample there is no Joint Checking row, so openAccounts would wait for it in
    // vain.
    await app.open('/accounts');
    await page.getByText('See everything you own and owe in one place').waitFor();
  },
  { sample: false },
);

picture('accounts-breakdown', async ({ page, app }) => {
  await openAccounts(page, app);
  await page
    .getByRole('button', { name: /% of assets$/ })
    .first()
    .click();
  await page.getByText('Liabilities', { exact: true }).waitFor();
});

picture('accounts-group-order', async ({ page, app }) => {
  await openAccounts(page, app);
  await chooseFromMenu(page, 'Reorder groups');
  await page.getByRole('dialog').getByText('Real Estate').waitFor();
});

picture('accounts-filters', async ({ page, app }) => {
  await openAccounts(page, app);
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByText('Filter by').waitFor();
});

picture('accounts-refreshed', async ({ page, app, controls }) => {
  await openAccounts(page, app);
  await refreshAll(page);
  await page.getByRole('button', { name: /accounts synced/ }).click();
  // Shows that the refresh is under way before the clock moves. The 20 seconds then carry it to
  // its end.
  await page.getByText('Waiting...').first().waitFor();
  await controls.advanceClock(20_000);
  await page.getByText('Sync complete').waitFor();
});
