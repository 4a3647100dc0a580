/*
 * Tops up a household with monthly bills through the API, as load for the benchmarks. Each bill
 * takes two calls in order: a payment, which yields the merchant's id, and an update that makes
 * this merchant recurring.
 */
import type { App } from '../testing/fixtures.ts';

const STREAMS = 100;

const COUNT = '{ recurringTransactionStreams(includeLiabilities: true) { stream { id } } }';

const ADD_PAYMENT = `mutation ($input: CreateTransactionMutationInput!) {
  createTransaction(input: $input) { transaction { merchant { id } } }
}`;

const MAKE_RECURRING = 'mutation ($input: UpdateMerchantInput!) { updateMerchant(input: $input) { merchant { id } } }';

/** Fills a household's recurring items up to a hundred, with a payment each. */
export async function addManyStreams(app: App) {
  const { recurringTransactionStreams } = await app.graphql<{ recurringTransactionStreams: unknown[] }>(COUNT);
  const { accounts } = await app.graphql<{ accounts: { id: string }[] }>(
    '{ accounts(filters: { accountSubtype: "checking" }) { id } }',
  );
  // Counts on from what exists: 12 streams lead to bills 13 to 100. With a hundred or more,
  // nothing is added.
  for (let number = recurringTransactionStreams.length + 1; number <= STREAMS; number++) {
    const amount = -10 - number / 100;
    const input = { accountId: accounts[0]?.id, merchantName: `Monthly bill ${number}`, amount };
    const { createTransaction } = await app.graphql<{
      createTransaction: { transaction: { merchant: { id: string } } };
    }>(ADD_PAYMENT, { input });
    // Days run from 1 to 28, which every month has: number 27 falls on the 28th, 28 on the 1st.
    const baseDate = `${new Date().getFullYear() - 1}-01-${String(1 + (number % 28)).padStart(2, '0')}`;
    const recurrence = { isRecurring: true, frequency: 'monthly', amount, baseDate };
    const merchantId = createTransaction.transaction.merchant.id;
    await app.graphql(MAKE_RECURRING, { input: { merchantId, recurrence } });
  }
}
