import type { Category, CategoryGroup } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { Refusal } from '../frame/refusal.ts';
import type { BudgetVariability } from '../generated/resolvers.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { addUp, withoutPlan, type Amounts } from './amounts.ts';
import { followMonths } from './past.ts';
import { isFlexible, isInBudget } from './plannable.ts';
import { FLEXIBLE_BUCKET, keyOf } from './plans.ts';
import { readSetup } from './setup.ts';

const MAX_MONTHS = 120;

/** The household's budget for the months of a span: all that is shown of it is worked out here. */
export async function readBudget(scope: Scope, startDate: string, endDate: string) {
  const months = listPeriods('month', startDate, endDate);
  if (months.length > MAX_MONTHS) throw new Refusal('Please choose a shorter range of dates.');

  const setup = await readSetup(scope);
  const { groups, categories, isFlex, plannable } = setup;
  const span = { first: startOfMonth(startDate), last: startOfMonth(endDate) };
  const { openMonth, stepsOf, shownOf, actualIn, paidIn } = await followMonths(scope, setup, span);

  /** Before there was a budget, a month only shows what was spent. */
  const budgeted = new Set(
    categories.flatMap(({ id }) =>
      stepsOf(id).flatMap((step) => (step.plannedCents !== 0 || step.carriedCents !== 0 ? step.month : [])),
    ),
  );
  const isBudgeted = (month: string) => month >= openMonth || budgeted.has(month);

  function readAmounts(key: string, members: Category[]) {
    const isPart = setup.keysOf(key).length > 1;
    const open = setup.rollovers.get(key)?.find(({ endMonth }) => !endMonth);
    const type = members.every(({ variability }) => variability === 'non_monthly') ? 'non_monthly' : 'monthly';
    return stepsOf(key)
      .slice(-months.length)
      .map((step): Amounts => {
        const { month, isBeside } = step;
        const actual = actualIn(members, month);
        // Nothing is paid out of income, so that counts whenever it becomes known.
        const paid = members.every(({ type }) => type === 'income') ? actual : paidIn(members, month);
        const isAlone = setup.isAlone(key, month);
        const planned = shownOf(key, step);
        const rollover = isAlone ? step.carriedCents : 0;
        const isFund = isAlone && step.isFund;
        const next = addMonths(month, 1);
        const nextPlanned = next < openMonth ? null : setup.plannedIn(key, next);
        if (!isBudgeted(month) || (isPart && planned === 0 && !isFund)) {
          return { ...withoutPlan(month, actual), nextPlanned };
        }
        return {
          month,
          nextPlanned,
          actual,
          offBudget: actual - paid,
          planned,
          rollover,
          remaining: planned + rollover - paid,
          rolloverType: isFund ? (open?.type ?? type) : null,
          rolloverTarget: isFund ? (open?.targetCents ?? null) : null,
          hidden: isBeside ? rollover : 0,
        };
      });
  }
  const own = new Map(plannable.map(({ item, members }) => [item.id, readAmounts(item.id, members)]));
  const onlyActual = (members: Category[]) => months.map((month) => withoutPlan(month, actualIn(members, month)));
  const byCategory = new Map(
    categories.map((category) => [category.id, own.get(category.id) ?? onlyActual([category])]),
  );

  const counting = categories.filter(isInBudget);
  function sumGroup({ id }: CategoryGroup) {
    const members = counting.filter(({ groupId }) => groupId === id);
    if (members.length === 0) return onlyActual(categories.filter(({ groupId }) => groupId === id));
    const budgets = members.map((member) => byCategory.get(member.id) ?? []);
    return addUp(months, budgets, { isOfRows: true }).map((sum, index) =>
      budgets.some((amounts) => amounts[index]?.planned !== null) ? sum : withoutPlan(sum.month, sum.actual),
    );
  }
  const byGroup = new Map(groups.map((group) => [group.id, own.get(group.id) ?? sumGroup(group)]));

  /** The sum of all that has a plan of its own. */
  function total(type: 'income' | 'expense', variability: BudgetVariability | null) {
    const belonging = plannable.filter(({ item }) => item.type === type && item.variability === variability);
    return addUp(
      months,
      belonging.map(({ item }) => own.get(item.id) ?? []),
    );
  }
  const buckets = {
    fixed: total('expense', 'fixed'),
    // With a plan for the whole bucket, those of its categories are only shares of it.
    flexible: isFlex
      ? readAmounts(keyOf(FLEXIBLE_BUCKET), categories.filter(isFlexible))
      : total('expense', 'flexible'),
    nonMonthly: total('expense', 'non_monthly'),
  };
  const totals = { ...buckets, income: total('income', null), expenses: addUp(months, Object.values(buckets)) };
  return { months, openMonth, groups, categories, byCategory, byGroup, isFlex, flexible: buckets.flexible, totals };
}

export type Budget = Awaited<ReturnType<typeof readBudget>>;
