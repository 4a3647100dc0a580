import { sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { requiredText } from '../frame/input.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { containsText, isAmong, toNameKey } from '../frame/search.ts';
import type { QueryMerchantsArgs } from '../generated/resolvers.ts';
import { selectTotals } from '../transactions/filters.ts';

const DEFAULT_PAGE_SIZE = 100;

export const loadMerchant = defineRowLoader(({ db }, ids) =>
  db.selectFrom('merchant').selectAll().where('id', 'in', ids).execute(),
);

/** The id of the household's merchant of this name, in any spelling of its case; an unknown name makes one. */
export async function findOrAddMerchant({ db, now }: Scope, typedName: string | null | undefined, field: string) {
  const name = requiredText(typedName, field);
  const nameKey = toNameKey(name);
  const known = await db.selectFrom('merchant').select('id').where('nameKey', '=', nameKey).executeTakeFirst();
  if (known) return known.id;

  const id = newId();
  await db.insertInto('merchant').values({ id, name, nameKey, createdAt: now().toISOString() }).execute();
  return id;
}

/** Takes over a name that differs from the merchant's own in case or blanks alone. */
export async function respellMerchant({ db }: Scope, id: string, name: string) {
  await db
    .updateTable('merchant')
    .set({ name: name.trim() })
    .where('id', '=', id)
    .where('nameKey', '=', toNameKey(name))
    .execute();
}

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
