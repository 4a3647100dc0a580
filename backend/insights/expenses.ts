import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { isAmong } from '../frame/search.ts';
import { listWithForecast } from '../recurring/items.ts';
import type { Expense } from './opportunity.ts';

/** The payments of the last year, above zero and oldest first, by their streams. */
async function readPayments({ db, today }: Scope, streamIds: string[]) {
  const payments = await db
    .selectFrom('recurringMatch')
    .innerJoin('transaction', 'transaction.id', 'transactionId')
    .select(['streamId', 'transaction.date', 'cents'])
    .where(isAmong('streamId', streamIds))
    .where('transaction.date', '>=', shiftDay(today(), { years: -1 }))
    .orderBy('transaction.date')
    .execute();
  return Map.groupBy(
    payments.map(({ streamId, date, cents }) => ({ streamId, date, cents: -cents })),
    ({ streamId }) => streamId,
  );
}

/** A stream keeps an amount that a member typed. Another that has come twice since then is the price of today. */
function priceOf(usualCents: number, payments: Expense['payments']) {
  const lastUsual = payments.findLastIndex(({ cents }) => cents === usualCents);
  const [before, last] = payments.slice(lastUsual + 1).slice(-2);
  return lastUsual >= 0 && last && before?.cents === last.cents ? last.cents : usualCents;
}

/** What the household pays regularly, as the recurring screen lists it, at the prices of today. */
export async function readExpenses(scope: Scope): Promise<Expense[]> {
  const rows = (await listWithForecast(scope, { recurringTypes: ['expense'] }, {})).filter(
    // One that ended with the account that paid it has nothing to come.
    ({ stream, next }) => stream.isActive && next !== null,
  );
  const paymentsOf = await readPayments(
    scope,
    rows.map(({ stream }) => stream.id),
  );
  return rows.flatMap(({ stream, category, next, accountId }) => {
    const { id: streamId, merchantId, name, frequency, isApproximate, cents: usual } = stream;
    if (!merchantId || !usual) return [];
    const payments = paymentsOf.get(streamId) ?? [];
    const cents = isApproximate ? -usual : priceOf(-usual, payments);
    const nextDate = next?.date ?? null;
    return {
      ...{ merchantId, streamId, name, frequency, isApproximate, cents, payments, nextDate, accountId },
      category: category?.systemCategory,
    };
  });
}
