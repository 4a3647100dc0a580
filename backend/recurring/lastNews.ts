import { sql, type SqlBool } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { selectDay } from '../transactions/records.ts';

/** The days on which accounts were closed, by their ids. */
export const readClosingDays = async ({ db }: Scope) => {
  const closed = await db
    .selectFrom('account')
    .select(['id', (eb) => eb.ref('closedOn').$notNull().as('closedOn')])
    .where('closedOn', 'is not', null)
    .execute();
  return new Map(closed.map(({ id, closedOn }) => [id, closedOn]));
};

/**
 * Reads the last day of which an account's transactions are known, for each that isn't kept up to date by itself: it is
 * closed, is filled from files, or has a connection that doesn't work.
 */
export async function readLastNews({ db, dayOf }: Scope, closingDays: Map<string, string>) {
  const unheard = await db
    .selectFrom('account')
    .innerJoin('credential', 'credential.id', 'credentialId')
    .select(['account.id', 'balanceUpdatedAt', 'dataProviderDeactivatedAt'])
    // Its balances may still come when its transactions no longer do.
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

/** How long an account's next transactions are awaited. After that, another one may pay whatever it paid. */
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
