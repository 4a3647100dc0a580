import { sql } from 'kysely';
import { MAX_GOAL_NAME_LENGTH } from '../../common/rules/limits.ts';
import type { Context, Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { changedText, optionalText, requiredText } from '../frame/input.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineRowLoader } from '../frame/loaders.ts';
import { toCents } from '../frame/money.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type {
  CreateSavingsGoalInput,
  UpdateSavingsGoalInput,
  UpdateSavingsGoalsPriorityInput,
} from '../generated/resolvers.ts';
import { toStoredPicture } from '../pictures/pictures.ts';
import { SAVING_OBJECTIVES } from '../earlierGoals/goalOptions.ts';
import { endOfMonth } from '../frame/months.ts';

export type Goal = Row<'savingsGoal'>;

const MAX_ADDRESS_LENGTH = 2000;
const MAX_GOALS = 200;

/** Every goal, archived ones too, first priorities first. */
export const listGoals = ({ db }: Scope) =>
  db.selectFrom('savingsGoal').selectAll().orderBy('priority').orderBy('id').execute();

export const loadGoal = defineRowLoader(({ db }, ids) =>
  db.selectFrom('savingsGoal').selectAll().where('id', 'in', ids).execute(),
);

export const requireGoal = async (scope: Scope, id: string | null | undefined) =>
  found(await loadGoal(scope, id), 'goal');

export function checkIsActive({ archivedAt }: Goal) {
  if (archivedAt) throw new Refusal('This goal is archived. Restore it to move its money.');
}

/** A goal that money can go into or out of. */
export async function requireActiveGoal(scope: Scope, id: string | null | undefined) {
  const goal = await requireGoal(scope, id);
  checkIsActive(goal);
  return goal;
}

function toType(type: string | null | undefined) {
  if (type && !SAVING_OBJECTIVES.includes(type)) {
    throw new Refusal('Please choose one of the kinds of goals.', { field: 'type' });
  }
  return type ?? undefined;
}

/** A target of nothing is none. */
function toTargetCents(amount: number | null | undefined) {
  if (amount === undefined) return undefined;
  if (amount && amount < 0) throw new Refusal("This amount can't be negative.", { field: 'targetAmount' });
  return (amount && toCents(amount, 'targetAmount')) || null;
}

const toTarget = ({ targetAmount, targetDate }: Pick<CreateSavingsGoalInput, 'targetAmount' | 'targetDate'>) => ({
  targetCents: toTargetCents(targetAmount),
  targetDate: targetDate && endOfMonth(targetDate),
});

const toPicture = (
  context: Context,
  input: Pick<CreateSavingsGoalInput, 'imageStorageProvider' | 'imageStorageProviderId'>,
) => ({
  imageStorageProvider: optionalText(input.imageStorageProvider, 'imageStorageProvider'),
  imageStorageProviderId: toStoredPicture(
    context,
    optionalText(input.imageStorageProviderId, 'imageStorageProviderId', MAX_ADDRESS_LENGTH),
  ),
});

export async function createGoals(context: Context, inputs: readonly CreateSavingsGoalInput[]) {
  const known = await listGoals(context);
  if (known.length + inputs.length > MAX_GOALS) throw new Refusal(`You can have at most ${MAX_GOALS} goals.`);
  const lastPriority = Math.max(0, ...known.map(({ priority }) => priority));
  const rows = inputs.map((input, index) => ({
    ...toPicture(context, input),
    ...toTarget(input),
    id: newId(),
    name: requiredText(input.name, 'name', MAX_GOAL_NAME_LENGTH),
    type: toType(input.type) ?? 'savings',
    priority: input.priority ?? lastPriority + index + 1,
    isSinkingFund: input.isSinkingFund ?? false,
    createdAt: context.now().toISOString(),
  }));
  // Rows of one statement have the same columns.
  await insertMany(
    context.db,
    'savingsGoal',
    rows.map((row) => ({
      ...row,
      targetCents: row.targetCents ?? null,
      targetDate: row.targetDate ?? null,
      imageStorageProvider: row.imageStorageProvider ?? null,
      imageStorageProviderId: row.imageStorageProviderId ?? null,
    })),
  );
  return rows.map(({ id }) => id);
}

/** Changes what a goal is. Its accounts and its plan are changed elsewhere. */
export async function changeGoal(context: Context, input: UpdateSavingsGoalInput) {
  const goal = await requireGoal(context, input.id);
  await context.db
    .updateTable('savingsGoal')
    .set({
      // There is always one, so that an update which only links an account has something to set.
      id: goal.id,
      name: changedText(input.name, 'name', MAX_GOAL_NAME_LENGTH),
      type: toType(input.type),
      priority: input.priority ?? undefined,
      isSinkingFund: input.isSinkingFund ?? undefined,
      ...toTarget(input),
      ...toPicture(context, input),
    })
    .where('id', '=', goal.id)
    .execute();
}

async function writePriorities({ db }: Scope, goals: readonly UpdateSavingsGoalsPriorityInput[]) {
  const wanted = sql<{ id: string; priority: number }>`(
    select value ->> 'id' as id, value ->> 'priority' as priority from json_each(${JSON.stringify(goals)})
  )`.as<'wanted'>('wanted');
  const changed = await db
    .updateTable('savingsGoal')
    .from(wanted)
    .set((eb) => ({ priority: eb.ref('wanted.priority') }))
    .whereRef('wanted.id', '=', 'savingsGoal.id')
    .returning('savingsGoal.id')
    .execute();
  if (changed.length !== goals.length) throw new Refusal('These goals have changed in the meantime.');
}

/** Puts goals in an order. One that somebody else has added meanwhile comes after them. */
export async function setPriorities(scope: Scope, goals: readonly UpdateSavingsGoalsPriorityInput[]) {
  await writePriorities(scope, goals);
  const taken = new Set(goals.map(({ priority }) => priority));
  const ordered = new Set(goals.map(({ id }) => id));
  const all = await listGoals(scope);
  const last = Math.max(0, ...all.map(({ priority }) => priority));
  const added = all.filter(({ id, priority }) => !ordered.has(id) && taken.has(priority));
  await writePriorities(
    scope,
    added.map(({ id }, index) => ({ id, priority: last + index + 1 })),
  );
}
