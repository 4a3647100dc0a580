import { sum, sumBy } from 'es-toolkit';
import type { Category, CategoryGroup } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import type { Scope } from '../frame/context.ts';
import { readFirstDay } from '../transactions/records.ts';
import { readBudget } from './budget.ts';
import { hasHistory, HISTORY_MONTHS, historyOf } from './status.ts';

const RECENT_MONTHS = 3;

/** In dollars, for a household that has spent nothing yet. Other categories begin at 0. */
const SAMPLE_AMOUNTS: Partial<Record<string, number>> = {
  paychecks: 5000,
  rent: 1500,
  gas_and_electric: 120,
  water: 50,
  internet: 60,
  phone: 80,
  subscriptions: 30,
  groceries: 600,
  restaurants: 250,
  coffee_shops: 40,
  fuel: 150,
  auto_maintenance: 50,
  shopping: 150,
  clothing: 80,
  travel: 200,
  entertainment: 80,
  personal_care: 50,
  medical: 60,
  fitness: 40,
  gifts: 40,
  insurance: 150,
  miscellaneous: 100,
} satisfies Partial<Record<SystemCategory, number>>;

const sampleOf = (categories: Category[]) =>
  sumBy(categories, ({ systemCategory }) => 100 * (SAMPLE_AMOUNTS[systemCategory ?? ''] ?? 0));

/** The mean of the last months in whole dollars; refunds never plan less than nothing. */
function meanOf(monthly: number[], months: number, toWhole = Math.round) {
  return Math.max(0, 100 * toWhole(sum(monthly.slice(-months)) / months / 100));
}

/** Gives what some categories used to take or bring in a month, as the plan of the category, group or bucket that they make up. */
export async function readUsual(scope: Scope) {
  const { startDate, endDate } = historyOf(scope);
  const { months, categories, groups, byCategory } = await readBudget(scope, startDate, endDate);
  // A bank that was linked just now brings two or three, and the one in which its records begin isn't whole.
  const firstDay = (await readFirstDay(scope)) ?? '';
  const recentMonths = Math.max(1, months.slice(-RECENT_MONTHS).filter((month) => month >= firstDay).length);
  const isKnown = await hasHistory(scope);

  function usualOf({ type, variability }: Pick<Category | CategoryGroup, 'type' | 'variability'>, members: Category[]) {
    if (!isKnown) return sampleOf(members);
    const monthly = months.map((_, index) => sumBy(members, ({ id }) => byCategory.get(id)?.[index]?.actual ?? 0));
    const meanMonths = variability === 'non_monthly' ? HISTORY_MONTHS : recentMonths;
    // A bill of $118.40 would be over a budget of $118 as soon as it is paid.
    return meanOf(monthly, meanMonths, type === 'expense' && variability === 'fixed' ? Math.ceil : Math.round);
  }
  return { categories, groups, usualOf };
}
