import { isEqual, partition } from 'es-toolkit';
import { getDefaultRolloverFrequency, isWithinRollover } from '../../common/rules/rollovers.ts';
import type { Scope } from '../frame/context.ts';
import { shiftDay } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { toCents } from '../frame/money.ts';
import { addMonths, startOfMonth } from '../frame/months.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { BudgetVariability, ResetBudgetRolloverInput, UpdateCategoryInput } from '../generated/resolvers.ts';
import { listPeriods } from '../transactions/timeframes.ts';
import { correctFund } from './correcting.ts';
import { readLastWritten } from './past.ts';
import { keyOf } from './plans.ts';
import { FREQUENCIES, MAX_YEARS, readRollovers, type Rollover } from './rollovers.ts';
import type { Owner } from './tables.ts';

const TYPES = ['monthly', 'non_monthly', 'one_time'];

export type RolloverInput = Pick<
  UpdateCategoryInput,
  | 'rolloverEnabled'
  | 'rolloverStartMonth'
  | 'rolloverStartingBalance'
  | 'rolloverFrequency'
  | 'rolloverTargetAmount'
  | 'rolloverType'
>;

function oneOf(choices: readonly string[], value: string | null | undefined, field: string) {
  if (!value) return undefined;
  if (!choices.includes(value)) throw new Refusal('Please choose one of the options.', { field });
  return value;
}

/** Makes room for a period that begins in this month: earlier ones end there. */
async function endEarlier({ db }: Scope, owned: Rollover[], startMonth: string) {
  for (const { id, ...period } of owned) {
    if (period.startMonth >= startMonth) await db.deleteFrom('budgetRollover').where('id', '=', id).execute();
    else if (!period.endMonth || period.endMonth > startMonth) {
      await db.updateTable('budgetRollover').set({ endMonth: startMonth }).where('id', '=', id).execute();
    }
  }
}

const findPeriod = (periods: Rollover[], month: string) => periods.find((each) => isWithinRollover(each, month));

/** What an owner's rollovers say of a month's rest: whether it goes on, and with what the next one begins anew. */
function readRest(periods: Rollover[], month: string) {
  const next = addMonths(month, 1);
  const period = findPeriod(periods, next);
  return [!!period && period.startMonth <= month, period?.startMonth === next ? period.startingCents : 0];
}

/** Runs a change of an owner's rollovers. Months that are over follow it where it says something else of them. */
async function changeRollovers<T>(scope: Scope, owner: Owner, change: (owned: Rollover[]) => Promise<T>) {
  const readOwned = async () => (await readRollovers(scope)).get(keyOf(owner)) ?? [];
  const before = await readOwned();
  const result = await change(before);
  const after = await readOwned();
  const last = await readLastWritten(scope);
  const [start = last] = [...before, ...after].map(({ startMonth }) => addMonths(startMonth, -1)).sort();
  const months = start > last ? [] : listPeriods('month', start, last);
  const [joining, others] = partition(months, (month) => !findPeriod(before, month) !== !findPeriod(after, month));
  await correctFund(scope, owner, joining, 'fund');
  const changed = others.filter((month) => !isEqual(readRest(before, month), readRest(after, month)));
  await correctFund(scope, owner, changed, 'rest');
  return result;
}

async function saveOwned(
  scope: Scope,
  owner: Owner,
  input: RolloverInput & { isAutomatic?: boolean },
  variability: BudgetVariability | null,
  owned: Rollover[],
) {
  const open = owned.find(({ endMonth }) => !endMonth);
  if (input.rolloverEnabled === false) {
    const ids = owned.map(({ id }) => id);
    if (ids.length > 0) await scope.db.deleteFrom('budgetRollover').where('id', 'in', ids).execute();
  }
  if (!(input.rolloverEnabled ?? open)) return;

  const { rolloverStartingBalance: balance, rolloverTargetAmount: target } = input;
  const startMonth = startOfMonth(input.rolloverStartMonth ?? open?.startMonth ?? scope.today());
  if (startMonth < shiftDay(scope.today(), { years: -MAX_YEARS })) {
    throw new Refusal('Please choose a later month.', { field: 'rolloverStartMonth' });
  }
  // A start within a period, without a balance of its own, would drop the money that has been carried so far.
  const isCarried = owned.some((period) => period.startMonth < startMonth && isWithinRollover(period, startMonth));
  const isSameStart = open && isCarried && typeof balance !== 'number';
  const entered = typeof balance === 'number' ? toCents(balance, 'rolloverStartingBalance') : undefined;
  const rollover = {
    ...owner,
    startMonth: isSameStart ? open.startMonth : startMonth,
    startingCents: entered ?? open?.startingCents ?? 0,
    targetCents: target === undefined ? (open?.targetCents ?? null) : target && toCents(target, 'rolloverTargetAmount'),
    frequency:
      oneOf(Object.keys(FREQUENCIES), input.rolloverFrequency, 'rolloverFrequency') ??
      open?.frequency ??
      getDefaultRolloverFrequency(variability),
    type:
      oneOf(TYPES, input.rolloverType, 'rolloverType') ??
      open?.type ??
      (variability === 'non_monthly' ? 'non_monthly' : 'monthly'),
  };
  await endEarlier(
    scope,
    owned.filter((period) => period !== open),
    rollover.startMonth,
  );
  if (open) {
    const isChosen = input.rolloverEnabled || !isEqual({ ...open, ...rollover }, open);
    const changes = isChosen ? { ...rollover, isAutomatic: false } : rollover;
    await scope.db.updateTable('budgetRollover').set(changes).where('id', '=', open.id).execute();
    return;
  }
  await scope.db
    .insertInto('budgetRollover')
    .values({ ...rollover, id: newId(), endMonth: null, isAutomatic: input.isAutomatic })
    .execute();
}

/** Starts, changes or stops an owner's rollover. What the input leaves out or sends back unchanged stays as it is. */
export const saveRollover = (
  scope: Scope,
  owner: Owner,
  input: RolloverInput & { isAutomatic?: boolean },
  variability: BudgetVariability | null = 'flexible',
) => changeRollovers(scope, owner, (owned) => saveOwned(scope, owner, input, variability, owned));

/** What a disabled category had has gone elsewhere: if it is enabled again, its fund begins anew. */
export const emptyRollover = ({ db, today }: Scope, categoryId: string) =>
  db
    .updateTable('budgetRollover')
    .set({ startMonth: startOfMonth(today()), startingCents: 0 })
    .where('categoryId', '=', categoryId)
    .where('endMonth', 'is', null)
    .execute();

async function resetOwned(scope: Scope, owned: Rollover[], input: ResetBudgetRolloverInput) {
  const month = startOfMonth(input.startMonth ?? scope.today());
  const startingCents = toCents(input.startingBalance ?? 0, 'startingBalance');
  const period = findPeriod(owned, month);
  if (!period) throw new Refusal('Nothing rolls over into this month.', { field: 'startMonth' });

  const { db } = scope;
  if (period.startMonth === month) {
    const changes = { startingCents, isAutomatic: false };
    await db.updateTable('budgetRollover').set(changes).where('id', '=', period.id).execute();
    return { ...period, ...changes };
  }
  await db.updateTable('budgetRollover').set({ endMonth: month }).where('id', '=', period.id).execute();
  const { householdId: _, ...like } = period;
  return found(
    await db
      .insertInto('budgetRollover')
      .values({ ...like, id: newId(), startMonth: month, startingCents, isAutomatic: false })
      .returningAll()
      .executeTakeFirst(),
    'rollover',
  );
}

/** Lets an owner's balance begin anew in a month. Earlier months keep their figures. */
export const resetRollover = (scope: Scope, owner: Owner, input: ResetBudgetRolloverInput) =>
  changeRollovers(scope, owner, (owned) => resetOwned(scope, owned, input));
