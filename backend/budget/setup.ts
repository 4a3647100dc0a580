import { sumBy } from 'es-toolkit';
import { isWithinRollover } from '../../common/rules/rollovers.ts';
import { listCategories, listCategoryGroups, type Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { addMonths } from '../frame/months.ts';
import { readPreferences } from '../household/preferences.ts';
import { isFlexible, listPlannable } from './plannable.ts';
import { FLEXIBLE_BUCKET, keyOf, plannedIn, readPlannedAmounts } from './plans.ts';
import { readRollovers } from './rollovers.ts';
import type { Owner, Rest } from './tables.ts';

/** A budget of several categories together. Its plan is the sum of its parts' plans and a rest, which is its own amount. */
export interface CommonBudget {
  key: string;
  owner: Owner;
  members: Category[];
  /** The keys of the categories and groups that it is made of. */
  parts: string[];
}

/** What a category or a common budget has in a month. */
export interface MonthlyRow {
  plannedCents: number;
  rest: Rest;
  /** What the next month begins with besides. */
  nextCents: number;
}

/** How the household budgets by now. */
export async function readSetup(scope: Scope) {
  const groups = await listCategoryGroups(scope);
  const categories = await listCategories(scope);
  const plans = await readPlannedAmounts(scope);
  const rollovers = await readRollovers(scope);
  const isFlex = (await readPreferences(scope)).budgetSystem === 'fixed_and_flex';

  const plannable = listPlannable(groups, categories);
  /** Each after those that are a part of it. */
  const common: CommonBudget[] = plannable.flatMap(({ owner, members }) =>
    owner.categoryId ? [] : { key: keyOf(owner), owner, members, parts: members.map(({ id }) => id) },
  );
  if (isFlex) {
    const parts = plannable.flatMap(({ item, owner }) => (item.variability === 'flexible' ? keyOf(owner) : []));
    common.push({
      key: keyOf(FLEXIBLE_BUCKET),
      owner: FLEXIBLE_BUCKET,
      members: categories.filter(isFlexible),
      parts,
    });
  }
  const partsOf = new Map(common.map(({ key, parts }) => [key, parts]));
  const wholeOf = new Map(common.flatMap(({ key, parts }) => parts.map((part) => [part, key])));

  /** The budgets of which something is a part, from its own to the one that pays. */
  function keysOf(key: string): string[] {
    const whole = wholeOf.get(key);
    return whole ? [key, ...keysOf(whole)] : [key];
  }
  const ownIn = (key: string, month: string) => plannedIn(plans.get(key) ?? [], month);
  const plannedOf = (key: string, month: string): number =>
    ownIn(key, month) + sumBy(partsOf.get(key) ?? [], (part) => plannedOf(part, month));

  const periodIn = (key: string, month: string) =>
    rollovers.get(key)?.find((period) => isWithinRollover(period, month));
  /** Whether what a budget has left of a month is a part of the next. */
  function goesOn(key: string, month: string) {
    const period = periodIn(key, month);
    return !!period && isWithinRollover(period, addMonths(month, 1));
  }
  /** What the budget leaves out for a while goes on as if it counted. */
  function listPayers(key: string) {
    const category = categories.find(({ id, excludeFromBudget }) => id === key && excludeFromBudget);
    const isShared = isFlex && category?.variability === 'flexible';
    const whole = partsOf.has(category?.groupId ?? '')
      ? category?.groupId
      : isShared
        ? keyOf(FLEXIBLE_BUCKET)
        : undefined;
    return whole ? [key, ...keysOf(whole)] : keysOf(key);
  }
  function restOf(key: string, month: string): Rest {
    const keys = listPayers(key);
    if (goesOn(keys.at(-1) ?? key, month)) return 'goesOn';
    // A common budget that begins to roll over does so with all that its parts have.
    if (keys.length > 1 && periodIn(keys.at(-1) ?? key, addMonths(month, 1))) return 'ends';
    return keys.some((each) => goesOn(each, month)) ? 'beside' : 'ends';
  }

  return {
    groups,
    categories,
    plans,
    rollovers,
    isFlex,
    plannable,
    common,
    wholeOf,
    keysOf,
    /** What is planned for one alone: of a common budget, the rest that belongs to none of its parts. */
    ownIn,
    plannedIn: plannedOf,
    periodIn,
    goesOn,
    restOf,
    /** What one has in a month that isn't over, by its plan and its rollover. */
    rowOf(key: string, month: string): MonthlyRow {
      const next = addMonths(month, 1);
      const rest = restOf(key, month);
      const period = periodIn(key, next);
      const nextCents = rest !== 'goesOn' && period?.startMonth === next ? period.startingCents : 0;
      return { plannedCents: plannedOf(key, month), rest, nextCents };
    },
  };
}

export type Setup = Awaited<ReturnType<typeof readSetup>>;
