import { sumBy } from 'es-toolkit';
import { isWithinRollover } from '../../common/rules/rollovers.ts';
import { listCategories, listCategoryGroups, type Category } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { addMonths } from '../frame/months.ts';
import { plannedIn } from '../frame/plannedAmounts.ts';
import { readPreferences } from '../household/preferences.ts';
import { isFlexible, listPlannable } from './plannable.ts';
import { FLEXIBLE_BUCKET, keyOf, ownerOfCategory, readPlannedAmounts } from './plans.ts';
import { readRollovers } from './rollovers.ts';
import type { Owner } from './tables.ts';

/** A category, or several that are budgeted together. */
export interface Budget {
  key: string;
  owner: Owner;
  /** The categories whose money it sums up. */
  members: Category[];
  /** The keys of what it is made of. Its plan is the sum of theirs and a rest, which is its own amount. */
  parts: string[];
}

/** What a budget has in a month. */
export interface MonthlyRow {
  plannedCents: number;
  /** Whether what is left goes on into the next month. */
  goesOn: boolean;
  /** Whether its fund lies beside a common budget, out of sight. */
  isBeside: boolean;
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
  const bucket = keyOf(FLEXIBLE_BUCKET);
  const toBudget = (owner: Owner, members: Category[], parts: string[]) => ({
    key: keyOf(owner),
    owner,
    members,
    parts,
  });
  /** Each after those that are a part of it. */
  const common: Budget[] = plannable.flatMap(({ owner, members }) =>
    owner.categoryId
      ? []
      : toBudget(
          owner,
          members,
          members.map(({ id }) => id),
        ),
  );
  if (isFlex) {
    const parts = plannable.flatMap(({ item }) => (item.variability === 'flexible' ? item.id : []));
    common.push(toBudget(FLEXIBLE_BUCKET, categories.filter(isFlexible), parts));
  }
  const alone = categories.map((category) => {
    const loans = [...plans.keys()].filter((key) => key.endsWith(` ${category.id}`));
    return toBudget(ownerOfCategory(category.id), [category], loans);
  });
  const budgets = new Map([...alone, ...common].map((budget) => [budget.key, budget]));

  // What the budget leaves out for a while goes on as if it counted.
  const wholeOf = new Map<string, string>();
  for (const { id, variability } of [...groups, ...categories]) {
    if (isFlex && variability === 'flexible') wholeOf.set(id, bucket);
  }
  for (const { id, groupId } of categories) if (budgets.has(groupId)) wholeOf.set(id, groupId);
  /** The budgets of which something is a part, from its own to the one that pays. */
  function keysOf(key: string): string[] {
    const whole = wholeOf.get(key);
    return whole ? [key, ...keysOf(whole)] : [key];
  }

  const ownIn = (key: string, month: string) => plannedIn(plans.get(key) ?? [], month);
  const plannedOf = (key: string, month: string): number =>
    ownIn(key, month) + sumBy(budgets.get(key)?.parts ?? [], (part) => plannedOf(part, month));

  const periodIn = (key: string, month: string) =>
    rollovers.get(key)?.find((period) => isWithinRollover(period, month));
  const begins = (key: string, month: string) => periodIn(key, month)?.startMonth === month;
  /** Whether what a budget has left of a month is a part of the next. */
  function goesOn(key: string, month: string) {
    const period = periodIn(key, month);
    return !!period && isWithinRollover(period, addMonths(month, 1));
  }
  /** Whether what a budget has in a month is its own. Of what the parts of the flexible one have, that holds for funds alone. */
  const isAlone = (key: string, month: string) => keysOf(key).length === 1 || !!periodIn(key, month);
  /** The largest budget that rolls over in a month has all that its parts have. */
  const fundIn = (key: string, month: string) => keysOf(key).findLast((each) => periodIn(each, month));

  return {
    groups,
    categories,
    plans,
    rollovers,
    isFlex,
    plannable,
    common,
    budgets,
    keysOf,
    /** What is planned for one alone: of a common budget, the rest that belongs to none of its parts. */
    ownIn,
    plannedIn: plannedOf,
    periodIn,
    begins,
    goesOn,
    isAlone,
    /** What a budget has in a month that isn't over, by its plan and its rollover. */
    rowOf(key: string, month: string): MonthlyRow {
      const next = addMonths(month, 1);
      const [fund, nextFund] = [fundIn(key, month), fundIn(key, next)];
      const isGoingOn = !!nextFund && goesOn(nextFund, month);
      return {
        plannedCents: plannedOf(key, month),
        goesOn: isGoingOn,
        isBeside: !!fund && fund !== keysOf(key).at(-1),
        nextCents: (!isGoingOn && begins(key, next) && periodIn(key, next)?.startingCents) || 0,
      };
    },
  };
}

export type Setup = Awaited<ReturnType<typeof readSetup>>;
