import { partition } from 'es-toolkit';
import { sql } from 'kysely';
import { MAX_GOAL_NAME_LENGTH } from '../../common/rules/limits.ts';
import type { Context, Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { changedText, optionalText, requiredText } from '../frame/input.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { toCents } from '../frame/money.ts';
import { moveReferences } from '../frame/references.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type { CreateGoalInput, UpdateGoalInput, UpdateGoalPriorityInput } from '../generated/resolvers.ts';
import { toStoredPicture } from '../pictures/pictures.ts';
import { GOAL_OPTIONS } from './goalOptions.ts';
import { setPlan } from './plans.ts';

export type EarlierGoal = Row<'earlierGoal'>;

const MAX_ADDRESS_LENGTH = 2000;
const MAX_GOALS = 100;

export const listEarlierGoals = ({ db }: Scope) =>
  db.selectFrom('earlierGoal').selectAll().orderBy('priority').orderBy('id').execute();

export const loadEarlierGoal = defineRowLoader(({ db }, ids) =>
  db.selectFrom('earlierGoal').selectAll().where('id', 'in', ids).execute(),
);

export const requireGoal = async (scope: Scope, id: string | null | undefined) =>
  found(await loadEarlierGoal(scope, id), 'goal');

export const optionOf = ({ objective }: Pick<EarlierGoal, 'objective'>) =>
  GOAL_OPTIONS.find((option) => option.objective === objective);

export const isPayingDown = (goal: Pick<EarlierGoal, 'objective'>) => optionOf(goal)?.type === 'debt';

type Amounts = Pick<UpdateGoalInput, 'targetAmount' | 'startingAmount' | 'plannedMonthlyPretaxContribution'>;

function positiveCents(amount: number | null | undefined, field: string) {
  if (amount && amount < 0) throw new Refusal("This amount can't be negative.", { field });
  return typeof amount === 'number' ? toCents(amount, field) : amount;
}

function toAmounts({ targetAmount, startingAmount, plannedMonthlyPretaxContribution }: Amounts) {
  if (startingAmount && startingAmount > 0) {
    throw new Refusal('What is owed has to be below zero.', { field: 'startingAmount' });
  }
  return {
    targetCents: positiveCents(targetAmount, 'targetAmount'),
    startingCents: typeof startingAmount === 'number' ? toCents(startingAmount, 'startingAmount') : startingAmount,
    plannedPretaxCents: positiveCents(plannedMonthlyPretaxContribution, 'plannedMonthlyPretaxContribution'),
  };
}

const toPicture = (
  context: Context,
  input: Pick<UpdateGoalInput, 'imageStorageProvider' | 'imageStorageProviderId'>,
) => ({
  imageStorageProvider: optionalText(input.imageStorageProvider, 'imageStorageProvider'),
  imageStorageProviderId: toStoredPicture(
    context,
    optionalText(input.imageStorageProviderId, 'imageStorageProviderId', MAX_ADDRESS_LENGTH),
  ),
});

export async function createGoals(context: Context, inputs: readonly CreateGoalInput[]) {
  const known = await listEarlierGoals(context);
  if (known.length + inputs.length > MAX_GOALS) throw new Refusal(`You can have at most ${MAX_GOALS} goals.`);
  const lastPriority = Math.max(0, ...known.map(({ priority }) => priority));
  const rows = inputs.map((input, index) => {
    const option = optionOf({ objective: input.objective ?? '' });
    if (!option) throw new Refusal('Please choose one of the kinds of goals.', { field: 'objective' });
    const { targetCents = null, startingCents = null, plannedPretaxCents = null } = toAmounts(input);
    const { imageStorageProvider, imageStorageProviderId } = toPicture(context, input);
    return {
      id: newId(),
      name: requiredText(input.name, 'name', MAX_GOAL_NAME_LENGTH),
      objective: option.objective,
      priority: lastPriority + index + 1,
      targetCents,
      startingCents,
      plannedPretaxCents,
      imageStorageProvider: imageStorageProvider ?? option.defaultImageStorageProvider,
      imageStorageProviderId: imageStorageProviderId ?? option.defaultImageStorageProviderId,
      createdAt: context.now().toISOString(),
    };
  });
  await insertMany(context.db, 'earlierGoal', rows);
  await closeRanks(context);
  const month = context.today();
  for (const [index, { plannedMonthlyContribution: amount }] of inputs.entries()) {
    if (amount) await setPlan(context, rows[index]?.id ?? '', { month, amount, toFuture: true });
  }
  return Promise.all(rows.map(({ id }) => requireGoal(context, id)));
}

async function announceEnd(scope: Scope, id: string) {
  const goal = await requireGoal(scope, id);
  for (const feature of scope.features) await feature.beforeEarlierGoalEnds?.(scope, goal);
}

/** Writes columns of one goal, and gives it as it is now. */
export async function changeGoal(scope: Scope, id: string, changes: Partial<Omit<EarlierGoal, 'id' | 'householdId'>>) {
  if (changes.archivedAt || changes.completedAt) await announceEnd(scope, id);
  // There is always a column, so that an update without changes has something to set.
  const change = scope.db
    .updateTable('earlierGoal')
    .set({ id, ...changes })
    .where('id', '=', id)
    .returningAll();
  const changed = found(await change.executeTakeFirst(), 'goal');
  if (changes.archivedAt === undefined) return changed;
  await closeRanks(scope);
  return requireGoal(scope, id);
}

export async function updateGoal(context: Context, input: UpdateGoalInput) {
  const { id } = await requireGoal(context, input.id);
  const { plannedMonthlyContribution: amount } = input;
  if (amount !== undefined) await setPlan(context, id, { month: context.today(), amount, toFuture: true });
  return changeGoal(context, id, {
    name: changedText(input.name, 'name', MAX_GOAL_NAME_LENGTH),
    ...toAmounts(input),
    ...toPicture(context, input),
  });
}

export async function setPriorities({ db }: Scope, goals: readonly UpdateGoalPriorityInput[]) {
  const wanted = sql<{ id: string; priority: number }>`(
    select value ->> 'id' as id, value ->> 'priority' as priority from json_each(${JSON.stringify(goals)})
  )`.as<'wanted'>('wanted');
  const changed = await db
    .updateTable('earlierGoal')
    .from(wanted)
    .set((eb) => ({ priority: eb.ref('wanted.priority') }))
    .whereRef('wanted.id', '=', 'earlierGoal.id')
    // SQLite knows no "table.*" here, and a plain * stands for the changed table.
    .returningAll()
    .execute();
  if (changed.length !== goals.length) throw new Refusal('These goals have changed in the meantime.');
  return changed;
}

export async function deleteGoal(scope: Scope, id: string) {
  await announceEnd(scope, id);
  await moveReferences(scope, 'earlierGoal', id);
  await scope.db.deleteFrom('earlierGoal').where('id', '=', id).execute();
  await closeRanks(scope);
}

/** Numbers the active goals from 1 on, as the app shows them, and the archived ones after them. */
async function closeRanks(scope: Scope) {
  const [archived, active] = partition(await listEarlierGoals(scope), ({ archivedAt }) => !!archivedAt);
  await setPriorities(
    scope,
    [...active, ...archived].map(({ id }, index) => ({ id, priority: index + 1 })),
  );
}
