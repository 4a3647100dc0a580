import { isEqual } from 'es-toolkit';
import { getDefaultRolloverFrequency, isWithinRollover } from '../../common/rules/rollovers.ts';
import type { Scope } from '../frame/context.ts';
import { inBatches } from '../frame/batches.ts';
import { shiftDay } from '../frame/dates.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineLoader } from '../frame/loaders.ts';
import { fromCents, toCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import type {
  BudgetRolloverFrequency,
  BudgetVariability,
  ResetBudgetRolloverInput,
  UpdateCategoryInput,
} from '../generated/resolvers.ts';
import { keyOf } from './plans.ts';
import type { Owner } from './tables.ts';

export type Rollover = Row<'budgetRollover'>;

/** How often an expense can fall due, in the order offered. */
export const FREQUENCIES: Record<BudgetRolloverFrequency, string> = {
  monthly: 'Monthly',
  variable: 'Variable',
  every_2_months: 'Every 2 months',
  every_3_months: 'Every 3 months',
  every_6_months: 'Every 6 months',
  every_12_months: 'Every 12 months',
};

/** Every month since a period's start is worked out whenever the budget is shown. */
const MAX_YEARS = 20;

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

/** Every rollover period, by its owner and in the order of time. */
export const readRollovers = async ({ db }: Scope) =>
  Map.groupBy(await db.selectFrom('budgetRollover').selectAll().orderBy('startMonth').execute(), keyOf);

/** The period that an owner's money rolls over in now, by the owner's key. */
export const loadOpenRollover = defineLoader(async ({ db }) => {
  const open = await db.selectFrom('budgetRollover').selectAll().where('endMonth', 'is', null).execute();
  return new Map(open.map((rollover) => [keyOf(rollover), rollover]));
});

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

/**
 * A form sends a start and a balance back as it found them. The rest of its save may close the books, which these must not
 * open again.
 */
export async function readChangesOfRollover(scope: Scope, owner: Owner, input: RolloverInput): Promise<RolloverInput> {
  const open = await loadOpenRollover(scope, keyOf(owner));
  const { rolloverStartMonth: month, rolloverStartingBalance: balance } = input;
  const isSame = open && month === open.startMonth && balance === fromCents(open.startingCents);
  return isSame ? { rolloverStartMonth: undefined, rolloverStartingBalance: undefined } : {};
}

/** Starts, changes or stops an owner's rollover. What the input leaves out or sends back unchanged stays as it is. */
export async function saveRollover(
  scope: Scope,
  owner: Owner,
  input: RolloverInput & { isAutomatic?: boolean },
  variability: BudgetVariability | null = 'flexible',
) {
  const owned = (await readRollovers(scope)).get(keyOf(owner)) ?? [];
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
  // A month may have money from earlier ones though nothing has rolled over so far. A form that doesn't know of it sends 0.
  const held = open ? undefined : owned.find((period) => period.startMonth === startMonth)?.startingCents;
  const entered = typeof balance === 'number' ? toCents(balance, 'rolloverStartingBalance') : undefined;
  const rollover = {
    ...owner,
    startMonth: isSameStart ? open.startMonth : startMonth,
    startingCents: (held ? entered || held : entered) ?? open?.startingCents ?? 0,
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

/** Replaces the periods of some owners. */
export async function saveRollovers({ db }: Scope, changes: { before: Rollover[]; after: Rollover[] }[]) {
  const ids = changes.flatMap(({ before }) => before.map(({ id }) => id));
  await inBatches(ids, (batch) => db.deleteFrom('budgetRollover').where(isAmong('id', batch)).execute());
  const rows = changes.flatMap(({ after }) => after.map(({ householdId: _, ...period }) => period));
  await insertMany(db, 'budgetRollover', rows);
}

/** What an enabled category had before it was disabled has gone elsewhere: its fund is empty. */
export async function emptyRollover(scope: Scope, owner: Owner) {
  const before = (await readRollovers(scope)).get(keyOf(owner)) ?? [];
  const open = before.find(({ endMonth }) => !endMonth);
  const after = open ? [{ ...open, startMonth: startOfMonth(scope.today()), startingCents: 0 }] : [];
  await saveRollovers(scope, [{ before, after }]);
}

/** Lets an owner's balance begin anew in a month. Earlier months keep their figures. */
export async function resetRollover(scope: Scope, owner: Owner, input: ResetBudgetRolloverInput) {
  const month = startOfMonth(input.startMonth ?? scope.today());
  const startingCents = toCents(input.startingBalance ?? 0, 'startingBalance');
  const owned = (await readRollovers(scope)).get(keyOf(owner)) ?? [];
  const period = owned.find((each) => isWithinRollover(each, month));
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
