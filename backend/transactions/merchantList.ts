import { sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import type { References } from '../frame/feature.ts';
import { toPage } from '../frame/input.ts';
import { containsName, isAmong } from '../frame/search.ts';
import type { QueryMerchantsArgs } from '../generated/resolvers.ts';
import { countForMerchant } from './counts.ts';
import { selectTotals } from './filters.ts';
import { readIds } from './selection.ts';
import { changeTransactions } from './writes.ts';

const DEFAULT_PAGE_SIZE = 100;

/** Selects the merchants that a search finds. Those without transactions can be left out. */
function selectMerchants(scope: Scope, args: QueryMerchantsArgs) {
  const totals = selectTotals(scope).whereRef('merchantId', '=', sql.ref('merchant.id'));
  const merchants = scope.db.selectFrom('merchant').where((eb) => {
    const isNamed = containsName('nameKey', args.search ?? '');
    const isInUse = eb.exists(totals.select('merchantId'));
    const isListed =
      args.includeMerchantsWithoutTransactions === false ? isInUse : eb.or([eb('deletedAt', 'is', null), isInUse]);
    const matches = eb.and([isNamed, isListed]);
    return eb.or([matches, isAmong('id', args.includeIds ?? [])]);
  });
  return { merchants, transactionCount: totals.select((eb) => eb.fn.sum('count').as('count')) };
}

/** The merchants of `includeIds` come first, whatever the search and the limit, so a chooser can show its selection. */
export function listMerchants(scope: Scope, args: QueryMerchantsArgs) {
  const { merchants, transactionCount } = selectMerchants(scope, args);
  const includeIds = args.includeIds ?? [];
  const { size, start } = toPage(args, DEFAULT_PAGE_SIZE);
  return merchants
    .selectAll()
    .orderBy(isAmong('id', includeIds), 'desc')
    .$if(args.orderBy !== 'name', (query) => query.orderBy(transactionCount, 'desc'))
    .orderBy('nameKey')
    .limit(toPage({ limit: Math.max(includeIds.length, size) }).size)
    .offset(start)
    .execute();
}

export async function countMerchants(scope: Scope) {
  const { count } = await selectMerchants(scope, {})
    .merchants.select((eb) => eb.fn.countAll<number>().as('count'))
    .executeTakeFirstOrThrow();
  return count;
}

/** How transactions deal with the end of their merchant. */
export const merchantReferences: References = {
  count: async (scope, id) => await countForMerchant({ id }, undefined, scope),
  async move(scope, id, successorId) {
    if (!successorId) return;
    const ids = await readIds(scope.db.selectFrom('transaction').where('merchantId', '=', id));
    await changeTransactions(scope, ids, { merchantId: successorId });
  },
};
