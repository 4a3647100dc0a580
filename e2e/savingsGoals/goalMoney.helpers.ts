/*
 * Gives the tests of goals their shortcuts: goals, contributions and transactions are made over
 * GraphQL instead of through the screens. A test usually takes an id from addGoal and one from
 * getAccount, hands both to contribute, and later asks readHeld what the goal holds. Only choose
 * works on the page.
 */
import type { Page } from '@playwright/test';
import { expect, type App } from '../testing/fixtures.ts';

interface Account {
  id: string;
  displayName: string;
  displayBalance: number;
}

interface Summary {
  account: Account & { balanceNeedingReconciliation: number };
  availableBalance: number;
  balancesByGoal: { amount: number; goal: { name: string } }[];
}

/** Adds a goal without money, and gives its id. */
export async function addGoal(app: App, name: string, targetAmount?: number) {
  const { createSavingsGoals } = await app.graphql<{ createSavingsGoals: { savingsGoals: { id: string }[] } }>(
    `mutation ($input: CreateSavingsGoalsInput!) { createSavingsGoals(input: $input) { savingsGoals { id } } }`,
    { input: { goals: [{ name, type: 'savings', priority: 1, targetAmount }] } },
  );
  return createSavingsGoals.savingsGoals[0]?.id ?? '';
}

/**
 * The name must match exactly. An unknown one throws here, where the message can name it, and not
 * later in a request without an id.
 */
export async function getAccount(app: App, name: string) {
  const { accounts } = await app.graphql<{ accounts: Account[] }>('{ accounts { id displayName displayBalance } }');
  const account = accounts.find(({ displayName }) => displayName === name);
  if (!account) throw new Error(`There is no account "${name}"`);
  return account;
}

export async function contribute(app: App, goalId: string, accountId: string, amount: number) {
  const { createSavingsGoalContribution } = await app.graphql<{
    createSavingsGoalContribution: { errors: { message: string } | null };
  }>(
    `mutation ($input: CreateSavingsGoalContributionInput!) {
      createSavingsGoalContribution(input: $input) { errors { message } }
    }`,
    { input: { id: goalId, accountId, amount, date: '2026-01-05', includeInBudget: true } },
  );
  // The server reports a refused contribution inside its answer, so the request itself can succeed
  // while no money has moved.
  expect(createSavingsGoalContribution.errors).toBeNull();
}

/** What a goal holds in an account, after a check that nothing of its balance is unaccounted for. */
export async function readHeld(app: App, goalName: string, accountName: string) {
  const { goalAccountsAllocationSummary: items } = await app.graphql<{ goalAccountsAllocationSummary: Summary[] }>(
    `{ goalAccountsAllocationSummary {
      account { id displayName displayBalance balanceNeedingReconciliation }
      availableBalance
      balancesByGoal { amount goal { name } }
    } }`,
  );
  const item = items.find(({ account }) => account.displayName === accountName);
  // An account that the summary does not list holds nothing for goals. A goal missing from a
  // listed account gives 0 in the same way below.
  if (!item) return 0;
  const { account, availableBalance, balancesByGoal } = item;
  // A negative amount counts as 0 in the sum: 300 and -20 make 300.
  const held = balancesByGoal.reduce((sum, { amount }) => sum + Math.max(0, amount), 0);
  // The three parts have to add up to the balance. With 215.68 held, 84.32 to reconcile and 700
  // available, the account must show 1,000. The comparison to two decimals absorbs rounding errors
  // of the sum.
  expect(held + account.balanceNeedingReconciliation + availableBalance).toBeCloseTo(account.displayBalance, 2);
  return balancesByGoal.find(({ goal }) => goal.name === goalName)?.amount ?? 0;
}

/** Chooses in the list that one of the allocation form's two fields opens. */
export async function choose(page: Page, side: 'From' | 'To', name: string) {
  // The button's label starts with the side and goes on with the current choice, so only its
  // beginning is matched.
  await page.getByRole('button', { name: new RegExp(`^${side}, `) }).click();
  await page.getByRole('radio', { name: new RegExp(name) }).click();
  // Waits until the field shows the choice, so that the caller's next step does not run against
  // the open list.
  await expect(page.getByRole('button', { name: new RegExp(`^${side}, ${name}`) })).toBeVisible();
}

interface NewTransaction {
  merchantName: string;
  amount: number;
  account: string;
  category: string;
}

/**
 * Account and category are given by name and looked up here. The amount is signed, and money spent
 * is negative, as in -84.32.
 */
export async function addTransaction(app: App, { merchantName, amount, account, category }: NewTransaction) {
  const { categories } = await app.graphql<{ categories: { id: string; name: string }[] }>(
    '{ categories { id name } }',
  );
  const accountId = (await getAccount(app, account)).id;
  const categoryId = categories.find(({ name }) => name === category)?.id;
  await app.graphql(
    `mutation ($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }`,
    { input: { merchantName, amount, accountId, categoryId } },
  );
}
