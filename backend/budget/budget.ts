import { sumBy } from 'es-toolkit';
import { sharesFlexibleBudget } from '../../common/rules/budgets.ts';
import type { Category, CategoryGroup } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { startOfMonth } from '../frame/months.ts';
import { Refusal } from '../frame/refusal.ts';
import type { BudgetVariability } from '../generated/resolvers.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { addUp, withoutPlan, type Amounts } from './amounts.ts';
import { followMonths, stepThrough, type Step } from './past.ts';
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
  const { openMonth, stepsOf, actualIn, paidIn } = await followMonths(scope, setup, span);

  function toAmounts(key: string, members: Category[], steps: Step[]) {
    const open = setup.rollovers.get(key)?.find(({ endMonth }) => !endMonth);
    const type = members.every(({ variability }) => variability === 'non_monthly') ? 'non_monthly' : 'monthly';
    return steps.map(({ month, plannedCents, carriedCents, leftCents, isFund, isHidden }): Amounts => {
      const actual = actualIn(members, month);
      return {
        month,
        actual,
        offBudget: actual - paidIn(members, month),
        planned: plannedCents,
        rollover: carriedCents,
        remaining: leftCents,
        rolloverType: isFund ? (open?.type ?? type) : null,
        rolloverTarget: isFund ? (open?.targetCents ?? null) : null,
        hidden: isHidden ? carriedCents : 0,
      };
    });
  }
  const followed = new Map(
    categories.map((category) => [
      category.id,
      toAmounts(category.id, [category], stepsOf(category.id).slice(-months.length)),
    ]),
  );
  const amountsOf = (id: string) => followed.get(id) ?? [];
  const planned = new Set(
    [...followed.values()].flatMap((amounts) =>
      amounts.flatMap((each) => (each.planned !== 0 || each.rolloverType ? each.month : [])),
    ),
  );
  /** Before there was a budget, a month only shows what was spent. */
  const sincePlanned = (amounts: Amounts[]) =>
    amounts.map((each) =>
      each.month < openMonth && !planned.has(each.month) ? withoutPlan(each.month, each.actual) : each,
    );

  /** What several have together. Their past is what each of them had, and from there they go on as one. */
  function followCommon(key: string, members: Category[]) {
    const past = addUp(
      months.filter((month) => month < openMonth),
      members.map(({ id }) => amountsOf(id)),
    ).map((sum) => ({ ...sum, rolloverType: sum.rollover === 0 ? null : 'monthly' }));
    const begin = sumBy(members, ({ id }) => {
      const step = stepsOf(id).find(({ month }) => month === openMonth);
      return !step || step.isHidden ? 0 : step.carriedCents;
    });
    const open = stepThrough(
      listPeriods('month', openMonth, endDate),
      (month) => setup.rowOf(key, month),
      (month) => paidIn(members, month),
      begin,
    );
    return [...past, ...toAmounts(key, members, open)].slice(-months.length);
  }

  /** What a category or a group in a flexible budget has for itself. Without a fund, nothing of it is carried on. */
  function toPart(key: string, amounts: Amounts): Amounts {
    const { month, actual, planned, rollover, remaining } = amounts;
    const ofOwn = setup.periodIn(key, month)
      ? amounts
      : {
          ...amounts,
          planned: setup.rowOf(key, month).plannedCents,
          rollover: 0,
          remaining: setup.rowOf(key, month).plannedCents - ((planned ?? 0) + (rollover ?? 0) - (remaining ?? 0)),
          rolloverType: null,
        };
    const isShared = sharesFlexibleBudget({ ...ofOwn, isFlexBudgeting: true, budgetVariability: 'flexible' });
    return isShared ? withoutPlan(month, actual) : ofOwn;
  }
  const own = new Map(
    plannable.map(({ item, owner, members }) => {
      const amounts = owner.categoryId ? amountsOf(item.id) : followCommon(item.id, members);
      const isPart = isFlex && item.variability === 'flexible';
      return [item.id, sincePlanned(isPart ? amounts.map((each) => toPart(item.id, each)) : amounts)];
    }),
  );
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
  const sharing = categories.filter(isFlexible);
  const bucket = keyOf(FLEXIBLE_BUCKET);
  const flexible = isFlex
    ? sincePlanned(followCommon(bucket, sharing))
    : months.map((month): Amounts => {
        const { plannedCents } = setup.rowOf(bucket, month);
        const actual = actualIn(sharing, month);
        return {
          ...withoutPlan(month, actual),
          planned: plannedCents,
          rollover: 0,
          remaining: plannedCents - actual,
          offBudget: 0,
        };
      });
  const buckets = {
    fixed: total('expense', 'fixed'),
    // With a plan for the whole bucket, those of its categories are only shares of it.
    flexible: isFlex ? flexible : total('expense', 'flexible'),
    nonMonthly: total('expense', 'non_monthly'),
  };
  const totals = { ...buckets, income: total('income', null), expenses: addUp(months, Object.values(buckets)) };
  return { months, openMonth, groups, categories, byCategory, byGroup, isFlex, flexible, totals };
}

export type Budget = Awaited<ReturnType<typeof readBudget>>;
