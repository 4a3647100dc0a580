/*
 * Manages which accounts give money to which earlier goals, and how much. A share is either a
 * fixed number of cents or null for the account's whole balance, and the latter excludes shares of
 * other goals. Creating and updating both pass through the same check of that rule, while the
 * reading functions turn shares into current amounts and into what is left of a balance. Goals
 * that pay down a debt take debt accounts, the others take accounts that can hold savings.
 */
import { DEBT_TYPES } from '../../common/rules/accountTypes.ts';
import { listAccounts, loadAccount, requireAccount, type Account } from '../accounts/accounts.ts';
import { readBalanceCents } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { defineListLoader } from '../frame/loaders.ts';
import { toCents } from '../frame/money.ts';
import { startOfMonth } from '../frame/months.ts';
import { found, Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type {
  CreateGoalAccountAllocationInput,
  DeleteGoalAccountAllocationInput,
  UpdateGoalAccountAllocationInput,
} from '../generated/resolvers.ts';
import { isPayingDown, requireGoal, type EarlierGoal } from './earlierGoals.ts';

export type Allocation = Row<'earlierGoalAllocation'>;

/** A deleted account's wait, out of sight, for it to be restored. */
const selectAllocations = ({ db }: Scope) =>
  db
    .selectFrom('earlierGoalAllocation as allocation')
    .innerJoin('account', 'account.id', 'allocation.accountId')
    .selectAll('allocation')
    .where('account.deletedAt', 'is', null)
    .orderBy('allocation.id');

/**
 * Both loaders build on the same selection, so shares of deleted accounts are missing from sums,
 * checks and lookups alike.
 */
export const loadAllocationsOfGoal = defineListLoader(
  (scope, goalIds) => selectAllocations(scope).where('allocation.goalId', 'in', goalIds).execute(),
  ({ goalId }) => goalId,
);

export const loadAllocationsOfAccount = defineListLoader(
  (scope, accountIds) => selectAllocations(scope).where('allocation.accountId', 'in', accountIds).execute(),
  ({ accountId }) => accountId,
);

/** What the account gives the goal now. It is negative where the goal is to pay that off. */
export async function readCents(scope: Scope, { accountId, cents }: Allocation) {
  // A fixed share is given as stored, even if the account holds less. Null follows the balance,
  // and counts as 0 if the account can't be loaded.
  if (cents !== null) return cents;
  const account = await loadAccount(scope, accountId);
  return account ? readBalanceCents(scope, account) : 0;
}

/** The part of a balance that no earlier goal has. */
export async function readAvailableCents(scope: Scope, account: Account) {
  const allocations = await loadAllocationsOfAccount(scope, account.id);
  const taken = await Promise.all(allocations.map((allocation) => readCents(scope, allocation)));
  // A balance of 100000 with shares of 30000 and 50000 leaves 20000. A share of the whole balance
  // leaves 0, and fixed shares that exceed the balance make the result negative.
  return taken.reduce((left, cents) => left - cents, await readBalanceCents(scope, account));
}

/** Accounts that save for a goal and have money left over, or too little. */
export async function listUnallocated(scope: Scope) {
  const accounts = (await listAccounts(scope)).filter(({ isAsset, closedOn }) => isAsset && closedOn === null);
  const open = await Promise.all(
    accounts.map(async (account) => {
      // An account that serves no goal stays out, however much it holds.
      const serves = (await loadAllocationsOfAccount(scope, account.id)).length > 0;
      return serves && (await readAvailableCents(scope, account)) !== 0;
    }),
  );
  // The answers are awaited first because filter can't wait for a promise. They are in the order
  // of the accounts, so the index matches them up.
  return accounts.filter((_, index) => open[index]);
}

const SAVING_TYPES = ['depository', 'brokerage', 'other_asset'];

/** By the goal's objective: what its first accounts are likely to be. */
const SUGGESTED: Record<string, (account: Account) => boolean> = {
  // The keys are objectives of goals. One that isn't listed falls back to isSavingsAccount, and
  // the suggestions are picked from eligible accounts only, so a closed account is never among
  // them.
  retirement: ({ subtype }) => ['st_401k', 'st_403b', 'ira', 'roth', 'pension'].includes(subtype),
  education: ({ subtype }) => subtype === 'st_529' || subtype === 'savings',
  pay_off_credit_card_debt: ({ type }) => type === 'credit',
  pay_off_student_loans: ({ subtype }) => subtype === 'student',
  pay_off_car_loan: ({ subtype }) => subtype === 'auto',
  pay_off_mortgage: ({ subtype }) => subtype === 'mortgage',
  other_debt: ({ type }) => type === 'loan',
};
const isSavingsAccount = ({ subtype }: Account) => ['savings', 'money_market', 'cd'].includes(subtype);

/**
 * The goal's direction chooses the list of types, so an account can't serve both a goal that pays
 * down debt and one that saves unless its type is in both lists.
 */
const canServe = (goal: EarlierGoal, { type, closedOn }: Account) =>
  closedOn === null && (isPayingDown(goal) ? DEBT_TYPES : SAVING_TYPES).includes(type);

export const listEligibleAccounts = async (scope: Scope, goal: EarlierGoal) =>
  (await listAccounts(scope)).filter((account) => canServe(goal, account));

export const listSuggestedAccounts = async (scope: Scope, goal: EarlierGoal) =>
  (await listEligibleAccounts(scope, goal)).filter(SUGGESTED[goal.objective] ?? isSavingsAccount);

const findAllocation = async (scope: Scope, goalId: string, accountId: string) =>
  (await loadAllocationsOfGoal(scope, goalId)).find((allocation) => allocation.accountId === accountId);

type Wish = Pick<CreateGoalAccountAllocationInput, 'amount' | 'useEntireAccountBalance'>;

/** Null for the whole balance, which only one goal can have. */
async function toShare(scope: Scope, goal: EarlierGoal, account: Account, { amount, useEntireAccountBalance }: Wish) {
  // The goal's own share is left aside, so that changing it doesn't collide with itself.
  const others = (await loadAllocationsOfAccount(scope, account.id)).filter(({ goalId }) => goalId !== goal.id);
  if (others.some(({ cents }) => cents === null)) {
    throw new Refusal('Another goal uses the whole balance of this account.', { field: 'accountId' });
  }
  if (useEntireAccountBalance) {
    // Even a share of 0 cents counts as use by another goal here.
    if (others.length > 0) {
      throw new Refusal('Other goals use this account too, so none can have its whole balance.', {
        field: 'useEntireAccountBalance',
      });
    }
    return null;
  }
  // A missing amount becomes 0. The amount isn't compared with what is left of the balance: shares
  // may exceed it, and listUnallocated then shows the account as having too little.
  const cents = toCents(amount ?? 0, 'amount');
  // Only assets are held to this, since the amounts of debts can be negative.
  if (account.isAsset && cents < 0) throw new Refusal("This amount can't be negative.", { field: 'amount' });
  return cents;
}

export async function createAllocation(scope: Scope, input: CreateGoalAccountAllocationInput) {
  const goal = await requireGoal(scope, input.goalId);
  const account = await requireAccount(scope, input.accountId);
  if (goal.archivedAt) throw new Refusal('This goal is archived. Unarchive it to assign accounts.');
  if (!canServe(goal, account)) throw new Refusal("This account can't be used for this goal.", { field: 'accountId' });
  const known = await findAllocation(scope, goal.id, account.id);
  // Assigning an account a second time changes the existing share, so a goal doesn't get two
  // shares of one account.
  if (known) return updateAllocation(scope, input);
  return scope.db
    .insertInto('earlierGoalAllocation')
    .values({
      id: newId(),
      goalId: goal.id,
      accountId: account.id,
      cents: await toShare(scope, goal, account, input),
      monthStartCents: 0,
      changedMonth: startOfMonth(scope.today()),
    })
    .returningAll()
    .executeTakeFirstOrThrow();
}

/**
 * Changes a share and keeps what it was before the month's first change. If it goes from 10000 to
 * 15000 and then to 20000 within May, monthStartCents is 10000 after both changes.
 */
export async function updateAllocation(scope: Scope, input: UpdateGoalAccountAllocationInput) {
  const goal = await requireGoal(scope, input.goalId);
  const account = await requireAccount(scope, input.accountId);
  const before = found(await findAllocation(scope, goal.id, account.id), 'account');
  const changedMonth = startOfMonth(scope.today());
  // The row's month tells whether monthStartCents is already this month's. If not, the share is
  // read from the old row before the update replaces it; for a whole balance, that is the balance
  // at this moment.
  const isFirstOfMonth = before.changedMonth !== changedMonth;
  return scope.db
    .updateTable('earlierGoalAllocation')
    .set({
      cents: await toShare(scope, goal, account, input),
      monthStartCents: isFirstOfMonth ? await readCents(scope, before) : before.monthStartCents,
      changedMonth,
    })
    .where('id', '=', before.id)
    .returningAll()
    .executeTakeFirstOrThrow();
}

export async function deleteAllocation(scope: Scope, { goalId, accountId }: DeleteGoalAccountAllocationInput) {
  // The lookup leaves out deleted accounts, so their shares can't be removed here and are still
  // there when the account is restored.
  const allocation = found(await findAllocation(scope, goalId ?? '', accountId ?? ''), 'account');
  await scope.db.deleteFrom('earlierGoalAllocation').where('id', '=', allocation.id).execute();
}
