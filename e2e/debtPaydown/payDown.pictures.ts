/*
 * Each callback drives the debt paydown page into one state and ends on a step that waits for an
 * element of that state, so the picture has something definite to show. Two of the states cannot
 * be reached by clicking here, so they first change the accounts over GraphQL and only then open
 * the page, which loads with the new terms.
 */
import type { Fixtures } from '../testing/fixtures.ts';
import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';

const PATH = '/goals/debt-paydown';
/**
 * Several drawings can match, hence `first()` where this is used: Playwright refuses to wait on a
 * locator that finds more than one element.
 */
const TIMELINE = '[aria-label="Your debts over time"] svg';

picture('pay-down', async ({ page, app }) => {
  await app.open(PATH);
  await page.locator(TIMELINE).first().waitFor();
});

/** Keeps these debts in the plan, with other terms, and leaves out the rest. */
async function planOnly(app: Fixtures['app'], terms: Record<string, object>) {
  const { accounts } = await app.graphql<{ accounts: { id: string; displayName: string; type: { name: string } }[] }>(
    '{ accounts { id displayName type { name } } }',
  );
  for (const { id, displayName, type } of accounts) {
    if (!['credit', 'loan'].includes(type.name)) continue;
    // An empty object still counts as listed, because `??` falls through only on null or
    // undefined. So `'Travel Card': {}` sends the id alone and keeps the card as it is, while an
    // unlisted card is sent with `excludeFromDebtPaydown: true`.
    const input = { id, ...(terms[displayName] ?? { excludeFromDebtPaydown: true }) };
    await app.graphql(
      'mutation ($input: UpdateAccountMutationInput!) { updateAccount(input: $input) { errors { message } } }',
      { input },
    );
  }
}

picture('pay-down-missing', async ({ page, app }) => {
  // Null takes the value away, which leaves one debt without a rate and the other without a
  // payment.
  await planOnly(app, { 'Car Loan': { interestRate: null }, 'Everyday Rewards Card': { plannedPayment: null } });
  await app.open(PATH);
  await page.getByText('Missing from your plan').waitFor();
  await page.locator(TIMELINE).first().waitFor();
});

picture('pay-down-endless', async ({ page, app }) => {
  await planOnly(app, { 'Car Loan': { minimumPayment: 20 }, 'Travel Card': {} });
  await app.open(PATH);
  await page
    .getByText(/paying off Car Loan takes longer/)
    .first()
    .waitFor();
});

picture('pay-down-accounts', async ({ page, app }) => {
  await app.open(PATH);
  await page.getByRole('heading', { name: 'Credit Card' }).scrollIntoViewIfNeeded();
});

picture('pay-down-calculator', async ({ page, app }) => {
  await app.open(PATH);
  await button(page, 'Savings Calculator').click();
  await page.getByRole('radio', { name: 'Avalanche' }).click();
  await page.getByText('One-time payment').waitFor();
});

picture('pay-down-select', async ({ page, app }) => {
  await app.open(PATH);
  await button(page, 'Pay down options').click();
  await page.getByRole('menuitem', { name: 'Edit debt accounts' }).click();
  await page.getByText('Which debts do you want to pay down?').waitFor();
});

picture('pay-down-apply', async ({ page, app }) => {
  await app.open(PATH);
  await button(page, 'Pay down options').click();
  await page.getByRole('menuitem', { name: 'Apply plan to budget' }).click();
  await page.getByRole('checkbox', { name: 'Travel Card' }).waitFor();
});
