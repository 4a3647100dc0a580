import type { Scope } from '../frame/context.ts';
import { startOfMonth } from '../frame/months.ts';

/** A debt leaves the plan, or comes back, from this month on: earlier ones keep what they planned. */
export async function followChoice({ db, today }: Scope, accountId: string, isLeftOut: boolean | null | undefined) {
  const month = startOfMonth(today());
  const open = await db
    .selectFrom('debtPaydownPause')
    .select('startMonth')
    .where('accountId', '=', accountId)
    .where('endMonth', 'is', null)
    .executeTakeFirst();
  if (typeof isLeftOut !== 'boolean' || isLeftOut === !!open) return;

  if (!open) {
    await db.insertInto('debtPaydownPause').values({ accountId, startMonth: month, endMonth: null }).execute();
    return;
  }
  const own = { accountId, startMonth: open.startMonth };
  await (
    open.startMonth < month
      ? db
          .updateTable('debtPaydownPause')
          .set({ endMonth: month })
          .where((eb) => eb.and(own))
      : db.deleteFrom('debtPaydownPause').where((eb) => eb.and(own))
  ).execute();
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
