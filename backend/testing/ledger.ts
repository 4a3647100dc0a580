import { sumBy } from 'es-toolkit';
import { requireAccount } from '../accounts/accounts.ts';
import { readSystemCategoryIds } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import { newId } from '../frame/ids.ts';
import type { CreateTransactionMutationInput, TransactionFilterInput } from '../generated/resolvers.ts';
import { toGivenMerchant } from '../merchants/merchants.ts';
import { listTags } from '../tags/tags.ts';
import { createTransaction } from '../transactions/edits.ts';
import { addTransactions } from '../transactions/writes.ts';
import type { setUpTestServer } from './testServer.ts';

export interface Listed {
  id: string;
  amount: number;
  date: string;
  merchant: { name: string };
  tags: { name: string }[];
}

export interface Payload {
  errors: { message: string } | null;
  [field: string]: unknown;
}

const LIST = `query ($filters: TransactionFilterInput) {
  allTransactions(filters: $filters) { totalCount results { id amount date merchant { name } tags { name } } }
  aggregates(filters: $filters) { summary { sum } }
}`;

const DELETE_CONNECTION = `mutation ($id: ID!) { deleteCredential(input: { credentialId: $id }) { deleted } }`;

/** A household with the sample's members and accounts, no transactions and no rules, on 18 March 2026, a Wednesday. */
export async function createLedger(server: ReturnType<typeof setUpTestServer>) {
  const home = await server.createHousehold({ sample: true, transactions: 1, years: 0.1 });
  const { scope } = home;
  await scope.db.deleteFrom('transaction').execute();
  await scope.db.deleteFrom('rule').execute();
  home.setClock('2026-03-18T12:00:00Z');
  await scope.db.updateTable('standInAccount').set({ toldUntil: '2026-03-17' }).execute();
  await scope.db.updateTable('credential').set({ createdAt: '2026-01-05T12:00:00Z' }).execute();
  const accounts = await scope.db.selectFrom('account').selectAll().orderBy('order').execute();
  const categoryId = await readSystemCategoryIds(scope);
  const tags = await listTags(scope);
  const accountId = (subtype: string) => accounts.find((account) => account.subtype === subtype)?.id ?? newId();

  return {
    ...home,
    accountId,
    categoryId,
    tagId: (name: string) => tags.find((tag) => tag.name === name)?.id ?? newId(),

    async add(
      merchantName: string,
      amount: number,
      category: SystemCategory = 'groceries',
      more: CreateTransactionMutationInput = {},
    ) {
      const input = {
        merchantName,
        amount,
        categoryId: categoryId(category),
        accountId: accountId('checking'),
        ...more,
      };
      return (await createTransaction(scope, input)).id;
    },

    /** Adds a transaction as its bank tells of it, with the merchant's name as the bank writes it. */
    async bring(
      bankName: string,
      amount: number,
      date: string,
      { account = 'checking', category = 'subscriptions' }: { account?: string; category?: SystemCategory } = {},
    ) {
      const row = {
        id: newId(),
        accountId: accountId(account),
        date,
        cents: Math.round(amount * 100),
        ...(await toGivenMerchant(scope, bankName)),
        categoryId: categoryId(category),
        isManual: false,
      };
      await addTransactions(scope, [row], 'refresh');
      return row.id;
    },

    /** Deletes the connection of an account, and of those that it brought only this one. */
    async deleteConnectionOf(account: string) {
      const own = await requireAccount(scope, accountId(account));
      await scope.db
        .updateTable('account')
        .set({ credentialId: null })
        .where('credentialId', '=', own.credentialId)
        .where('id', '!=', own.id)
        .execute();
      await home.graphql(DELETE_CONNECTION, { id: own.credentialId });
    },

    /** The rows of a list. Fails when its count or its sum disagrees with them. */
    async list(filters?: TransactionFilterInput) {
      const { allTransactions, aggregates } = await home.graphql<{
        allTransactions: { totalCount: number; results: Listed[] };
        aggregates: unknown;
      }>(LIST, { filters });
      const { totalCount, results } = allTransactions;
      const cents = sumBy(results, ({ amount }) => Math.round(amount * 100));
      expect({ totalCount, aggregates }).toEqual({
        totalCount: results.length,
        aggregates: [{ summary: { sum: cents / 100 } }],
      });
      return results;
    },

    /** Sends a mutation and gives its one payload. */
    async mutate(operation: string, variables: Record<string, unknown>) {
      const [payload] = Object.values(await home.graphql<Record<string, Payload>>(operation, variables));
      if (!payload) throw new Error('The mutation has no payload');
      return payload;
    },
  };
}

export type Ledger = Awaited<ReturnType<typeof createLedger>>;
