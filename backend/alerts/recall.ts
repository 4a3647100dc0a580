import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { defineJob } from '../frame/jobs.ts';
import { definitionOf } from '../notifications/types.ts';
import { notify } from '../notifications/notify.ts';
import { describeTransactions } from '../transactions/news.ts';
import { tellOfNeeds } from './connections.ts';
import { LARGE_EXPENSE, selectExpenses } from './largeExpenses.ts';
import { recallMilestone } from './milestones.ts';
import { recallOverspending } from './overspending.ts';
import { recallRecurringExpenses } from './recurringExpenses.ts';

/** Long enough to fill the centre, and short enough not to flood it. */
const PAST_DAYS = 10;
/** Large expenses are rare. */
const PAST_DAYS_OF_EXPENSES = 30;
const MAX_EXPENSES = 3;
const MAX_BUDGETS = 5;

async function recallLargeExpenses(scope: Scope) {
  const minimum = definitionOf(LARGE_EXPENSE.type).amounts?.minimumAmount?.default ?? 0;
  const large = await selectExpenses(scope)
    .where('date', '>=', shiftDay(scope.today(), { days: -PAST_DAYS_OF_EXPENSES }))
    .where('date', '<=', scope.today())
    .where('cents', '<=', -100 * minimum)
    .where('isManual', '=', false)
    .orderBy('date', 'desc')
    .limit(MAX_EXPENSES)
    .execute();
  return describeTransactions(
    scope,
    large.map(({ id }) => id),
    LARGE_EXPENSE,
  );
}

/** Every budget that is overspent is known from then on, and the latest are shown. */
async function recallBudgets(scope: Scope) {
  const overspent = (await recallOverspending(scope)).sort((a, b) => a.date.localeCompare(b.date));
  return overspent.map(({ news, date }, index) => ({
    date,
    news: { ...news, isSilent: index < overspent.length - MAX_BUDGETS },
  }));
}

/** Puts into the centre what its members would have been told lately, had they been told of anything. */
export async function recallNews(scope: Scope) {
  const since = shiftDay(scope.today(), { days: -PAST_DAYS });
  const past = [
    ...(await recallMilestone(scope)),
    ...(await recallBudgets(scope)),
    ...(await recallRecurringExpenses(scope, since)),
    ...(await recallLargeExpenses(scope)),
  ];
  const now = scope.now().toISOString();
  for (const { news, date } of past) {
    const noon = `${date}T12:00:00.000Z`;
    await notify(scope, { ...news, happenedAt: noon < now ? noon : now });
  }
  await tellOfNeeds(scope);
}

export const recall = defineJob({ name: 'alerts.recall', run: ({ transact }) => transact(recallNews) });
