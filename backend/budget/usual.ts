import { sumBy } from 'es-toolkit';
import type { Category, CategoryGroup } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import type { Scope } from '../frame/context.ts';
import { readFirstDaysOfAccounts } from '../transactions/records.ts';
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

/**
 * On which day the records of each category begin: those of the earliest account that it was paid from or came in on. A file
 * that reaches back by years says nothing of the rent that another bank tells since October.
 */
async function readFirstDays(scope: Scope, { startDate, endDate }: { startDate: string; endDate: string }) {
  const ofAccounts = await readFirstDaysOfAccounts(scope);
  const rows = await scope.db
    .selectFrom('transaction')
    .select(['categoryId', 'accountId'])
    .distinct()
    .where('date', '>=', startDate)
    .where('date', '<=', endDate)
    .execute();
  const firstDays = new Map<string, string>();
  for (const { categoryId, accountId } of rows) {
    const day = ofAccounts.get(accountId);
    if (day && day < (firstDays.get(categoryId) ?? '9999')) firstDays.set(categoryId, day);
  }
  return firstDays;
}

/** Gives what some categories used to take or bring in a month, as the plan of the category, group or bucket that they make up. */
export async function readUsual(scope: Scope) {
  const history = historyOf(scope);
  const { months, categories, groups, byCategory } = await readBudget(scope, history.startDate, history.endDate);
  const firstDays = await readFirstDays(scope, history);
  const isKnown = await hasHistory(scope);

  /** A bank that was linked just now brings two or three months, and the one in which its records begin isn't whole. */
  function countRecentMonths(categoryId: string) {
    const firstDay = firstDays.get(categoryId) ?? '';
    return Math.max(1, months.slice(-RECENT_MONTHS).filter((month) => month >= firstDay).length);
  }

  function usualOf({ type, variability }: Pick<Category | CategoryGroup, 'type' | 'variability'>, members: Category[]) {
    if (!isKnown) return sampleOf(members);
    const cents = sumBy(members, ({ id }) => {
      const count = variability === 'non_monthly' ? HISTORY_MONTHS : countRecentMonths(id);
      return sumBy(byCategory.get(id)?.slice(-count) ?? [], ({ actual }) => actual) / count;
    });
    // A bill of $118.40 would be over a budget of $118 as soon as it is paid.
    const toWhole = type === 'expense' && variability === 'fixed' ? Math.ceil : Math.round;
    // Refunds never plan less than nothing.
    return Math.max(0, 100 * toWhole(Math.round(cents) / 100));
  }
  return { categories, groups, usualOf };
}
