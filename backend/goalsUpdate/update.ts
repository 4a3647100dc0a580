import { setTimeout as wait } from 'node:timers/promises';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { insertMany } from '../frame/insertMany.ts';
import { defineJob } from '../frame/jobs.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import { loadAllocationsOfGoal, readCents } from '../earlierGoals/allocations.ts';
import { changeGoal, isPayingDown, listEarlierGoals, type EarlierGoal } from '../earlierGoals/earlierGoals.ts';
import { loadPlans } from '../earlierGoals/plans.ts';
import { readUpdate } from '../earlierGoals/updateState.ts';
import { settle } from '../savingsGoals/accountLinks.ts';
import { includeAccounts } from '../savingsGoals/accountMoney.ts';
import { deleteGoal } from '../savingsGoals/editing.ts';
import { addEvents } from '../savingsGoals/events.ts';
import { adoptTransactions } from '../savingsGoals/transactionLinks.ts';

/** So that whoever waits sees that something happens. */
const SHORTEST_MS = 2000;

const setUpdate = ({ db }: Scope, changes: Partial<Omit<Row<'goalsUpdate'>, 'householdId'>>) =>
  db.updateTable('goalsUpdate').set(changes).execute();

/** A goal that still saves up for something. Debts are paid down in a plan of their own from now on. */
const isToCarryOver = (goal: EarlierGoal) =>
  !isPayingDown(goal) && !goal.newGoalId && !goal.archivedAt && !goal.completedAt;

/** Links to the new goal what is linked to the earlier one, whose money has come along already. */
async function carryLinks(scope: Scope, id: string, newGoalId: string) {
  const { db } = scope;
  const linked = await db.selectFrom('transaction').select('id').where('earlierGoalId', '=', id).execute();
  const events = await adoptTransactions(
    scope,
    linked.map((transaction) => transaction.id),
    newGoalId,
  );
  // An earlier goal's progress is what it has left, and only a sinking fund counts like that.
  if (events.some(({ type, isSplit }) => type === 'spending' && !isSplit)) {
    await db.updateTable('savingsGoal').set({ isSinkingFund: true }).where('id', '=', newGoalId).execute();
  }
}

/** Makes a savings goal that has the same money in the same accounts. */
async function carryOver(scope: Scope, goal: EarlierGoal) {
  const { db } = scope;
  const { id, name, priority, targetCents, imageStorageProvider, imageStorageProviderId } = goal;
  const newGoalId = newId();
  await db
    .insertInto('savingsGoal')
    .values({
      ...{ id: newGoalId, name, priority, targetCents, imageStorageProvider, imageStorageProviderId },
      type: goal.objective,
      createdAt: scope.now().toISOString(),
    })
    .execute();
  await changeGoal(scope, id, { newGoalId });

  const plans = await loadPlans(scope, id);
  await insertMany(
    db,
    'savingsGoalPlan',
    plans.map(({ month, isOnwards, cents }) => ({ goalId: newGoalId, accountId: null, month, isOnwards, cents })),
  );

  await carryMoney(scope, id, newGoalId);
}

/** Gives the new goal what the earlier one has now, in the same accounts and by the same transactions. */
async function carryMoney(scope: Scope, id: string, newGoalId: string) {
  const allocations = await loadAllocationsOfGoal(scope, id);
  const shares = await Promise.all(
    allocations.map(async (allocation) => ({
      accountId: allocation.accountId,
      cents: await readCents(scope, allocation),
      isWhole: allocation.cents === null,
    })),
  );
  await addEvents(
    scope,
    shares
      .filter(({ cents }) => cents !== 0)
      .map(({ accountId, cents }) => ({
        goalId: newGoalId,
        accountId,
        cents,
        type: 'migration',
        isInitial: true,
      })),
  );
  await includeAccounts(
    scope,
    shares.map(({ accountId }) => accountId),
  );
  await insertMany(
    scope.db,
    'savingsGoalLink',
    shares
      .filter(({ isWhole }) => isWhole)
      .map(({ accountId }) => ({
        accountId,
        goalId: newGoalId,
        startDay: scope.today(),
        includeRebalancesInBudget: false,
      })),
  );
  await carryLinks(scope, id, newGoalId);
}

export const carryGoalsOver = defineJob({
  name: 'goalsUpdate.carryGoalsOver',
  async run({ transact, signal }) {
    await transact((scope) => setUpdate(scope, { status: 'in_progress' }));
    await wait(SHORTEST_MS, undefined, { signal });
    await transact(async (scope) => {
      // A household that went on meanwhile, or a second run after a restart, finds nothing left to do.
      for (const goal of (await listEarlierGoals(scope)).filter(isToCarryOver)) await carryOver(scope, goal);
      await settle(scope);
      await setUpdate(scope, { status: 'completed', errorMessage: null });
    });
  },
  async giveUp(scope) {
    await setUpdate(scope, { status: 'failed', errorMessage: 'Your goals could not be updated. Please try again.' });
  },
});

async function requireOpenUpdate(scope: Scope) {
  const update = await readUpdate(scope);
  if (!update || update.completedAt) throw new Refusal('Your household has savings goals already.');
  return update;
}

export async function startUpdate(scope: Scope) {
  const { status } = await requireOpenUpdate(scope);
  if (status === 'pending' || status === 'in_progress') return;
  await setUpdate(scope, { status: 'pending', errorMessage: null });
  await scope.schedule(carryGoalsOver, null, { key: 'update' });
}

/** From now on the household sees savings goals, and its earlier ones are only kept. */
export async function completeUpdate(scope: Scope) {
  // A partner was faster.
  if ((await readUpdate(scope))?.completedAt) return;
  const { status } = await requireOpenUpdate(scope);
  const goals = await listEarlierGoals(scope);
  if (status !== 'completed' || goals.some(isToCarryOver)) {
    throw new Refusal('Your goals haven’t been carried over yet. Please start the update again.');
  }
  // The household may have lived on with its earlier goals since the new ones were made: their money comes afresh.
  const newGoalIds = goals.flatMap(({ newGoalId }) => newGoalId ?? []);
  for (const table of ['savingsGoalEvent', 'savingsGoalLink'] as const) {
    await scope.db.deleteFrom(table).where('goalId', 'in', newGoalIds).execute();
  }
  for (const { id, newGoalId, priority } of goals) {
    if (newGoalId) {
      await scope.db.updateTable('savingsGoal').set({ priority }).where('id', '=', newGoalId).execute();
      await carryMoney(scope, id, newGoalId);
    }
    const accountIds = (await loadAllocationsOfGoal(scope, id)).map(({ accountId }) => accountId);
    for (const feature of scope.features) await feature.onGoalUpdated?.(scope, { id, newGoalId, accountIds });
  }
  await settle(scope);
  await setUpdate(scope, { completedAt: scope.now().toISOString() });
}

/** An earlier goal that ends before the update does, perhaps by a partner's hand, takes its new one with it. */
export async function dropNewGoal(scope: Scope, { newGoalId }: EarlierGoal) {
  if (newGoalId && !(await readUpdate(scope))?.completedAt) await deleteGoal(scope, newGoalId);
}

/** A new goal that is deleted before the end gives its accounts back to the earlier one. */
export async function takeBack(scope: Scope, newGoalId: string) {
  const { db } = scope;
  const update = await readUpdate(scope);
  if (!update || update.completedAt) return;
  // Once the last one goes, there is no update to go on with.
  const others = db.selectFrom('earlierGoal').select('id').where('newGoalId', 'is not', null);
  if (!(await others.where('newGoalId', '!=', newGoalId).executeTakeFirst())) await setUpdate(scope, { status: null });
  const accounts = db
    .selectFrom('earlierGoalAllocation')
    .innerJoin('earlierGoal', 'earlierGoal.id', 'goalId')
    .select('accountId')
    .where('newGoalId', '=', newGoalId);
  const stillUsed = db
    .selectFrom('savingsGoalEvent')
    .select('accountId')
    .where('goalId', '!=', newGoalId)
    .where('accountId', 'is not', null);
  await db
    .updateTable('account')
    .set({ includeInGoalContributions: false })
    .where('id', 'in', accounts)
    .where('id', 'not in', stillUsed)
    .execute();
}
