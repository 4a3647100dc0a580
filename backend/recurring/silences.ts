import { sql, type SqlBool } from 'kysely';
import { toDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { isAmong } from '../frame/search.ts';
import { hasArrived } from '../transactions/filters.ts';
import { selectDay } from '../transactions/records.ts';
import { MISSED_AFTER_DAYS } from './occurrences.ts';
import { selectLastPayments } from './settling.ts';
import type { Stream } from './streams.ts';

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
    .select(['account.id', 'balanceUpdatedAt', 'dataProviderDeactivatedAt'])
    // Its balances may still come.
    .select(sql<string | null>`trouble -> 'transactions' ->> 'since'`.as('withoutTransactionsSince'))
    .where(({ eb, or }) =>
      or([
        eb('updateRequired', '=', true),
        // Nothing can be read of it, or its bank wasn't reached for days.
        sql<SqlBool>`coalesce(trouble ->> 'all', trouble ->> 'transactions') is not null`,
        eb('syncDisabledAt', 'is not', null),
        eb('disconnectedFromDataProviderAt', 'is not', null),
        eb('dataProviderDeactivatedAt', 'is not', null),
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
    ...unheard.map(({ id, balanceUpdatedAt, dataProviderDeactivatedAt, withoutTransactionsSince }) => {
      const [first = balanceUpdatedAt] = [balanceUpdatedAt, dataProviderDeactivatedAt, withoutTransactionsSince]
        .filter((stamp) => stamp !== null)
        .sort();
      return [id, dayOf(first)] as const;
    }),
    ...closingDays,
    ...fromFiles.flatMap(({ id, lastDay }) => (lastDay ? [[id, lastDay] as const] : [])),
  ];
  return new Map(news);
}

/** After so long, whatever that account paid may be paid by another. */
export const NEWS_WITHIN = { months: -3 };

/** Gives the look-up of the day until which it is known what an account pays, which is today for most. */
export async function readKnownUntil(scope: Scope) {
  const today = scope.today();
  const oldest = shiftDay(today, NEWS_WITHIN);
  const closingDays = await readClosingDays(scope);
  const lastNews = await readLastNews(scope, closingDays);
  return (accountId: string) => {
    const heard = closingDays.has(accountId) ? undefined : lastNews.get(accountId);
    return heard && heard >= oldest ? heard : today;
  };
}

export interface PaidPast {
  /** The day of the last news of the account that pays, which is today where they come by themselves. */
  heardUntil: string;
  /** The days of which nobody will know whether the merchant was paid: no news is awaited of who paid last before them. */
  silences: Silence[];
  /** Its last payment, if that came from an account that was closed since. */
  lastOfClosed?: { paidOn: string; closedOn: string };
}

interface Paid {
  accountId: string;
  date: string;
  closedOn: string | null;
  deletedAt: string | null;
}

/**
 * The accounts that may have paid a bill since their last news, each with the day of these: whoever paid last, and any that
 * takes turns with it. One that the bill has left for another isn't asked any more.
 */
function findAwaited(payments: Paid[], lastNews: Map<string, string>, today: string) {
  const oldest = shiftDay(today, NEWS_WITHIN);
  const payerId = payments.at(-1)?.accountId;
  const firstOfPayer = payments.find(({ accountId }) => accountId === payerId)?.date ?? today;
  const latest = new Map(payments.map((payment) => [payment.accountId, payment]));
  const awaited = [...latest.values()].flatMap(({ accountId, date, closedOn, deletedAt }) => {
    const heard = lastNews.get(accountId) ?? today;
    if (closedOn || deletedAt || heard < oldest || heard >= today) return [];
    const takesTurns = date > firstOfPayer && date >= shiftDay(heard, NEWS_WITHIN);
    return accountId === payerId || takesTurns ? [[accountId, heard] as const] : [];
  });
  return new Map(awaited);
}

/** The latest payment of each bill, from accounts that go on. */
const listLatestPayments = (scope: Scope): Promise<Paid[]> =>
  selectLastPayments(scope)
    .innerJoin('account', 'account.id', 'accountId')
    .select(['accountId', 'transaction.date', 'closedOn', 'deletedAt'])
    .where('closedOn', 'is', null)
    .where('deletedAt', 'is', null)
    .orderBy('transaction.date')
    .execute();

/**
 * Of streams that were paid by accounts of which nothing is heard any more; of one never paid, its merchant's. Where that was
 * never paid either, whatever pays the other bills will pay this one.
 */
export async function readPaidPasts(scope: Scope, streams: Stream[]) {
  const { db } = scope;
  const today = scope.today();
  const missedBefore = shiftDay(today, { days: -MISSED_AFTER_DAYS });
  const lastNews = await readLastNews(scope, await readClosingDays(scope));
  if (lastNews.size === 0) return new Map<string, PaidPast>();
  const merchantIds = streams.flatMap(({ merchantId }) => merchantId ?? []);
  const paidFromThere = db
    .selectFrom('transactionTotal')
    .select('transactionTotal.merchantId')
    .where(isAmong('accountId', [...lastNews.keys()]));
  const payments = await db
    .selectFrom('transaction')
    .innerJoin('account', 'account.id', 'accountId')
    .leftJoin('recurringMatch', 'transactionId', 'transaction.id')
    .select(['merchantId', 'accountId', 'transaction.date', 'cents', 'streamId', 'closedOn', 'deletedAt'])
    .where(isAmong('merchantId', merchantIds))
    .where('merchantId', 'in', paidFromThere)
    .where(hasArrived)
    .orderBy('transaction.date')
    .execute();
  type Payment = (typeof payments)[number];
  const keyOf = ({ merchantId, cents }: Payment, day: number) => `${merchantId} ${cents} ${day}`;
  const byDay = Map.groupBy(payments, (payment) => keyOf(payment, toDayNumber(payment.date)));
  const newsOf = ({ accountId, deletedAt }: Payment) => (deletedAt ? '' : (lastNews.get(accountId) ?? today));
  /** The same payment as the account tells it of which more is heard, where one is there twice. */
  function toBestTold(payment: Payment) {
    if (newsOf(payment) === today) return payment;
    const day = toDayNumber(payment.date);
    let best = payment;
    // Each may have booked it on another day.
    for (let apart = -MISSED_AFTER_DAYS; apart <= MISSED_AFTER_DAYS; apart++) {
      for (const other of byDay.get(keyOf(payment, day + apart)) ?? []) {
        if (other.streamId === null && newsOf(other) > newsOf(best)) best = other;
      }
    }
    return best;
  }
  const ofOthers = await listLatestPayments(scope);
  const byStream = Map.groupBy(payments, ({ streamId }) => streamId);
  const byMerchant = Map.groupBy(payments, ({ merchantId }) => merchantId);

  function toPaidPast({ id, merchantId, liabilityAccountId, cardClosedOn }: Stream): PaidPast {
    // The payments of a card's bills arrive on the card.
    const cardId = cardClosedOn ? null : liabilityAccountId;
    const ofCard: Paid[] = cardId ? [{ accountId: cardId, date: '', closedOn: null, deletedAt: null }] : [];
    const paid = byStream.get(id) ?? byMerchant.get(merchantId ?? '');
    const own = merchantId ? (paid?.map(toBestTold) ?? ofOthers) : ofCard;
    const last = own.at(-1);
    const awaited = findAwaited(own, lastNews, today);
    const lastHeard = last && !last.closedOn && !last.deletedAt ? lastNews.get(last.accountId) : undefined;
    const [heardUntil = today] = [today, lastHeard ?? today, ...awaited.values()].sort();
    const silences = own.flatMap(({ accountId }, index) => {
      if (awaited.has(accountId)) return [];
      const heard = lastNews.get(accountId);
      const until = own[index + 1]?.date ?? missedBefore;
      return heard && heard < until ? { from: shiftDay(heard, { days: -MISSED_AFTER_DAYS }), until } : [];
    });
    const lastOfClosed = last?.closedOn ? { paidOn: last.date, closedOn: last.closedOn } : undefined;
    return { heardUntil, silences, lastOfClosed };
  }
  return new Map(streams.map((stream) => [stream.id, toPaidPast(stream)]));
}
