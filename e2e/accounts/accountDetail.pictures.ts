/*
 * Brings the app to the account screens that are to be pictured, one named picture for each set of
 * steps. The steps go through the same helpers as the tests and stop at the state to be shown, so
 * dialogs stay open and forms unsent.
 */
import { openAccount, openAccountEditor, openAccounts, openMilestone } from './accounts.helpers.ts';
import { picture } from '../testing/picture.ts';

picture('account-card', ({ page, app }) => openAccount(page, app, 'Travel Card'));

picture('account-transactions', async ({ page, app }) => {
  await openAccount(page, app, 'Studio Checking');
  // The summary has to be there before the pointer is put on its heading, because the wheel
  // scrolls whatever lies under the pointer.
  await page.getByTestId('transactions-summary').waitFor();
  await page.getByRole('heading', { name: 'Summary' }).hover();
  await page.mouse.wheel(0, 350);
});

picture('account-holdings', async ({ page, app }) => {
  await openAccount(page, app, 'Joint Brokerage');
  // Holdings that came in after the scrolling would push the button away again.
  await page.getByText('VTI').first().waitFor();
  await page.getByRole('button', { name: 'Add holding' }).scrollIntoViewIfNeeded();
});

picture('account-disconnected', async ({ page, app, controls }) => {
  // Refreshes before the screen is opened, and moves the clock on by 20 seconds, so that the
  // failed refresh of this loan is there to show.
  await app.graphql('mutation { forceRefreshAllAccounts { success } }');
  await controls.advanceClock(20_000);
  await openAccount(page, app, 'Car Loan');
});

picture('account-edit', async ({ page, app }) => {
  await openAccount(page, app, 'Travel Card');
  await openAccountEditor(page);
});

picture('account-edit-status', async ({ page, app }) => {
  await openAccount(page, app, 'Joint Checking');
  await openAccountEditor(page);
  await page.getByRole('button', { name: 'Delete account' }).scrollIntoViewIfNeeded();
});

picture('account-close', async ({ page, app }) => {
  await openAccount(page, app, 'Wallet');
  await openAccountEditor(page);
  await page.getByRole('button', { name: 'Close account' }).click();
  // Stops at the last step, before the closing is confirmed.
  await page.getByRole('button', { name: 'Next' }).click();
});

picture('account-types', async ({ page, app }) => {
  await openAccounts(page, app);
  await page.getByRole('button', { name: 'Link account' }).click();
  await page.getByRole('button', { name: 'Add manual account' }).click();
  await page.getByRole('heading', { name: 'Liabilities' }).waitFor();
});

picture('account-new', async ({ page, app }) => {
  await openAccounts(page, app);
  await page.getByRole('button', { name: 'Link account' }).click();
  await page.getByRole('button', { name: 'Add manual account' }).click();
  // Without `exact`, any button with "cash" somewhere in its name would match too.
  await page.getByRole('button', { name: 'Cash', exact: true }).click();
  await page.getByRole('textbox', { name: 'Name' }).fill('Holiday Jar');
  await page.getByRole('textbox', { name: 'Balance' }).fill('1250.00');
});

picture('account-milestone', async ({ page, app }) => {
  await openMilestone(app);
  await page.getByRole('radio', { name: 'orange accent colour' }).click();
});
