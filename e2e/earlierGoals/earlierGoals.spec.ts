/*
 * Takes the earlier goals through their whole life in the browser and compares the outcome with
 * what the server holds. The first test is a single chain in which the new goal's rank, target and
 * funding are set in turn and then expected together in the list from `listGoals`. The other two
 * cover the links between goals and accounts: which goals a transaction may join, and what becomes
 * of a debt's starting point.
 */
import type { Page } from '@playwright/test';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, expectAlert, field } from '../testing/page.ts';

// Applies to each test in this file, and the goals, accounts and counts expected below come from
// this sample.
test.use({ householdOptions: { sample: true, transactions: 300, earlierGoals: true } });

const card = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) });

async function choose(page: Page, menu: string, action: string) {
  await button(page, menu).click();
  await page.getByRole('menuitem', { name: action }).click();
}

/**
 * Asks the server instead of reading the page, so a change that was only drawn on the screen does
 * not pass.
 */
const listGoals = async (app: App) => {
  const { goalsV2 } = await app.graphql<{
    goalsV2: { name: string; priority: number; currentAmount: number; targetAmount: number | null }[];
  }>('{ goalsV2 { name priority currentAmount targetAmount } }');
  return goalsV2;
};

test('a goal is added, ranked, funded, budgeted, completed, archived and deleted', async ({ app, page }) => {
  await app.open('/goals');
  await choose(page, 'Goal options', 'Add a goal');
  await page.getByRole('checkbox', { name: 'Education' }).click();
  await app.expectAccessible();
  await button(page, 'Add goal').click();

  // The rank is matched against the row's plain text, where it runs straight into the name as
  // "#5Education". The cards further down are found by their accessible name, which has a space:
  // "#5 Education".
  const ranked = (rank: RegExp) => page.locator('[tabindex="0"]', { hasText: rank });
  // Any rank is accepted here, because the new goal's place before the move does not matter, only
  // that it is #5 after it.
  await ranked(/^#\d+Education/)
    .first()
    .press('Alt+ArrowUp');
  await expect(ranked(/^#5Education/).first()).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Next').click();
  await field(page, 'Target, Education').fill('5000');
  await button(page, 'Next').click();

  await card(page, '#5 Education').click();
  await page.getByRole('switch', { name: 'Rainy Day Savings' }).click();
  // What the other goals leave of the account.
  await expect(field(page, 'Amount from Rainy Day Savings')).toHaveValue(/^\$7,\d{3}/);
  await field(page, 'Amount from Rainy Day Savings').fill('2500.00');
  // `fill` leaves the focus in the field, so the edit is ended explicitly before the saved total
  // is checked.
  await field(page, 'Amount from Rainy Day Savings').blur();
  await expect(page.getByRole('main').getByText('$2,500 saved of $5,000')).toBeVisible();
  await app.expectAccessible();
  await page.goBack();
  await button(page, 'Next').click();
  await field(page, 'Monthly amount, Education').fill('75');
  await button(page, 'Next').click();
  await button(page, 'Next').click();

  await card(page, 'Education').click();
  // 2,500 of 5,000 is 50%, so this holds only if both the target and the share of the account were
  // kept.
  await expect(page.getByText('Saved 50% of $5,000')).toBeVisible();
  await expect(page.getByText('$75', { exact: true })).toBeVisible();
  await app.expectAccessible();
  await choose(page, 'Goal actions', 'Mark as completed');
  await expect(page.getByRole('main').getByText('Completed', { exact: true })).toBeVisible();
  await choose(page, 'Goal actions', 'Archive goal');
  await expectAlert(page, 'Archive goal', 'Archive');
  await expect(page.getByText('This goal has been archived')).toBeVisible();

  await app.restart();
  await expect(page.getByText('This goal has been archived')).toBeVisible();
  await app.open('/goals');
  // Education is one of the two, so the household already had an archived goal.
  await button(page, 'Show archived goals (2)').click();
  await card(page, 'Education').click();
  expect(await listGoals(app)).toContainEqual({
    name: 'Education',
    // After the active ones.
    priority: 6,
    currentAmount: 2500,
    targetAmount: 5000,
  });
  await choose(page, 'Goal actions', 'Delete goal');
  await expectAlert(page, 'Delete goal', 'Delete');
  // The deletion is still on its way when the alert closes, so the list is asked for again until
  // the goal is gone.
  await expect.poll(async () => (await listGoals(app)).map(({ name }) => name)).not.toContain('Education');
});

test('a transaction is linked to one of the goals that use its account', async ({ app, page }) => {
  await app.open('/transactions');
  const { accounts } = await app.graphql<{ accounts: { id: string; displayName: string }[] }>(
    '{ accounts { id displayName } }',
  );
  const savings = accounts.find(({ displayName }) => displayName === 'Rainy Day Savings');
  const { allTransactions } = await app.graphql<{ allTransactions: { results: { id: string }[] } }>(
    'query ($filters: TransactionFilterInput) { allTransactions(filters: $filters) { results(limit: 1) { id } } }',
    { filters: { accounts: [savings?.id] } },
  );
  await app.open(`/transactions/${allTransactions.results[0]?.id}`);
  const row = page.getByRole('button', { name: /^Goal/ });
  await row.click();
  // Goals that do not use the account must not be offered, so the number is checked and not just
  // the presence of one name.
  await expect(page.getByRole('radio')).toHaveCount(3);
  await page.getByRole('radio', { name: 'Norway by Train' }).click();
  await expect(row).toContainText('Norway by Train');
  await app.restart();
  await expect(row).toContainText('Norway by Train');
});

test('a debt keeps where it started when it gets another account', async ({ app, page }) => {
  await app.open('/goals');
  await card(page, 'Car Loan').click();
  // Has to be read before the second account is added, as it is what the last line compares with.
  const start = await page.getByRole('button', { name: /^Starting debt/ }).textContent();
  await button(page, 'Edit accounts').click();
  await page.getByRole('switch', { name: 'Home Mortgage' }).click();
  // The added mortgage makes the debt larger than at the start, so nothing counts as paid. Waiting
  // for this also makes sure the new account has been counted; otherwise the old page could pass
  // the check on the starting debt.
  await expect(page.getByText(/^\$0 paid of/)).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('button', { name: /^Starting debt/ })).toHaveText(start ?? '');
});
