import type { Updateable } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { HOUR_MS, stampAfter } from '../frame/dates.ts';
import { defineJob } from '../frame/jobs.ts';
import { startOfMonth } from '../frame/months.ts';
import { isAmong } from '../frame/search.ts';
import type { Tables } from '../frame/tables.ts';
import { tellOfMilestones } from './milestones.ts';
import { tellOfOverspending } from './overspending.ts';
import { tellOfRecurringExpenses } from './recurringExpenses.ts';

/** What takes too long to work out within a write, and is looked at when its writes are done. */
const LOOKS = { budget: tellOfOverspending, netWorth: tellOfMilestones };

type Subject = keyof typeof LOOKS;

/** Leaves it to the household's next request, which mostly follows at once and shows what is new. */
const WAIT_MS = 5000;

/** Looks at what has changed, if no request has done so until then. */
export const look = defineJob<Subject>({
  name: 'alerts.look',
  run: ({ data, transact }) => transact((scope) => LOOKS[data](scope)),
});

const lookSoon = (scope: Scope, subject: Subject) =>
  scope.schedule(look, subject, { key: subject, dueAt: stampAfter(scope.now(), WAIT_MS) });

/** Does now what `look` would do in a moment. */
export async function lookNow(scope: Scope) {
  const { db } = scope;
  const waiting = await db.selectFrom('job').select(['id', 'data']).where('name', '=', look.name).execute();
  if (waiting.length === 0) return;
  const ids = waiting.map(({ id }) => id);
  await db.deleteFrom('job').where(isAmong('id', ids)).execute();
  for (const { data } of waiting) await LOOKS[JSON.parse(data) as Subject](scope);
}

export const followNetWorth = (scope: Scope) => lookSoon(scope, 'netWorth');

const COUNTING = ['cents', 'date', 'categoryId', 'accountId', 'hideFromReports', 'businessEntityId'] as const;

/** Only what belongs to this month can bring a budget over its edge. */
export async function followBudget(scope: Scope, ids: string[], changes?: Updateable<Tables['transaction']>) {
  if (changes && !COUNTING.some((column) => changes[column] !== undefined)) return;
  const current = scope.db
    .selectFrom('transaction')
    .select('id')
    .where(isAmong('id', ids))
    .where('date', '>=', startOfMonth(scope.today()));
  if (await current.limit(1).executeTakeFirst()) await lookSoon(scope, 'budget');
}

/** Finds what has come due, and what changed without a word, such as a budget that was lowered. */
export const lookHourly = defineJob({
  name: 'alerts.hourly',
  everyMs: HOUR_MS,
  run: ({ transact }) =>
    transact(async (scope) => {
      await tellOfRecurringExpenses(scope);
      await tellOfOverspending(scope);
      await tellOfMilestones(scope);
    }),
});
