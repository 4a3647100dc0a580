import { toDayNumber } from '../accounts/days.ts';
import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import { daysAhead } from './likeness.ts';
import { listStreamsOf } from './streams.ts';

export type StreamRow = Row<'recurringStream'>;

/** The payments that complete the occurrences of streams, as they were matched last. */
export const selectPayments = ({ db }: Scope) =>
  db
    .selectFrom('recurringMatch')
    .innerJoin('transaction', 'transaction.id', 'transactionId')
    .select(['streamId', 'transactionId', 'recurringMatch.date as due', 'transaction.date as paidOn']);

/** The payment of each stream that was due last. */
export const selectLastPayments = (scope: Scope) =>
  selectPayments(scope).where('recurringMatch.date', '=', (eb) =>
    eb
      .selectFrom('recurringMatch as other')
      .whereRef('other.streamId', '=', 'recurringMatch.streamId')
      .select(({ fn }) => fn.max('other.date').as('date')),
  );

/** Settles the due dates that are paid now: they stay paid, whatever else their merchant will be paid for. */
export async function settleMatches(scope: Scope, streams: StreamRow[]) {
  const { db } = scope;
  const payments = await selectPayments(scope)
    .select('transaction.cents')
    .where(isAmong('streamId', streams))
    .execute();
  const settled = payments.map(({ due: date, ...payment }) => ({ ...payment, date }));
  const ids = settled.map(({ transactionId }) => transactionId);
  await db
    .deleteFrom('settledMatch')
    .where(({ or, exists, selectFrom }) =>
      or([
        isAmong('transactionId', ids),
        exists(
          selectFrom('recurringMatch')
            .select('recurringMatch.date')
            .whereRef('recurringMatch.streamId', '=', 'settledMatch.streamId')
            .whereRef('recurringMatch.date', '=', 'settledMatch.date')
            .where(isAmong('recurringMatch.transactionId', ids)),
        ),
      ]),
    )
    .execute();
  await insertMany(db, 'settledMatch', settled);
}

/** Follows corrections of payments that had settled a due date. One that moves to another period doesn't any more. */
export async function correctSettled({ db }: Scope, transactionIds: string[]) {
  const corrected = await db
    .selectFrom('settledMatch')
    .innerJoin('transaction', 'transaction.id', 'transactionId')
    .innerJoin('recurringStream', 'recurringStream.id', 'streamId')
    .select(['transaction.id', 'paidOn', 'transaction.date', 'transaction.cents', 'frequency'])
    .where(isAmong('transactionId', transactionIds))
    .execute();
  for (const { id, paidOn, date, cents, frequency } of corrected) {
    const isNear = Math.abs(toDayNumber(date) - toDayNumber(paidOn)) <= daysAhead({ frequency });
    await (isNear
      ? db.updateTable('settledMatch').set({ paidOn: date, cents }).where('transactionId', '=', id).execute()
      : db.deleteFrom('settledMatch').where('transactionId', '=', id).execute());
  }
}

/** Settles what the streams of two merchants were paid, before these become one. */
export async function settleMerchants(scope: Scope, merchantIds: string[]) {
  for (const id of merchantIds) await settleMatches(scope, await listStreamsOf(scope, id));
  await scope.db
    .updateTable('recurringStream')
    .set({ mergedOn: scope.today() })
    .where('merchantId', 'in', merchantIds)
    .execute();
}
