import type { Scope } from '../frame/context.ts';
import { isAmong } from '../frame/search.ts';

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

/** Notes the day of payments before they are deleted for good, so that what they had paid doesn't count as missed. */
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

/** The same for payments of cards, which themselves stay. */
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
