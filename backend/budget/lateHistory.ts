import { inBatches } from '../frame/batches.ts';
import type { Scope } from '../frame/context.ts';
import { defineJob } from '../frame/jobs.ts';
import { addMonths, endOfMonth, startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import type { Cause } from '../transactions/writes.ts';

/** Whether what was paid by a month is noted, since it was cleared away. Its bank may be linked anew. */
async function hasCleared({ db }: Scope, month: string) {
  const gone = await db.selectFrom('formerSpending').select('cents').where('month', '=', month).executeTakeFirst();
  const noted = await db
    .selectFrom('formerPayment')
    .innerJoin('transaction', 'transaction.id', 'transactionId')
    .select('transactionId')
    .where('wasPaid', '=', true)
    .where('date', '>=', month)
    .where('date', '<=', endOfMonth(month))
    .executeTakeFirst();
  return !!(gone ?? noted);
}

/**
 * Who makes a budget links banks next, or imports files. Until its second month is over, what they bring of the first is only late,
 * and that pays for it. Whoever has joined since brings what was never its to pay.
 */
async function payForLate(scope: Scope, arrived?: { ids: string[]; userId: string }) {
  const { db, today, dayOf } = scope;
  const { month } = await db
    .selectFrom('budgetAmount')
    .select(({ fn }) => fn.min<string | null>('month').as('month'))
    .where('cents', '!=', 0)
    .executeTakeFirstOrThrow();
  if (!month || addMonths(month, 1) !== startOfMonth(today())) return;
  const members = await db
    .selectFrom('user')
    .select('createdAt')
    .$if(!!arrived, (query) => query.where('id', '=', arrived?.userId ?? ''))
    .execute();
  if (members.some(({ createdAt }) => dayOf(createdAt) > endOfMonth(month)) || (await hasCleared(scope, month))) return;
  const late = db
    .updateTable('transaction')
    .set({ wasUnknown: false })
    .where('wasUnknown', '=', true)
    .where('date', '>=', month);
  if (!arrived) await late.execute();
  else await inBatches(arrived.ids, (batch) => late.where(isAmong('id', batch)).execute());
}

export async function payForArrived(scope: Scope, ids: string[], cause: Cause) {
  if (cause === 'firstImport') await payForLate(scope, { ids, userId: scope.userId });
}

/** For what had come before that was so. Nobody knows any more who brought it. */
export const payForEarlier = defineJob({
  name: 'budget.payForLate',
  run: ({ transact }) => transact((scope) => payForLate(scope)),
});
