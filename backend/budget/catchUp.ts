import type { Scope } from '../frame/context.ts';
import { insertMany } from '../frame/insertMany.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { membersOf, savePast } from './correcting.ts';
import { followMonths, NEVER, readLastWritten, readUnwritten } from './past.ts';
import type { Rollover } from './rollovers.ts';
import { readSetup } from './setup.ts';

/** Joins rollovers that were only parted to keep a balance, and gives where. One that begins with nothing is a reset. */
function join(periods: Rollover[], openMonth: string) {
  const closings: string[] = [];
  const joined: Rollover[] = [];
  for (const period of periods) {
    const before = joined.at(-1);
    const { startMonth, startingCents } = period;
    const isClosing = before?.endMonth === startMonth && startingCents !== 0 && startMonth <= openMonth;
    if (isClosing) closings.push(startMonth);
    joined.splice(isClosing ? -1 : joined.length, 1, {
      ...period,
      ...(isClosing && { startMonth: before.startMonth, startingCents: before.startingCents }),
    });
  }
  return { closings, joined };
}

/**
 * Earlier releases let a rollover begin anew wherever they kept a balance that had come to another sum. Now the months say what
 * was added there, and a fund's start is again what somebody entered.
 */
async function dissolveClosings(scope: Scope) {
  const before = await readSetup(scope);
  const last = await readLastWritten(scope);
  const found = [...before.rollovers].flatMap(([key, periods]) => {
    const { closings, joined } = join(periods, addMonths(last, 1));
    return closings.length > 0 ? [{ key, periods, closings, joined }] : [];
  });
  if (found.length === 0) return;
  for (const { periods, joined } of found) {
    for (const { id } of periods) {
      const { startMonth, startingCents } = joined.find((period) => period.id === id) ?? {};
      const own = ['id', '=', id] as const;
      if (!startMonth)
        await scope.db
          .deleteFrom('budgetRollover')
          .where(...own)
          .execute();
      else
        await scope.db
          .updateTable('budgetRollover')
          .set({ startMonth, startingCents })
          .where(...own)
          .execute();
    }
  }
  const [start = last] = found.flatMap(({ periods }) => periods[0]?.startMonth ?? []).sort();
  const { stepsOf } = await followMonths(scope, before, { first: start, last });
  const after = await readSetup(scope);
  const rows = found.flatMap(({ key, closings }) =>
    membersOf(before, key).flatMap(({ id }) =>
      stepsOf(id).flatMap(({ month, plannedCents, rest, nextCents, leftCents }) => {
        if (rest !== 'ends' || !closings.includes(addMonths(month, 1))) return [];
        const changes = { rest: after.restOf(id, month), nextCents: nextCents - leftCents };
        return [{ categoryId: id, month, plannedCents, ...changes }];
      }),
    ),
  );
  await savePast(scope, rows);
}

/** Writes down what each category had in the months that have ended since. */
export async function writePast(scope: Scope) {
  const lastWritten = await readLastWritten(scope);
  if (addMonths(lastWritten, 1) >= startOfMonth(scope.today())) return;
  await insertMany(scope.db, 'pastBudget', await readUnwritten(scope, await readSetup(scope), lastWritten));
  if (lastWritten === NEVER) await dissolveClosings(scope);
}
