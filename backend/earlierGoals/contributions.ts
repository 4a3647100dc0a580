import { sumBy } from 'es-toolkit';
import { sql } from 'kysely';
import type { Scope } from '../frame/context.ts';
import { defineListLoader } from '../frame/loaders.ts';
import { addMonths, countMonths, startOfMonth } from '../frame/months.ts';
import { selectListed } from '../transactions/filters.ts';
import type { Allocation } from './allocations.ts';
import type { EarlierGoal } from './earlierGoals.ts';
import { loadPlans, plannedIn } from './plans.ts';

const MAX_MONTHS = 36;
/** The budget plans ahead as far as this. */
const MONTHS_AHEAD = 24;

const MONTH = sql<string>`substr(date, 1, 7) || '-01'`;

/** What the linked transactions of each month and account come to: the same rows as the list of that month shows. */
const loadSums = defineListLoader(
  (scope, goalIds) =>
    selectListed(scope)
      .select((eb) => [
        eb.ref('earlierGoalId').$notNull().as('goalId'),
        'accountId',
        MONTH.as('month'),
        eb.fn.sum<number>(sql`max(cents, 0)`).as('credit'),
        eb.fn.sum<number>(sql`min(cents, 0)`).as('debit'),
      ])
      .where('earlierGoalId', 'in', goalIds)
      .groupBy(['earlierGoalId', 'accountId', MONTH])
      .execute(),
  ({ goalId }) => goalId,
);

/** One for each month since the first contribution, the current one last. */
export async function summarizeMonths(scope: Scope, { id, createdAt }: EarlierGoal) {
  const [sums, plans] = await Promise.all([loadSums(scope, id), loadPlans(scope, id)]);
  const current = startOfMonth(scope.today());
  const months = [startOfMonth(scope.dayOf(createdAt)), ...sums.map(({ month }) => month)].filter(
    (month) => month <= current,
  );
  const first = months.reduce((earliest, month) => (month < earliest ? month : earliest), current);
  const count = Math.min(MAX_MONTHS, countMonths(first, current) + 1);
  return Array.from({ length: count }, (_, index) => {
    const month = addMonths(current, index - count + 1);
    const ofMonth = sums.filter((sum) => sum.month === month);
    return {
      month,
      credit: sumBy(ofMonth, ({ credit }) => credit),
      debit: sumBy(ofMonth, ({ debit }) => debit),
      planned: plannedIn(plans, month),
    };
  });
}

/** What an account has given a goal since the month began, by the transactions that are linked to it. */
export async function readContributedCents(scope: Scope, { goalId, accountId }: Allocation) {
  const month = startOfMonth(scope.today());
  const own = (await loadSums(scope, goalId)).filter((sum) => sum.month === month && sum.accountId === accountId);
  return sumBy(own, ({ credit, debit }) => credit + debit);
}

/** The planned amount of each month that a budget can show. */
export async function listPlannedMonths(scope: Scope, { id }: EarlierGoal) {
  const plans = await loadPlans(scope, id);
  const first = plans[0]?.month;
  if (!first) return [];
  const current = startOfMonth(scope.today());
  const start = Math.max(-MAX_MONTHS, countMonths(current, first));
  return Array.from({ length: MONTHS_AHEAD - start + 1 }, (_, index) => {
    const month = addMonths(current, start + index);
    return { id: `${id}:${month}`, goalId: id, month, cents: plannedIn(plans, month) ?? 0 };
  });
}
