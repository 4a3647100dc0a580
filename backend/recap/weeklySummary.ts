import { HOUR_MS, shiftDay } from '../frame/dates.ts';
import type { Scope } from '../frame/context.ts';
import { defineJob } from '../frame/jobs.ts';
import { readPreferences } from '../household/preferences.ts';
import { notify } from '../notifications/notify.ts';
import { readKnownWeek } from './knownWeek.ts';
import { lastWeekBefore } from './week.ts';

/** Tells of the last week that has ended, once anything is known of it, unless the household has AI features off. */
async function tellOfWeek(scope: Scope, { isPast = false } = {}) {
  const week = lastWeekBefore(scope.today());
  const key = `week ${week.startDate}`;
  const told = await scope.db.selectFrom('notification').select('id').where('key', '=', key).executeTakeFirst();
  if (told || !(await readPreferences(scope)).aiAssistantEnabled || !(await readKnownWeek(scope, week)).isKnown) return;
  const [now, sunday] = [scope.now().toISOString(), `${shiftDay(week.endDate, { days: 1 })}T12:00:00.000Z`];
  await notify(scope, {
    type: 'WeeklySummary',
    title: 'Your weekly recap is ready',
    body: `See how ${week.name} went, and what is due this week.`,
    url: 'dashboard/weekly-recap',
    key,
    happenedAt: isPast ? (sunday < now ? sunday : now) : undefined,
  });
}

export const weeklySummary = defineJob({
  name: 'recap.weeklySummary',
  everyMs: HOUR_MS,
  run: ({ transact }) => transact((scope) => tellOfWeek(scope)),
});

/** What the sample's members would have been told. */
export const addSampleSummary = (scope: Scope) => tellOfWeek(scope, { isPast: true });
