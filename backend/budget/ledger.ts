import { chunk, uniq } from 'es-toolkit';
import { listCategories, listCategoryGroups, type Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { addMonths, endOfMonth, startOfMonth } from '../frame/months.ts';
import { readPreferences } from '../household/preferences.ts';
import { readFirstDay } from '../transactions/records.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { follow } from './amounts.ts';
import { isFlexible, isInBudget, listPlannable, readActualAround, type Actual } from './budget.ts';
import { FLEXIBLE_BUCKET, goneIn, keyOf, plannedIn, readPlannedAmounts } from './plans.ts';
import { readRollovers } from './rollovers.ts';
import type { Owner } from './tables.ts';

/** A budget that can have a plan, with the categories whose money it sums up. */
interface PlannableBudget {
  owner: Owner;
  members: Category[];
}

interface Options {
  isWhole?: boolean;
  arrivalId?: string;
  actual?: Actual;
}

/**
 * Every budget by its key, which of them pays for a category, and what each has carried into its months up to this one.
 * With `isWhole`, what was spent is known for the whole history, and not only as far as it is carried on. `actual` is that, for
 * who knows it already.
 */
export async function readLedger(scope: Scope, { isWhole = false, arrivalId, actual }: Options = {}) {
  const month = startOfMonth(scope.today());
  const groups = await listCategoryGroups(scope);
  const categories = await listCategories(scope);
  const plans = await readPlannedAmounts(scope);
  const rollovers = await readRollovers(scope);
  const isFlex = (await readPreferences(scope)).budgetSystem === 'fixed_and_flex';

  const budgets = new Map<string, PlannableBudget>();
  const payers = new Set<string>();
  const payerOf = new Map<string, string>();
  /** By category: its own budget or its group's, whether that pays for it or is a part of the flexible one. */
  const budgetOf = new Map<string, string>();
  function add(owner: Owner, members: Category[], isPayer: boolean) {
    const key = keyOf(owner);
    budgets.set(key, { owner, members });
    if (isPayer) payers.add(key);
    for (const { id } of members) {
      if (isPayer) payerOf.set(id, key);
      if (!budgetOf.has(id)) budgetOf.set(id, key);
    }
  }
  const counting = categories.filter(isInBudget);
  for (const { item, owner, members } of listPlannable(groups, categories)) {
    // In a flexible budget, what is planned for a flexible category is only its share of the money.
    add(owner, members, !(isFlex && item.variability === 'flexible'));
  }
  if (isFlex) add(FLEXIBLE_BUCKET, categories.filter(isFlexible), true);

  const firstDay = isWhole ? await readFirstDay(scope) : undefined;
  // A fund within a group that is budgeted as a whole is followed too, for when it leaves the group.
  const carrying = [
    ...[...budgets].map(([key, { members }]) => ({ key, members })),
    ...counting.filter(({ id }) => !budgets.has(id)).map((category) => ({ key: category.id, members: [category] })),
  ].filter(({ key }) => rollovers.has(key));
  const [start = month] = [
    month,
    ...carrying.flatMap(({ key }) => (rollovers.get(key) ?? []).map(({ startMonth }) => startMonth)),
    ...(firstDay ? [startOfMonth(firstDay)] : []),
  ].sort();
  const months = listPeriods('month', start, month);
  const carried = carrying.flatMap(({ members }) => members.map(({ id }) => id));
  // Everybody waits for a statement to end, so a long history is read year by year.
  const years = chunk(months, 12).map(([first = start, ...others]) => ({
    startDate: first,
    endDate: endOfMonth(others.at(-1) ?? first),
    categories: isWhole ? undefined : carried,
  }));
  const { actualOf, withoutArrival } = actual
    ? { actualOf: actual, withoutArrival: actual }
    : await readActualAround(scope, isWhole || carried.length > 0 ? years : [], arrivalId);

  const carriedByKey = new Map(
    carrying.map(({ key, members }) => {
      const amounts = follow(months, plans.get(key), rollovers.get(key), actualOf(members));
      return [key, new Map(amounts.map((each) => [each.month, each.rollover ?? 0]))];
    }),
  );
  return {
    month,
    months,
    /** The first of which there is a transaction, if `isWhole`. */
    firstMonth: firstDay && firstDay < month ? startOfMonth(firstDay) : month,
    categories: new Map(categories.map((category) => [category.id, category])),
    groups: new Map(groups.map((group) => [group.id, group])),
    budgets,
    payers,
    payerOf,
    budgetOf,
    plans,
    rollovers,
    actualOf,
    /** What it would be without the arrival that was asked for. */
    withoutArrival,
    plannedIn: (key: string, during: string) => plannedIn(plans.get(key) ?? [], during),
    goneIn: (key: string, during: string) => goneIn(plans.get(key) ?? [], during),
    /** The months in which any of these plans may change. */
    changesOf: (keys: string[]) =>
      uniq(keys.flatMap((key) => (plans.get(key) ?? []).flatMap(({ month: from }) => [from, addMonths(from, 1)]))),
    carriedInto: (key: string, into: string) => carriedByKey.get(key)?.get(into) ?? 0,
  };
}

export type Ledger = Awaited<ReturnType<typeof readLedger>>;
