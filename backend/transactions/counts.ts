import type { Scope } from '../frame/context.ts';
import { defineLoader } from '../frame/loaders.ts';
import { fromCents } from '../frame/money.ts';
import { found } from '../frame/refusal.ts';
import type { TransactionFilterInput } from '../generated/resolvers.ts';
import { selectListed, selectMatching, selectTotalOfMatching, selectTotals } from './filters.ts';

const loadTotal = defineLoader(async (scope, filterTexts) => {
  const totals = new Map<string, { count: number; cents: number }>();
  for (const text of filterTexts) {
    const filters = JSON.parse(text) as TransactionFilterInput;
    totals.set(text, await selectTotalOfMatching(scope, filters).executeTakeFirstOrThrow());
  }
  return totals;
});

/** Count and sum of the matches. A list and its summary line that ask together share one query. */
export async function readTotal(scope: Scope, filters?: TransactionFilterInput | null) {
  const { count, cents } = found(await loadTotal(scope, JSON.stringify(filters ?? {})), 'list');
  return { count, sum: fromCents(cents) };
}

/** Makes the resolver that tells how many transactions, hidden ones too unless they are left out, name a record. */
function defineCount(read: (scope: Scope, ids: string[]) => Promise<{ key: string; count: number }[]>) {
  const load = defineLoader(async (scope, ids) => new Map((await read(scope, ids)).map((row) => [row.key, row.count])));
  return async ({ id }: { id: string }, _args: unknown, scope: Scope) => (await load(scope, id)) ?? 0;
}

const countFromTotals = (column: 'accountId' | 'merchantId') =>
  defineCount((scope, ids) =>
    selectTotals(scope)
      .select((eb) => [eb.ref(column).as('key'), eb.fn.sum<number>('count').as('count')])
      .where(column, 'in', ids)
      .groupBy(column)
      .execute(),
  );

const countFromRows = (column: 'businessEntityId' | 'categoryId', select = selectListed) =>
  defineCount((scope, ids) =>
    select(scope)
      .select((eb) => [eb.ref(column).$notNull().as('key'), eb.fn.countAll<number>().as('count')])
      .where(column, 'in', ids)
      .groupBy(column)
      .execute(),
  );

export const countForAccount = countFromTotals('accountId');
export const countForMerchant = countFromTotals('merchantId');
/**
 * Counts a business's transactions without hidden ones. A press on the number opens their list, which begins without
 * them.
 */
export const countForBusiness = countFromRows('businessEntityId', (scope) => selectMatching(scope));
export const countForCategory = countFromRows('categoryId');

export const countForTag = defineCount((scope, ids) =>
  scope.db
    .selectFrom('transactionTag')
    .select((eb) => ['tagId as key', eb.fn.countAll<number>().as('count')])
    .where('tagId', 'in', ids)
    .where((eb) => eb.exists(selectListed(scope).select('id').where('id', '=', eb.ref('transactionId'))))
    .groupBy('tagId')
    .execute(),
);
