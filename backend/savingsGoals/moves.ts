/*
 * Writes and changes the events that move money between an account and a savings goal.
 * Contributing and withdrawing share one path, addMove, and differ in the limit they hand to it
 * and in the sign of the stored cents. Deleting and updating start from an existing event, and
 * canDelete holds the rules for which events may go. Each of these paths calls settle after its
 * own write, and where an event is returned, it is read again after that, so the answer shows the
 * settled state.
 */
import { isAdjustmentEventType } from '../../common/rules/savingsGoals.ts';
import { loadAccount, requireAccount, type Account } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { getLatestToday } from '../frame/dates.ts';
import { optionalText } from '../frame/input.ts';
import { mergeNotes } from '../frame/merging.ts';
import { toCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import type {
  CreateSavingsGoalContributionInput,
  CreateSavingsGoalWithdrawalInput,
  UpdateGoalEventInput,
} from '../generated/resolvers.ts';
import { loadLink, settle } from './accountLinks.ts';
import { loadTransaction } from '../transactions/transactions.ts';
import { checkCanHold, includeAccounts, loadHeld, loadWaiting, readMoney } from './accountMoney.ts';
import { dropUnusedCovers } from './covers.ts';
import { addEvents, requireEvent, type GoalEvent } from './events.ts';
import { loadGoal, requireActiveGoal } from './goals.ts';

const MAX_NOTES_LENGTH = 5000;
const EARLIEST_DAY = '1970-01-01';

type Move = CreateSavingsGoalContributionInput & CreateSavingsGoalWithdrawalInput;

/**
 * Days are compared as text, which follows the calendar as long as they are written year first,
 * like 1970-01-01. Both limits are themselves allowed.
 */
function checkDay(scope: Scope, day: string) {
  if (day > getLatestToday(scope)) throw new Refusal("Money can't be moved on a day in the future.", { field: 'date' });
  if (day < EARLIEST_DAY) throw new Refusal('Please check the year of this date.', { field: 'date' });
  return day;
}

async function addMove(scope: Scope, type: 'contribution' | 'withdrawal', input: Move, limitOf: LimitOf) {
  const goal = await requireActiveGoal(scope, input.id);
  const account = await requireAccount(scope, input.accountId);
  const cents = toCents(input.amount, 'amount');
  if (cents <= 0) throw new Refusal('Please enter an amount above zero.', { field: 'amount' });
  checkDay(scope, input.date);
  checkCanHold(account);
  // The limit depends on what the account holds now, so it is worked out from a fresh reading. An
  // amount equal to it passes: with a limit of 5000 cents, 5000 goes through and 5001 is refused.
  const { limitCents, refusal } = limitOf(await readMoney(scope, account), goal.id);
  if (cents > limitCents) throw new Refusal(refusal, { field: 'amount' });

  await includeAccounts(scope, [account.id]);
  // The sign carries the direction, so a withdrawal of 2000 cents is stored as -2000. deleteMove
  // reads the sign to tell whether undoing the event takes money from the goal or gives it back.
  const [id = ''] = await addEvents(scope, [
    {
      goalId: goal.id,
      accountId: account.id,
      type,
      cents: type === 'contribution' ? cents : -cents,
      date: input.date,
      includeInBudget: input.includeInBudget ?? true,
      notes: optionalText(input.notes, 'notes', MAX_NOTES_LENGTH),
    },
  ]);
  await settle(scope);
  // The account was loaded before includeAccounts ran, so a flag that is off here means that this
  // move has switched it on, and the user is told.
  return {
    goalEvent: await requireEvent(scope, id),
    userNotice: account.includeInGoalContributions ? null : `${account.name} now counts as one of your goal accounts.`,
  };
}

type LimitOf = (
  money: Awaited<ReturnType<typeof readMoney>>,
  goalId: string,
) => { limitCents: number; refusal: string };

export const contribute = (scope: Scope, input: CreateSavingsGoalContributionInput) =>
  addMove(scope, 'contribution', input, ({ availableCents }) => ({
    limitCents: availableCents,
    refusal: 'This is more than the account has available for goals.',
  }));

export async function withdraw(scope: Scope, input: CreateSavingsGoalWithdrawalInput) {
  if (await loadLink(scope, input.accountId)) {
    throw new Refusal("This account's whole balance belongs to the goal. Unlink it to take money out.");
  }
  // A goal with nothing in this account may have no entry in held. Its limit is then 0, which
  // refuses every amount, since addMove lets through none below one cent.
  return addMove(scope, 'withdrawal', input, ({ held }, goalId) => ({
    limitCents: held.find((goal) => goal.goalId === goalId)?.cents ?? 0,
    refusal: 'This is more than the goal has in this account.',
  }));
}

const DELETABLE: readonly string[] = ['contribution', 'withdrawal', 'spending'];

const isGone = (account: Account | null) => !account || account.deletedAt !== null || account.closedOn !== null;

/**
 * A transaction's event is deleted by taking the transaction's goal away, unless that is gone, as with its account. A
 * linked account's wouldn't stay so, and in one that is gone nothing can be moved any more.
 */
export const canDelete = async (scope: Scope, { type, transactionId, accountId, goalId }: GoalEvent) =>
  DELETABLE.includes(type) &&
  !(await loadTransaction(scope, transactionId)) &&
  !(await loadGoal(scope, goalId))?.archivedAt &&
  (await loadLink(scope, accountId))?.goalId !== goalId &&
  (type === 'spending' || !isGone(await loadAccount(scope, accountId)));

/** The goal gets back what it spent. Where that was never paid by this account, nothing has to be there for it. */
async function checkCanReturn(scope: Scope, { id, cents }: GoalEvent, account: Account) {
  // For spending of 5000 cents with 2000 still open, cents is -5000 and owed is 2000, so the
  // account must have 3000 available. An event that isn't waiting owes 0, and its full amount has
  // to be there.
  const owed = (await loadWaiting(scope, account.id)).find((event) => event.id === id)?.openCents ?? 0;
  const missingCents = -cents - owed;
  if (missingCents > 0 && missingCents > (await readMoney(scope, account)).availableCents) {
    throw new Refusal('The account has less than this left, so it has to stay.');
  }
}

export async function deleteMove(scope: Scope, id: string) {
  const event = await requireEvent(scope, id);
  const { accountId, goalId, cents, type } = event;
  await requireActiveGoal(scope, goalId);
  if (!(await canDelete(scope, event))) throw new Refusal("This can't be deleted.");
  const account = await loadAccount(scope, accountId);
  // Undoing a contribution takes its cents from the goal, so the goal must still hold that many in
  // this account. Without an account the list is empty and counts as 0.
  const held = account ? await loadHeld(scope, account.id) : [];
  if (cents > 0 && cents > (held.find((goal) => goal.goalId === goalId)?.cents ?? 0)) {
    throw new Refusal('The goal has less than this left in the account, so it has to stay.');
  }
  // What comes back to an account that is gone is written off at once.
  if (cents < 0 && account && !(type === 'spending' && isGone(account))) {
    checkCanHold(account);
    await checkCanReturn(scope, event, account);
    await includeAccounts(scope, [account.id]);
  }
  await scope.db.deleteFrom('savingsGoalEvent').where('id', '=', id).execute();
  // This follows the delete, so that covers and balances are worked out from the events that
  // remain.
  await dropUnusedCovers(scope);
  await settle(scope);
}

export async function updateMove(scope: Scope, input: UpdateGoalEventInput) {
  const event = await requireEvent(scope, input.eventId);
  if (isAdjustmentEventType(event.type)) throw new Refusal("An adjustment can't be changed.");
  // A date that is sent back unchanged is no move, so the notes of an event with a transaction can
  // be edited along with its old date.
  const isMoved = input.date && input.date !== event.date;
  if (isMoved && event.transactionId) {
    throw new Refusal("This has its transaction's date. Change it there.", { field: 'date' });
  }
  // Kysely leaves out columns that are undefined, so what wasn't sent stays as it is. Setting the
  // id to itself keeps the update valid when nothing else is left to set.
  await scope.db
    .updateTable('savingsGoalEvent')
    .set({
      id: event.id,
      date: isMoved ? checkDay(scope, input.date ?? '') : undefined,
      notes: optionalText(mergeNotes(event.notes, input.previousNotes, input.notes), 'notes', MAX_NOTES_LENGTH),
      includeInBudget: input.includeInBudget ?? undefined,
    })
    .where('id', '=', event.id)
    .execute();
  await settle(scope);
  return requireEvent(scope, event.id);
}
