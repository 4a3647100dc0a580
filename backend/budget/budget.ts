import { sql } from 'kysely';
import { sharesFlexibleBudget } from '../../common/rules/budgets.ts';
import { listCategories, listCategoryGroups, type Category, type CategoryGroup } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { endOfMonth, startOfMonth } from '../frame/months.ts';
import { Refusal } from '../frame/refusal.ts';
import type { BudgetVariability } from '../generated/resolvers.ts';
import { readPreferences } from '../household/preferences.ts';
import { selectMatching } from '../transactions/filters.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { addUp, follow, withoutPlan } from './amounts.ts';
import { FLEXIBLE_BUCKET, keyOf, ownerOfCategory, ownerOfGroup, readPlannedAmounts } from './plans.ts';
import { readRollovers } from './rollovers.ts';
import type { Owner } from './tables.ts';

const MAX_MONTHS = 120;

/** Whether a category's money is part of the budget at all. */
export const isInBudget = ({ type, excludeFromBudget, isDisabled }: Category) =>
  type !== 'transfer' && !excludeFromBudget && !isDisabled;

/** Whether its money is part of the flexible budget's, in a household that has one. */
export const isFlexible = (category: Category) => isInBudget(category) && category.variability === 'flexible';

/** Every category and group that can have a plan of its own, each with the categories whose money it sums up. */
export function listPlannable(groups: CategoryGroup[], categories: Category[]) {
  const counting = categories.filter(isInBudget);
  const whole = groups.filter((group) => group.groupLevelBudgetingEnabled && group.type !== 'transfer');
  const wholeIds = new Set(whole.map(({ id }) => id));
  return [
    ...counting
      .filter(({ groupId }) => !wholeIds.has(groupId))
      .map((item) => ({ item, owner: ownerOfCategory(item.id), members: [item] })),
    ...whole.map((item) => ({
      item,
      owner: ownerOfGroup(item.id),
      members: counting.filter(({ groupId }) => groupId === item.id),
    })),
  ];
}

interface Span {
  startDate: string;
  endDate: string;
  /** Absent for all. */
  categories?: string[];
}

/** Keeps a query to the transactions that count in the budget. */
export const readBudgetFilter = async (scope: Scope) =>
  (await readPreferences(scope)).excludeBusinessFromBudget ? { isBusiness: false } : {};

/** What some categories spent or earned in a month. */
export type Actual = (categories: Category[]) => (month: string) => number;

const toActual =
  (sums: ReadonlyMap<string, number>): Actual =>
  (categories) =>
  (month) =>
    categories.reduce((total, { id, type }) => {
      const cents = sums.get(`${id} ${month}`) ?? 0;
      return type === 'expense' ? total - cents : total + cents;
    }, 0);

/** Gives what was spent or earned in the months of these spans, and what it would be without an arrival. */
export async function readActualAround(scope: Scope, spans: Span[], arrivalId?: string) {
  const filter = await readBudgetFilter(scope);
  const [sums, others] = [new Map<string, number>(), new Map<string, number>()];
  for (const span of spans) {
    const rows = await selectMatching(scope, { ...span, ...filter })
      .select(({ fn }) => [
        'categoryId',
        sql<string>`substr(date, 1, 7) || '-01'`.as('month'),
        fn.sum<number>('cents').as('cents'),
      ])
      .$if(arrivalId !== undefined, (query) =>
        query.select(({ fn }) =>
          fn
            .sum<number | null>('cents')
            .filterWhere('arrivalId', '!=', arrivalId ?? '')
            .as('otherCents'),
        ),
      )
      .groupBy(['categoryId', 'month'])
      .execute();
    for (const { categoryId, month, cents, otherCents } of rows) {
      sums.set(`${categoryId} ${month}`, cents);
      others.set(`${categoryId} ${month}`, otherCents === undefined ? cents : (otherCents ?? 0));
    }
  }
  return { actualOf: toActual(sums), withoutArrival: toActual(others) };
}

export const readActual = async (scope: Scope, spans: Span[]) => (await readActualAround(scope, spans)).actualOf;

/** The household's budget for the months of a span: all that is shown of it is worked out here. */
export async function readBudget(scope: Scope, startDate: string, endDate: string) {
  const months = listPeriods('month', startDate, endDate);
  if (months.length > MAX_MONTHS) throw new Refusal('Please choose a shorter range of dates.');

  const groups = await listCategoryGroups(scope);
  const categories = await listCategories(scope);
  const plans = await readPlannedAmounts(scope);
  const rollovers = await readRollovers(scope);

  // What is carried into the first month comes from all that went before it.
  const firstMonth = startOfMonth(startDate);
  const lastDay = endOfMonth(endDate);
  const reaching = [...rollovers.values()].flat().filter(({ endMonth }) => !endMonth || endMonth > firstMonth);
  const [start = firstMonth] = [firstMonth, ...reaching.map(({ startMonth }) => startMonth)].sort();
  const history = listPeriods('month', start, lastDay);
  // Of those earlier months, only what is carried on matters.
  const carrying = categories.filter(
    ({ id, groupId, variability }) =>
      rollovers.has(id) ||
      rollovers.has(groupId) ||
      (variability === 'flexible' && rollovers.has(keyOf(FLEXIBLE_BUCKET))),
  );
  const earlier = {
    startDate: start,
    endDate: shiftDay(firstMonth, { days: -1 }),
    categories: carrying.map(({ id }) => id),
  };
  const actualOf = await readActual(scope, [
    ...(start < firstMonth ? [earlier] : []),
    { startDate: firstMonth, endDate: lastDay },
  ]);

  function followOwner(owner: Owner, members: Category[]) {
    const periods = rollovers.get(keyOf(owner));
    // Where nothing rolls over, earlier months don't matter.
    const followed = follow(periods ? history : months, plans.get(keyOf(owner)), periods, actualOf(members));
    return followed.slice(-months.length);
  }
  const isFlex = (await readPreferences(scope)).budgetSystem === 'fixed_and_flex';
  const plannable = listPlannable(groups, categories);
  const own = new Map(
    plannable.map(({ item, owner, members }) => {
      const followed = followOwner(owner, members).map((amounts) =>
        sharesFlexibleBudget({ ...amounts, isFlexBudgeting: isFlex, budgetVariability: item.variability })
          ? withoutPlan(amounts.month, amounts.actual)
          : amounts,
      );
      return [item.id, followed];
    }),
  );
  const onlyActual = (members: Category[]) => months.map((month) => withoutPlan(month, actualOf(members)(month)));
  const byCategory = new Map(
    categories.map((category) => [category.id, own.get(category.id) ?? onlyActual([category])]),
  );

  const counting = categories.filter(isInBudget);
  function sumGroup({ id }: CategoryGroup) {
    const members = counting.filter(({ groupId }) => groupId === id);
    if (members.length === 0) return onlyActual(categories.filter(({ groupId }) => groupId === id));
    const budgets = members.map((member) => byCategory.get(member.id) ?? []);
    return addUp(months, budgets).map((sum, index) =>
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
  const flexible = followOwner(FLEXIBLE_BUCKET, categories.filter(isFlexible));
  const buckets = {
    fixed: total('expense', 'fixed'),
    // With a plan for the whole bucket, those of its categories are only shares of it.
    flexible: isFlex ? flexible : total('expense', 'flexible'),
    nonMonthly: total('expense', 'non_monthly'),
  };
  const totals = { ...buckets, income: total('income', null), expenses: addUp(months, Object.values(buckets)) };
  return { months, groups, categories, byCategory, byGroup, isFlex, flexible, totals };
}

export type Budget = Awaited<ReturnType<typeof readBudget>>;
