import { sortBy } from 'es-toolkit';
import { sql, type SqlBool } from 'kysely';
import { toDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { isAmong } from '../frame/search.ts';
import { createMerchantRecognizer } from '../merchants/told.ts';
import { hasArrived } from './filters.ts';
import { shareName } from './known.ts';
import { isAmongCents } from './pairs.ts';

/**
 * A transaction as an institution lists it: `date` is the day of the purchase, or that of its booking where it says no
 * more.
 */
interface Entry {
  date: string;
  bookedOn?: string;
  cents: number;
  merchant: string;
  statement: string;
  isPending?: boolean;
}

/** A transaction that somebody typed in. */
interface Typed {
  date: string;
  cents: number;
  /** The type of its category. */
  type: string;
  /** What its merchant is called, by people and on a statement. */
  names: readonly string[];
}

/** How many days after it was made a purchase may be booked. */
const LONGEST_DELAY = 5;
/**
 * How many days later than it was made a purchase may have been typed in, with that day's date. Only while it is
 * pending: once it is booked, whoever types the same means the next one.
 */
const TYPED_WITHIN = 2;

/** Whether a purchase may have been paid in cash, which no institution lists: it came to whole dollars. */
const mayBeCash = ({ cents, type }: Typed) => cents < 0 && cents % 100 === 0 && type !== 'transfer';

/**
 * Finds which of these entries somebody had typed in. They have the same amount and nearly the same day, and the name
 * chooses between several. A purchase that may have been paid in cash needs the same day or name, unless the entry pays
 * a bill.
 */
export function matchTyped<E extends Entry, T extends Typed>(
  entries: readonly E[],
  typed: readonly T[],
  bills: Pick<ReadonlyMap<E, unknown>, 'has'>,
) {
  const typedOf = Map.groupBy(typed, ({ cents }) => cents);
  const likely = entries.flatMap((entry) =>
    (typedOf.get(entry.cents) ?? []).flatMap((row) => {
      const days = toDayNumber(entry.date) - toDayNumber(row.date);
      const isLate = row.date > (entry.bookedOn ?? entry.date) && days < (entry.isPending ? -TYPED_WITHIN : 0);
      if (days > LONGEST_DELAY || isLate) return [];
      const isNamed = row.names.some((name) => shareName(name, `${entry.merchant} ${entry.statement}`));
      const isSure = isNamed || days === 0 || !mayBeCash(row) || bills.has(entry);
      return isSure ? { entry, row, isNamed, days: Math.abs(days) } : [];
    }),
  );
  const found = new Map<E, T>();
  const taken = new Set<T>();
  for (const { entry, row } of sortBy(likely, [({ isNamed }) => !isNamed, 'days'])) {
    if (found.has(entry) || taken.has(row)) continue;
    found.set(entry, row);
    taken.add(row);
  }
  return found;
}

/** Finds which of these merchants have bills: those whose transactions are mostly recurring. */
export async function findBillers(scope: Scope, merchantIds: readonly string[]) {
  const billers = await scope.db
    .selectFrom('transaction')
    .select('merchantId')
    .where(isAmong('merchantId', merchantIds))
    .where('parentId', 'is', null)
    .where(hasArrived)
    .groupBy('merchantId')
    .having(sql<SqlBool>`avg(isRecurring) > 0.5`)
    .execute();
  return new Set(billers.map(({ merchantId }) => merchantId));
}

/** Finds which of an account's entries pay bills, with their merchants. */
async function findBills<E extends Entry>(scope: Scope, accountId: string, entries: readonly E[]) {
  const toLine = (entry: E) => ({ ...entry, accountId });
  const recognize = await createMerchantRecognizer(scope, entries.map(toLine));
  const merchants = new Map<E, string>();
  for (const entry of entries) {
    const merchant = await recognize(toLine(entry));
    if (merchant) merchants.set(entry, merchant.id);
  }
  const billerIds = await findBillers(scope, [...merchants.values()]);
  return new Map([...merchants].filter(([, merchantId]) => billerIds.has(merchantId)));
}

/**
 * Finds which of an account's entries are duplicates of what somebody had typed in before. People may call a shop
 * "Lunch", so what it was last called on a statement counts as its name, too. `billerId` is the merchant whose bill the
 * entry pays, if it does.
 */
export async function findTyped<E extends Entry>(scope: Scope, accountId: string, entries: readonly E[]) {
  const days = entries.flatMap(({ date, bookedOn = date }) => [date, bookedOn]).sort();
  const [first, last] = [days[0], days.at(-1)];
  if (!first || !last) return new Map<E, never>();
  const typed = await scope.db
    .selectFrom('transaction')
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'groupId')
    .select(['transaction.id', 'date', 'cents', 'merchantId', 'categoryId', 'isRecurring', 'type', 'merchant.name'])
    .select(({ selectFrom }) =>
      selectFrom('transaction as told')
        .select('told.statement')
        .whereRef('told.merchantId', '=', 'merchant.id')
        .where('told.statement', 'is not', null)
        .orderBy('told.date', 'desc')
        .limit(1)
        .as('statement'),
    )
    .where('accountId', '=', accountId)
    .where('date', '>=', shiftDay(first, { days: -LONGEST_DELAY }))
    .where('date', '<=', shiftDay(last, { days: TYPED_WITHIN }))
    .where(isAmongCents(entries.map(({ cents }) => cents)))
    .where('isManual', '=', true)
    .where('arrivalId', '=', '')
    .where('parentId', 'is', null)
    .execute();
  if (typed.length === 0) return new Map<E, never>();
  const amounts = new Set(typed.map(({ cents }) => cents));
  const bills = await findBills(
    scope,
    accountId,
    entries.filter(({ cents }) => amounts.has(cents)),
  );
  const found = matchTyped(
    entries,
    typed.map(({ name, statement, ...row }) => ({ ...row, names: [name, statement ?? ''] })),
    bills,
  );
  return new Map(
    [...found].map(([entry, { isRecurring, ...row }]) => [
      entry,
      { ...row, billerId: isRecurring ? undefined : bills.get(entry) },
    ]),
  );
}
