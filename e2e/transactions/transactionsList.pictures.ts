/*
 * Brings the Transactions screen into the states that are to be pictured, each under a name of its
 * own. A callback opens the list by its address, takes the steps to the wanted state through
 * `transactionsList`, and often ends by waiting for something that tells this state from a
 * half-loaded one. Options such as `sample` go in as a third argument.
 */
import { picture } from '../testing/picture.ts';
import { transactionsList } from './transactionsList.helpers.ts';

picture('transactions-list', async ({ app, page }) => {
  await app.open('/transactions');
  await transactionsList(page).summary.getByText('$').waitFor();
});

// The filter comes from the address, and the button for marking all shows that it took effect.
picture('transactions-list-needs-review', async ({ app, page }) => {
  await app.open('/transactions?needsReview=true');
  await transactionsList(page)
    .button(/^Mark all/)
    .waitFor();
});

picture(
  'transactions-list-empty',
  async ({ app, page }) => {
    await app.open('/transactions');
    await page.getByTestId('placeholder-transactions').waitFor();
  },
  { sample: false },
);

// The failure is set before the screen opens and never runs out, so a repeated request can't turn
// the picture into a loaded list.
picture('transactions-list-failed', async ({ app, page, controls, allowConsoleError }) => {
  allowConsoleError(/500/);
  await controls.fail('Mobile_GetTransactionsList', { times: Infinity });
  await app.open('/transactions');
  await transactionsList(page).button('Try again').waitFor();
});

// One filter is already set by the address, so the form is shown with a choice made.
picture('transactions-filters', async ({ app, page }) => {
  await app.open('/transactions?debitsOnly=true');
  await transactionsList(page).openFilters();
  await page.getByRole('radio', { name: 'Anyone' }).waitFor();
});

picture('transactions-filters-dates', async ({ app, page }) => {
  const { openFilters, button } = transactionsList(page);
  await app.open('/transactions');
  await openFilters();
  await button('All time').click();
  await button('Custom range').click();
});

picture('transactions-filters-amounts', async ({ app, page }) => {
  const { openFilters, button } = transactionsList(page);
  await app.open('/transactions');
  await openFilters();
  await button('Amounts').click();
  await page.getByRole('radio', { name: 'Between' }).click();
});

// Marks the second row only, so marked and unmarked rows are both in view.
picture('transactions-bulk-selection', async ({ app, page }) => {
  const { button, marks } = transactionsList(page);
  await app.open('/transactions');
  await button('Select').click();
  await marks.nth(1).click();
});

picture('transactions-bulk-form', async ({ app, page }) => {
  const { editFirst, choose } = transactionsList(page);
  await app.open('/transactions');
  await editFirst(5);
  await choose('Notes', 'Replace notes');
});

// Two different changes, so that the summary has more than one to list.
picture('transactions-bulk-summary', async ({ app, page }) => {
  const { editFirst, choose, button } = transactionsList(page);
  await app.open('/transactions');
  await editFirst(2);
  await choose('Notes', 'Remove notes');
  await choose('Visibility', 'Hide transactions');
  await button('Review changes').click();
  await page.getByText('Does this look right?').waitFor();
});
