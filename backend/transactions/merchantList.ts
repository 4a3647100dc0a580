import { sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { containsText, isAmong, toNameKey } from '../frame/search.ts';
import type { QueryMerchantsArgs } from '../generated/resolvers.ts';
import { selectTotals } from './filters.ts';

const DEFAULT_PAGE_SIZE = 100;

/** Merchants that no transaction names any longer are left out, unless they are asked for. */
function selectMerchants(scope: Scope, args: QueryMerchantsArgs) {
  const totals = selectTotals(scope).whereRef('merchantId', '=', sql.ref('merchant.id'));
  const merchants = scope.db.selectFrom('merchant').where((eb) => {
    const isNamed = containsText('nameKey', toNameKey(args.search ?? ''));
    const isInUse = eb.exists(totals.select('merchantId'));
    const matches = args.includeMerchantsWithoutTransactions ? isNamed : eb.and([isNamed, isInUse]);
    return eb.or([matches, isAmong('id', args.includeIds ?? [])]);
  });
  return { merchants, transactionCount: totals.select((eb) => eb.fn.sum('count').as('count')) };
}

/** The merchants of `includeIds` come first, whatever the search and the limit, so a chooser can show its selection. */
export function listMerchants(scope: Scope, args: QueryMerchantsArgs) {
  const { merchants, transactionCount } = selectMerchants(scope, args);
  const includeIds = args.includeIds ?? [];
  return merchants
    .selectAll()
    .orderBy(isAmong('id', includeIds), 'desc')
    .$if(args.orderBy !== 'name', (query) => query.orderBy(transactionCount, 'desc'))
    .orderBy('nameKey')
    .limit(Math.max(includeIds.length, args.limit ?? DEFAULT_PAGE_SIZE))
    .offset(args.offset ?? 0)
    .execute();
}

export async function countMerchants(scope: Scope) {
  const { count } = await selectMerchants(scope, {})
    .merchants.select((eb) => eb.fn.countAll<number>().as('count'))
    .executeTakeFirstOrThrow();
  return count;
}
