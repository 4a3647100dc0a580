import { sql, type SqlBool } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { isAmong } from '../frame/search.ts';
import { hasArrived } from '../transactions/filters.ts';
import { selectDay } from '../transactions/records.ts';
import { MISSED_AFTER_DAYS } from './occurrences.ts';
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
    .select(['account.id', 'balanceUpdatedAt'])
    .where(({ eb, or }) =>
      or([
        eb('updateRequired', '=', true),
        // Nothing can be read of it, or its bank wasn't reached for days.
        sql<SqlBool>`trouble ->> 'all' is not null`,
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

/** After so long, whatever that account paid may be paid by another. */
const NEWS_WITHIN = { months: -3 };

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

/** Of streams that were paid by accounts of which nothing is heard any more; of one never paid, its merchant's. */
export async function readPaidPasts(scope: Scope, streams: Stream[]) {
  const { db } = scope;
  const today = scope.today();
  const oldest = shiftDay(today, NEWS_WITHIN);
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
    .select(['merchantId', 'accountId', 'transaction.date', 'streamId', 'closedOn', 'deletedAt'])
    .where(isAmong('merchantId', merchantIds))
    .where('merchantId', 'in', paidFromThere)
    .where(hasArrived)
    .orderBy('transaction.date')
    .execute();
  const byStream = Map.groupBy(payments, ({ streamId }) => streamId);
  const byMerchant = Map.groupBy(payments, ({ merchantId }) => merchantId);

  function toPaidPast({ id, merchantId, liabilityAccountId, cardClosedOn }: Stream): PaidPast {
    // The payments of a card's bills arrive on the card.
    const cardId = cardClosedOn ? null : liabilityAccountId;
    const ofCard = cardId ? [{ accountId: cardId, date: '', closedOn: null, deletedAt: null }] : [];
    const own = merchantId ? (byStream.get(id) ?? byMerchant.get(merchantId) ?? []) : ofCard;
    const last = own.at(-1);
    const lastHeard = last && !last.closedOn && !last.deletedAt ? lastNews.get(last.accountId) : undefined;
    const heardUntil = lastHeard && lastHeard < today ? lastHeard : today;
    const isAwaited = heardUntil < today && heardUntil >= oldest;
    const silences = own.flatMap(({ accountId }, index) => {
      if (isAwaited && accountId === last?.accountId) return [];
      const heard = lastNews.get(accountId);
      const until = own[index + 1]?.date ?? missedBefore;
      return heard && heard < until ? { from: shiftDay(heard, { days: -MISSED_AFTER_DAYS }), until } : [];
    });
    const lastOfClosed = last?.closedOn ? { paidOn: last.date, closedOn: last.closedOn } : undefined;
    return { heardUntil, silences, lastOfClosed };
  }
  return new Map(streams.map((stream) => [stream.id, toPaidPast(stream)]));
}
