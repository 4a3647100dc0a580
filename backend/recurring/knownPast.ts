import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import { hasArrived, selectTotals } from '../transactions/filters.ts';
import { readFirstDaysOfAccounts, selectDay } from '../transactions/records.ts';
import { MISSED_AFTER_DAYS } from './matching.ts';
import { daysAhead } from './pairing.ts';
import type { Stream } from './streams.ts';
import { listExpected } from './terms.ts';

/** The later of two days; an absent one counts as long past. */
const later = (one: string | null | undefined, other: string | null | undefined) =>
  (one ?? '') > (other ?? '') ? (one ?? '') : (other ?? '');

const NEVER = '9999-12-31';

const afterPayment = (day: string) => shiftDay(day, { days: MISSED_AFTER_DAYS });

const selectLost = ({ db }: Scope, transactionIds: string[]) =>
  db
    .selectFrom('transaction')
    .select(({ fn }) => fn.max('transaction.date').as('date'))
    .where(isAmong('transaction.id', transactionIds));

async function saveLost({ db }: Scope, lost: { id: string; date: string }[]) {
  for (const { id, date } of lost) {
    await db
      .updateTable('recurringStream')
      .set({ lastLostPaymentOn: date })
      .where('id', '=', id)
      .where(({ eb, or }) => or([eb('lastLostPaymentOn', 'is', null), eb('lastLostPaymentOn', '<', date)]))
      .execute();
  }
}

/** Call it before payments go for good: what they completed must not read as if it had never been paid. */
export const noteLostPayments = async (scope: Scope, transactionIds: string[]) =>
  saveLost(
    scope,
    await selectLost(scope, transactionIds)
      .innerJoin('recurringStream', 'recurringStream.merchantId', 'transaction.merchantId')
      .leftJoin('recurringMatch', 'recurringMatch.transactionId', 'transaction.id')
      // What another bill of the merchant was paid with isn't lost to this one.
      .where(({ eb, or, ref }) => or([eb('streamId', 'is', null), eb('streamId', '=', ref('recurringStream.id'))]))
      .select('recurringStream.id')
      .groupBy('recurringStream.id')
      .execute(),
  );

/** The same for payments of cards that stay themselves. */
export const noteLostCardPayments = async (scope: Scope, transactionIds: string[]) =>
  saveLost(
    scope,
    await selectLost(scope, transactionIds)
      .innerJoin('liability', 'liability.accountId', 'transaction.accountId')
      .innerJoin('recurringStream', 'recurringStream.liabilityId', 'liability.id')
      .where('transaction.cents', '>', 0)
      .select('recurringStream.id')
      .groupBy('recurringStream.id')
      .execute(),
  );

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

interface Silence {
  from: string;
  until: string;
}

const readClosingDays = async ({ db }: Scope) => {
  const closed = await db
    .selectFrom('account')
    .select(['id', (eb) => eb.ref('closedOn').$notNull().as('closedOn')])
    .where('closedOn', 'is not', null)
    .execute();
  return new Map(closed.map(({ id, closedOn }) => [id, closedOn]));
};

/** Until which day anything was heard of the accounts that tell nothing by themselves now. */
async function readLastNews({ db, dayOf }: Scope, closingDays: Map<string, string>) {
  const unheard = await db
    .selectFrom('account')
    .innerJoin('credential', 'credential.id', 'credentialId')
    .select(['account.id', 'balanceUpdatedAt'])
    .where(({ eb, or }) =>
      or([
        eb('updateRequired', '=', true),
        eb('syncDisabledAt', 'is not', null),
        eb('disconnectedFromDataProviderAt', 'is not', null),
      ]),
    )
    .execute();
  // A file tells of the days up to its last one, and the next file may be months away.
  const fromFiles = await db
    .selectFrom('account')
    .select((account) => ['account.id', selectDay(account, 'last').where('isManual', '=', false).as('lastDay')])
    .where('credentialId', 'is', null)
    .execute();
  const news = [
    ...unheard.map(({ id, balanceUpdatedAt }) => [id, dayOf(balanceUpdatedAt)] as const),
    ...closingDays,
    ...fromFiles.flatMap(({ id, lastDay }) => (lastDay ? [[id, lastDay] as const] : [])),
  ];
  return new Map(news);
}

interface PaidPast {
  /** The days of which nobody knows whether the merchant was paid: nothing is heard of who paid last before them. */
  silences: Silence[];
  /** Its last payment, if that came from an account that was closed since. */
  lastOfClosed?: { paidOn: string; closedOn: string };
}

/** Of streams that were paid by accounts of which nothing is heard any more; of one never paid, its merchant's. */
async function readPaidPasts(scope: Scope, streams: Stream[]) {
  const { db, today } = scope;
  const missedBefore = shiftDay(today(), { days: -MISSED_AFTER_DAYS });
  const closingDays = await readClosingDays(scope);
  const heardUntil = await readLastNews(scope, closingDays);
  if (heardUntil.size === 0) return new Map<string, PaidPast>();
  const merchantIds = streams.flatMap(({ merchantId }) => merchantId ?? []);
  const paidFromThere = db
    .selectFrom('transactionTotal')
    .select('transactionTotal.merchantId')
    .where(isAmong('accountId', [...heardUntil.keys()]));
  const payments = await db
    .selectFrom('transaction')
    .leftJoin('recurringMatch', 'transactionId', 'transaction.id')
    .select(['merchantId', 'accountId', 'transaction.date', 'streamId'])
    .where(isAmong('merchantId', merchantIds))
    .where('merchantId', 'in', paidFromThere)
    .where(hasArrived)
    .orderBy('transaction.date')
    .execute();
  const byStream = Map.groupBy(payments, ({ streamId }) => streamId);
  const byMerchant = Map.groupBy(payments, ({ merchantId }) => merchantId);
  return new Map(
    streams.map(({ id, merchantId }): [string, PaidPast] => {
      const own = byStream.get(id) ?? byMerchant.get(merchantId ?? '') ?? [];
      const silences = own.flatMap(({ accountId }, index) => {
        const heard = heardUntil.get(accountId);
        const until = own[index + 1]?.date ?? missedBefore;
        return heard && heard < until ? { from: shiftDay(heard, { days: -MISSED_AFTER_DAYS }), until } : [];
      });
      const last = own.at(-1);
      const closedOn = closingDays.get(last?.accountId ?? '');
      return [id, { silences, lastOfClosed: last && closedOn ? { paidOn: last.date, closedOn } : undefined }];
    }),
  );
}

/**
 * Until when a merchant's stream is awaited. With the account that paid it closed, it may go on from any other. Once it
 * was due without coming, it has ended too, unless a member has said since that it goes on.
 */
function findEnd(stream: Stream, { lastOfClosed }: PaidPast, today: string) {
  if (!lastOfClosed || later(stream.agreedOn, lastOfClosed.closedOn) !== lastOfClosed.closedOn) return NEVER;
  const left = later(lastOfClosed.closedOn, shiftDay(lastOfClosed.paidOn, { days: daysAhead(stream) }));
  const missedUntil = shiftDay(today, { days: -MISSED_AFTER_DAYS - 1 });
  return listExpected(stream, shiftDay(left, { days: 1 }), missedUntil).length > 0 ? left : NEVER;
}

/**
 * Gives the look-up of whether a stream's history is whole on a day. What wasn't paid on any other may well have been:
 * transactions were deleted, are hidden with their account, don't arrive any more, or were never here. So nothing is
 * claimed there.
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
    .where(
      isAmong(
        'streamId',
        streams.map(({ id }) => id),
      ),
    )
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
    const paidPast = paidPasts.get(stream.id) ?? { silences: [] };
    // A card that is closed has no new bills, and nothing is heard of who paid the last one.
    const knownUntil = stream.cardClosedOn ?? findEnd(stream, paidPast, today);
    return (day: string) =>
      day >= knownFrom && day <= knownUntil && !paidPast.silences.some(({ from, until }) => day > from && day < until);
  };
}
