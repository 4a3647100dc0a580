/*
 * Takes pictures of the screens that move money between accounts and goals: the allocation form,
 * the goal accounts, and the reconciliations. Each function brings the page to the state to be
 * shown and stops there, mostly after waiting for something that appears last.
 */
import { picture } from '../testing/picture.ts';
import { choose } from './goalMoney.helpers.ts';

picture('goal-allocation', async ({ app, page }) => {
  await app.open('/goals/savings/allocation');
  await choose(page, 'From', 'Rainy Day Savings');
  await choose(page, 'To', 'Emergency Fund');
  await page.getByRole('button', { name: /^Total available/ }).waitFor();
});

picture('goal-accounts', async ({ app, page }) => {
  await app.open('/goals');
  await page.getByRole('button', { name: 'Goal accounts' }).click();
  await page.getByRole('button', { name: 'Edit accounts' }).click();
  await page.getByRole('switch').first().waitFor();
});

picture('goal-account-turn-off', async ({ app, page }) => {
  await app.open('/goals');
  await page.getByRole('button', { name: 'Goal accounts' }).click();
  await page.getByRole('button', { name: 'Edit accounts' }).click();
  // Only opens the question about what the goals lose. It is not confirmed, so the account stays
  // in use.
  await page.getByRole('switch', { name: 'Use Rainy Day Savings for goals' }).click();
  await page.getByText('What each goal loses').waitFor();
});

picture('goal-cover-spending', async ({ app, page }) => {
  await app.open('/goals');
  await page.getByRole('button', { name: 'Goal accounts' }).click();
  await page.getByRole('button', { name: 'Reconcile account' }).click();
  await page.getByRole('radio').first().click();
});

picture('goal-reconciliations', async ({ app, page }) => {
  await app.open('/goals/savings/reconciliation-history');
  // The dollar sign is escaped, as it would otherwise match the end of any label. The first button
  // showing an amount is opened.
  await page.getByRole('button', { name: /\$/ }).first().click();
  await page.getByText('Transaction used to reconcile').waitFor();
});
