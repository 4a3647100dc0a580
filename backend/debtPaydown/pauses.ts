import type { Scope } from '../frame/context.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';

/** A debt leaves the plan, or comes back, from this month on: earlier ones keep what they planned. */
export async function followChoice({ db, today }: Scope, accountId: string, isLeftOut: boolean) {
  const month = startOfMonth(today());
  await (
    isLeftOut
      ? db
          .insertInto('debtPaydownPause')
          .values({ accountId, startMonth: month, endMonth: null })
          // It may have come back only this month.
          .onConflict((conflict) => conflict.columns(['accountId', 'startMonth']).doUpdateSet({ endMonth: null }))
      : db
          .updateTable('debtPaydownPause')
          .set({ endMonth: month })
          .where('accountId', '=', accountId)
          .where('endMonth', 'is', null)
  ).execute();
}

/** A debt that is opened again was no part of the plan in the months in between. */
export async function pauseWhileClosed({ db, today }: Scope, accountId: string, closedOn: string) {
  const [startMonth, endMonth] = [addMonths(startOfMonth(closedOn), 1), startOfMonth(today())];
  if (startMonth >= endMonth) return;
  await db
    .insertInto('debtPaydownPause')
    .values({ accountId, startMonth, endMonth })
    // It may have been left out since then anyway.
    .onConflict((conflict) => conflict.doNothing())
    .execute();
}

/** Tells whether a debt is left out of the plan in a month. */
export async function readPauses({ db }: Scope) {
  const pauses = Map.groupBy(
    await db.selectFrom('debtPaydownPause').selectAll().execute(),
    ({ accountId }) => accountId,
  );
  return (accountId: string, month: string) =>
    !!pauses
      .get(accountId)
      ?.some(({ startMonth, endMonth }) => startMonth <= month && (endMonth === null || month < endMonth));
}
