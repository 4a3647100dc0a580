import { sumBy } from 'es-toolkit';
import type { Category, CategoryGroup } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import { readAccountSums } from '../coverage/accountSums.ts';
import { listKnownMonths } from '../coverage/rule.ts';
import type { Scope } from '../frame/context.ts';
import { readBudget } from './budget.ts';
import { hasHistory, historyOf } from './status.ts';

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

/** Gives what some categories used to take or bring in a month, as the plan of the category, group or bucket that they make up. */
export async function readUsual(scope: Scope) {
  const history = historyOf(scope);
  const { months, categories, groups, byCategory } = await readBudget(scope, history.startDate, history.endDate);
  const sums = await readAccountSums(scope, history, { byCategory: true });
  const sumsByCategory = Map.groupBy(sums, ({ categoryId }) => categoryId);
  const isKnown = await hasHistory(scope);

  const listRecentMonths = (categoryId: string) =>
    listKnownMonths(sumsByCategory.get(categoryId) ?? [], months).slice(-RECENT_MONTHS);

  function usualOf({ type, variability }: Pick<Category | CategoryGroup, 'type' | 'variability'>, members: Category[]) {
    if (!isKnown) return sampleOf(members);
    const cents = sumBy(members, ({ id }) => {
      const counted = variability === 'non_monthly' ? months : listRecentMonths(id);
      const amounts = byCategory.get(id)?.filter(({ month }) => counted.includes(month)) ?? [];
      return sumBy(amounts, ({ actual }) => actual) / counted.length;
    });
    // A bill of $118.40 would be over a budget of $118 as soon as it is paid.
    const toWhole = type === 'expense' && variability === 'fixed' ? Math.ceil : Math.round;
    // Refunds never plan less than nothing.
    return Math.max(0, 100 * toWhole(Math.round(cents) / 100));
  }
  return { categories, groups, usualOf };
}
