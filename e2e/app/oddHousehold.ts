import type { Page } from '@playwright/test';
import type { App, Fixtures } from '../testing/fixtures.ts';

const READ = `{
  accounts { id displayName }
  categories { id name }
  businessEntities { id }
}`;

const CREATE = `mutation ($input: CreateTransactionMutationInput!) {
  write: createTransaction(input: $input) { errors { message } transaction { id } }
}`;
const UPDATE = `mutation ($input: UpdateTransactionMutationInput!) {
  write: updateTransaction(input: $input) { errors { message } }
}`;
const SPLIT = `mutation ($input: UpdateTransactionSplitMutationInput!) {
  write: updateTransactionSplit(input: $input) { errors { message } }
}`;
const CREATE_INVESTMENTS = `mutation ($input: CreateManualInvestmentsAccountInput!) {
  write: createManualInvestmentsAccount(input: $input) { errors { message } account { id } }
}`;
const UPDATE_ACCOUNT = `mutation ($input: UpdateAccountMutationInput!) {
  write: updateAccount(input: $input) { errors { message } }
}`;

/** A day of an earlier month. */
export function monthsAgo(months: number, day: number) {
  const today = new Date();
  return new Date(today.getFullYear(), today.getMonth() - months, day).toLocaleDateString('sv');
}

interface Details {
  category?: string;
  accountId?: string;
  businessEntityId?: string;
}

interface Answer {
  write: { errors: unknown; transaction?: { id: string }; account?: { id: string } };
}

/**
 * Gives a sample household what figures are easily wrong about: hidden, split, refunded and excluded transactions, at both
 * ends of months, a merchant that pays and is paid, refunds of more than was bought, a transfer without its other side, and
 * accounts that are hidden or closed or don't tell what they hold. For it, the month ends today. The sample has pending
 * transactions and businesses already.
 */
export async function makeOdd(app: App, page: Page, controls: Fixtures['controls']) {
  const today = new Date();
  today.setMonth(today.getMonth() + 1, 0);
  await controls.setClock(today);
  await page.clock.setSystemTime(today);

  async function write(mutation: string, input: object) {
    const answer = await app.graphql<Answer>(mutation, { input });
    if (answer.write.errors) throw new Error(JSON.stringify(answer.write.errors));
    return (answer.write.transaction ?? answer.write.account)?.id ?? '';
  }

  const { accounts, categories, businessEntities } = await app.graphql<{
    accounts: { id: string; displayName: string }[];
    categories: { id: string; name: string }[];
    businessEntities: { id: string }[];
  }>(READ);
  const accountId = (name: string) => accounts.find(({ displayName }) => displayName === name)?.id;
  const categoryId = (name: string) => categories.find((category) => category.name === name)?.id;
  const add = (amount: number, date: string, { category = 'Groceries', ...more }: Details = {}) =>
    write(CREATE, {
      merchantName: 'Corner Deli',
      accountId: accountId('Joint Checking'),
      categoryId: categoryId(category),
      amount,
      date,
      ...more,
    });
  const addHidden = async (...transaction: Parameters<typeof add>) =>
    write(UPDATE, { id: await add(...transaction), hideFromReports: true });

  // The last 12 months begin between these two.
  await add(-12.25, monthsAgo(12, 1));
  await add(-31.4, monthsAgo(12, today.getDate()));
  for (const months of [1, 2, 3, 4]) {
    await add(-40.1 * months, monthsAgo(months, 1));
    await add(-3.05, monthsAgo(months, 27));
  }
  await addHidden(-100, monthsAgo(1, 9));
  await add(18.3, monthsAgo(1, 12));
  await add(2500, monthsAgo(1, 14), { category: 'Paychecks' });
  await add(-60, monthsAgo(1, 10), { category: 'Transfer' });
  const ofBusiness = { businessEntityId: businessEntities[0]?.id };
  await add(-44, monthsAgo(1, 20), ofBusiness);
  await addHidden(-9.5, monthsAgo(1, 21), ofBusiness);
  await write(SPLIT, {
    transactionId: await add(-90, monthsAgo(1, 11)),
    splitData: [
      { amount: -50, categoryId: categoryId('Groceries') },
      { amount: -25, categoryId: categoryId('Gifts') },
      { amount: -15, categoryId: categoryId('Groceries'), hideFromReports: true },
    ],
  });

  // One category was paid back more than it cost, and then all of a month.
  for (const [months, refund] of [
    [1, 900],
    [3, 30_000],
  ] as const) {
    await add(-80, monthsAgo(months, 5), { category: 'Clothing' });
    await add(refund, monthsAgo(months, 16), { category: 'Clothing' });
  }

  const unlisted = { manualInvestmentsTrackingMethod: 'balances', initialBalance: 10_000 };
  await write(CREATE_INVESTMENTS, { ...unlisted, name: 'Pension' });
  const hidden = await write(CREATE_INVESTMENTS, { ...unlisted, name: 'Employee Shares' });
  await write(UPDATE_ACCOUNT, { id: hidden, hideFromList: true });

  await add(-55, monthsAgo(1, 13), { accountId: accountId('Wallet') });
  await write(UPDATE_ACCOUNT, { id: accountId('Wallet'), hideTransactionsFromReports: true });
  await write(UPDATE_ACCOUNT, { id: accountId('Family Car'), hideFromList: true });
  await write(UPDATE_ACCOUNT, { id: accountId('Rainy Day Savings'), deactivatedAt: monthsAgo(1, 15) });
}
