import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { hasArrived, selectTotals } from '../transactions/filters.ts';
import { readFirstDaysOfAccounts } from '../transactions/records.ts';
import { daysAhead } from './likeness.ts';
import { MISSED_AFTER_DAYS } from './occurrences.ts';
import { readPaidPasts, type PaidPast } from './silences.ts';
import type { Stream } from './streams.ts';
import { listExpected } from './terms.ts';

/** The later of two days; an absent one counts as long past. */
const later = (one: string | null | undefined, other: string | null | undefined) =>
  (one ?? '') > (other ?? '') ? (one ?? '') : (other ?? '');

const NEVER = '9999-12-31';

const afterPayment = (day: string) => shiftDay(day, { days: MISSED_AFTER_DAYS });

/** The latest payment of each merchant that is out of sight with its account. */
async function readHiddenPayments({ db }: Scope, merchantIds: string[]) {
  const hiddenAccounts = db.selectFrom('account').select('account.id').where('deletedAt', 'is not', null);
  const rows = await db
    .selectFrom('transaction')
    .select(({ fn }) => ['merchantId', fn.max('date').as('date')])
    // SQLite looks at this once. Where no account is hidden, it reads no payment.
    .where(({ exists }) => exists(hiddenAccounts))
    .where('accountId', 'in', hiddenAccounts)
    .where(isAmong('merchantId', merchantIds))
    .where(hasArrived)
    .groupBy('merchantId')
    .execute();
  return new Map(rows.map(({ merchantId, date }) => [merchantId, date]));
}

/**
 * The last day on which a merchant's stream is awaited. Once the account that paid it is closed, any other may go on
 * with it. If none has by the next due date, it has ended, unless a member has said since that it goes on.
 */
function findEnd(stream: Stream, { lastOfClosed }: PaidPast, today: string) {
  if (!lastOfClosed || later(stream.agreedOn, lastOfClosed.closedOn) !== lastOfClosed.closedOn) return NEVER;
  const left = later(lastOfClosed.closedOn, shiftDay(lastOfClosed.paidOn, { days: daysAhead(stream) }));
  const missedUntil = shiftDay(today, { days: -MISSED_AFTER_DAYS - 1 });
  return listExpected(stream, shiftDay(left, { days: 1 }), missedUntil).length > 0 ? left : NEVER;
}

/**
 * Gives the look-up of the last day of which a stream's payments are known, and of whether all payments of a day are
 * (`isWhole`). On other days, it may well have been paid: transactions were deleted, are hidden with their account,
 * don't arrive any more, or were never here. So nothing is called missed there, nor is what fell due while the stream
 * was canceled.
 */
export async function readKnownPast(scope: Scope, streams: Stream[]) {
  const today = scope.today();
  const merchantIds = streams.flatMap(({ merchantId }) => merchantId ?? []);
  const firstDays = await readFirstDaysOfAccounts(scope);
  const hiddenPayments = await readHiddenPayments(scope, merchantIds);
  const paidPasts = await readPaidPasts(scope, streams);
  const totals = await selectTotals(scope)
    .select(['merchantId', 'accountId'])
    .where(isAmong('merchantId', merchantIds))
    .where('count', '>', 0)
    .execute();
  const matches = await scope.db
    .selectFrom('recurringMatch')
    .innerJoin('transaction', 'transaction.id', 'transactionId')
    .select(['streamId', 'accountId'])
    .distinct()
    .where(isAmong('streamId', streams))
    .execute();
  const payers = Map.groupBy(totals, ({ merchantId }) => merchantId);
  const ownPayers = Map.groupBy(matches, ({ streamId }) => streamId);

  function ofMerchant({ id, createdAt, lastLostPaymentOn, frequency }: Stream, merchantId: string) {
    const known = ownPayers.get(id) ?? payers.get(merchantId);
    const accountIds = known?.map(({ accountId }) => accountId) ?? [...firstDays.keys()];
    const createdOn = scope.dayOf(createdAt);
    const [firstDay = createdOn] = accountIds.flatMap((id) => firstDays.get(id) ?? []).sort();
    // What fell due in an account's first days may have been paid just before, unless somebody was waiting for it.
    const [knownFrom = ''] = [afterPayment(firstDay), later(firstDay, createdOn)].sort();
    const lostPayment = later(lastLostPaymentOn, hiddenPayments.get(merchantId));
    const afterLost = lostPayment && shiftDay(lostPayment, { days: daysAhead({ frequency }) + 1 });
    return later(knownFrom, afterLost < today ? afterLost : today);
  }

  /** A card's bill is paid in the month in which it is due. One that is still to come is never left out. */
  function ofCard({ liabilityAccountId, lastLostPaymentOn }: Stream) {
    const firstDay = firstDays.get(liabilityAccountId ?? '');
    const knownFrom = later(
      firstDay && startOfMonth(firstDay),
      lastLostPaymentOn && shiftDay(startOfMonth(lastLostPaymentOn), { months: 1 }),
    );
    return knownFrom < today ? knownFrom : today;
  }

  return (stream: Stream) => {
    const knownFrom = stream.merchantId ? ofMerchant(stream, stream.merchantId) : ofCard(stream);
    const paidPast = paidPasts.get(stream.id) ?? { heardUntil: today, silences: [] };
    // A card that is closed has no new bills, and nothing is heard of who paid the last one.
    const end = stream.cardClosedOn ?? findEnd(stream, paidPast, today);
    const gaps = [...paidPast.silences, ...stream.pauses];
    return {
      heardUntil: paidPast.heardUntil,
      isWhole: (day: string) =>
        day >= knownFrom && day <= end && !gaps.some(({ from, until }) => day > from && until && day < until),
    };
  };
}
