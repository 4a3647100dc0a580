import { sumBy } from 'es-toolkit';
import { listCategoryGroups } from '../categories/categories.ts';
import type { SystemCategory } from '../categories/defaults.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import type { Sample } from '../frame/feature.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { startOfMonth } from '../frame/months.ts';
import type { BudgetRolloverFrequency } from '../generated/resolvers.ts';
import { isRecorded, readFirstDay } from '../transactions/records.ts';
import type { Amounts } from './amounts.ts';
import { readBudget } from './budget.ts';
import { isInBudget } from './plannable.ts';
import { ownerOfCategory, ownerOfGroup } from './plans.ts';
import type { Owner } from './tables.ts';

/** Budgeted as a whole. */
const WHOLE_GROUP = 'Shopping';

/** The share of the usual spending that these plan, so that something is always overspent. */
const TIGHT: Partial<Record<string, number>> = { restaurants: 0.85, gifts: 0.7 } satisfies Partial<
  Record<SystemCategory, number>
>;

/** How often they fall due, and the dollars that they begin with. */
const ROLLOVERS: Partial<Record<string, [BudgetRolloverFrequency, number]>> = {
  entertainment: ['monthly', 0],
  auto_maintenance: ['every_6_months', 150],
  taxes: ['every_3_months', 1400],
  travel: ['variable', 400],
  gifts: ['variable', 0],
} satisfies Partial<Record<SystemCategory, [BudgetRolloverFrequency, number]>>;

/** The monthly mean in steps of five dollars. The last month isn't over and counts only where there is no other. */
function usual(amounts: Amounts[] = [], share = 1) {
  const months = amounts.length > 1 ? amounts.slice(0, -1) : amounts;
  const mean = sumBy(months, ({ actual }) => actual) / Math.max(1, months.length);
  return Math.max(0, 500 * Math.ceil((share * mean) / 500));
}

/** A year ago, or the first whole month of a shorter history: empty months would make the usual spending too small. */
async function chooseFirstMonth(scope: Scope, today: string) {
  const yearAgo = startOfMonth(shiftDay(today, { years: -1 }));
  const firstDay = (await readFirstDay(scope)) ?? today;
  const firstMonth = startOfMonth(firstDay);
  const month = isRecorded(firstMonth, firstDay) ? firstMonth : shiftDay(firstMonth, { months: 1 });
  if (month < yearAgo) return yearAgo;
  return month > today ? startOfMonth(today) : month;
}

/** A year's budget by category that fits what the household spent in it. */
export async function addSampleBudget(scope: Scope, { today }: Sample) {
  const wholeGroup = (await listCategoryGroups(scope)).find(({ name }) => name === WHOLE_GROUP);
  await scope.db
    .updateTable('categoryGroup')
    .set({ groupLevelBudgetingEnabled: true })
    .where('id', '=', wholeGroup?.id ?? '')
    .execute();

  const month = await chooseFirstMonth(scope, today);
  const { categories, byCategory, byGroup } = await readBudget(scope, month, today);
  const planned = categories.filter((category) => isInBudget(category) && category.groupId !== wholeGroup?.id);

  const toRow = (owner: Owner, cents: number) => ({ ...owner, month, isOnwards: true, cents });
  await insertMany(scope.db, 'budgetAmount', [
    ...planned.map(({ id, systemCategory }) =>
      toRow(ownerOfCategory(id), usual(byCategory.get(id), TIGHT[systemCategory ?? ''])),
    ),
    ...(wholeGroup ? [toRow(ownerOfGroup(wholeGroup.id), usual(byGroup.get(wholeGroup.id)))] : []),
  ]);

  await insertMany(
    scope.db,
    'budgetRollover',
    planned.flatMap(({ id, systemCategory, variability }) => {
      const [frequency, dollars = 0] = ROLLOVERS[systemCategory ?? ''] ?? [];
      if (!frequency) return [];
      const type = variability === 'non_monthly' ? 'non_monthly' : 'monthly';
      const period = { startMonth: month, endMonth: null, startingCents: 100 * dollars, targetCents: null };
      return [{ ...ownerOfCategory(id), ...period, id: newId(), frequency, type }];
    }),
  );
}
