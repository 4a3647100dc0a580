import { sumBy } from 'es-toolkit';
import type { Category, CategoryGroup } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import type { Scope } from '../frame/context.ts';
import { startOfMonth } from '../frame/months.ts';
import type { ResetBudgetMutationInput } from '../generated/resolvers.ts';
import { readFirstDay } from '../transactions/records.ts';
import type { Amounts } from './amounts.ts';
import { isInBudget, readBudget } from './budget.ts';
import { readBudgetItem } from './editing.ts';
import { FLEXIBLE_BUCKET, keyOf, ownerOfCategory, ownerOfGroup, plan, readPlannedAmounts } from './plans.ts';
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
function meanOf(amounts: Amounts[], months: number, toWhole = Math.round) {
  const sum = amounts.slice(-months).reduce((total, { actual }) => total + actual, 0);
  return Math.max(0, 100 * toWhole(sum / months / 100));
}

/** Proposes an amount for each budget from what the household used to spend and earn. */
async function readProposals(scope: Scope) {
  const { startDate, endDate } = historyOf(scope);
  const { months, categories, groups, byCategory, byGroup, flexible } = await readBudget(scope, startDate, endDate);
  // A bank that was linked just now brings two or three, and the one in which its records begin isn't whole.
  const firstDay = (await readFirstDay(scope)) ?? '';
  const recentMonths = Math.max(1, months.slice(-RECENT_MONTHS).filter((month) => month >= firstDay).length);
  const isKnown = await hasHistory(scope);
  const counting = categories.filter(isInBudget);

  function propose(item: Category | CategoryGroup, amounts: Amounts[] = [], members: Category[]) {
    if (!isKnown) return sampleOf(members);
    const meanMonths = item.variability === 'non_monthly' ? HISTORY_MONTHS : recentMonths;
    // A bill of $118.40 would be over a budget of $118 as soon as it is paid.
    return meanOf(
      amounts,
      meanMonths,
      item.type === 'expense' && item.variability === 'fixed' ? Math.ceil : Math.round,
    );
  }
  const wholeGroups = groups.filter((group) => group.groupLevelBudgetingEnabled && group.type !== 'transfer');
  const wholeIds = new Set(wholeGroups.map(({ id }) => id));

  return {
    items: [
      ...counting
        .filter(({ groupId }) => !wholeIds.has(groupId))
        .map((item) => ({
          item,
          categoryIds: [item.id],
          owner: ownerOfCategory(item.id),
          cents: propose(item, byCategory.get(item.id), [item]),
        })),
      ...wholeGroups.map((item) => {
        const members = counting.filter(({ groupId }) => groupId === item.id);
        return {
          item,
          categoryIds: members.map(({ id }) => id),
          owner: ownerOfGroup(item.id),
          cents: propose(item, byGroup.get(item.id), members),
        };
      }),
    ],
    flexible: isKnown
      ? meanOf(flexible, recentMonths)
      : sampleOf(counting.filter(({ variability }) => variability === 'flexible')),
  };
}

/** Plans what has no plan yet, from a month onwards. */
export async function fillPlans(scope: Scope, { startDate, filters, overwriteExisting }: ResetBudgetMutationInput) {
  const month = startOfMonth(startDate ?? scope.today());
  const { categoryType, budgetVariability, categoryIds } = filters ?? {};
  const planned = await readPlannedAmounts(scope);
  for (const { item, owner, cents, categoryIds: members } of (await readProposals(scope)).items) {
    const isWanted =
      (overwriteExisting || !planned.has(keyOf(owner))) &&
      (!categoryType || item.type === categoryType) &&
      (!budgetVariability || item.variability === budgetVariability) &&
      (!categoryIds || members.some((id) => categoryIds.includes(id)));
    if (isWanted) await plan(scope, owner, month, cents, { toFuture: true });
  }
}

export async function fillFlexiblePlan(scope: Scope, startDate?: string | null) {
  const month = startOfMonth(startDate ?? scope.today());
  if (!(await readPlannedAmounts(scope)).has(keyOf(FLEXIBLE_BUCKET))) {
    await plan(scope, FLEXIBLE_BUCKET, month, (await readProposals(scope)).flexible, { toFuture: true });
  }
  return readBudgetItem(scope, FLEXIBLE_BUCKET, month);
}
