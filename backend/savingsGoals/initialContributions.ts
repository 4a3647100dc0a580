/*
 * Gives goals their opening money from one account, either by linking the whole account to a goal
 * or by booking a fixed amount as an initial contribution event. The contributions of a request
 * run one after another, each optionally clearing what the account brought to that goal before.
 * One settling follows them all, and only then is the account read again for the answer.
 */
import { canFundGoals, listAccounts, requireAccount } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { toCents } from '../frame/money.ts';
import { Refusal } from '../frame/refusal.ts';
import type { GoalAccountInitialContributionInput, GoalAndAmountInput } from '../generated/resolvers.ts';
import { linkAccount, loadLink, settle, unlinkAccounts } from './accountLinks.ts';
import { checkCanHold, includeAccounts, loadHeld, readMoney } from './accountMoney.ts';
import { BALANCE_CHANGES } from './balanceChanges.ts';
import { addEvents } from './events.ts';
import { requireActiveGoal } from './goals.ts';

/** The accounts that a new goal can begin with. */
export const listFundingAccounts = async (scope: Scope) => (await listAccounts(scope)).filter(canFundGoals);

/** Takes back what an account brought along before, and what it has gained for the goal since it was linked. */
async function removeInitial(scope: Scope, goalId: string, accountId: string) {
  // The link is read before unlinking because its start day is still needed to choose the events
  // to delete.
  const link = await loadLink(scope, accountId);
  const isLinkedHere = link?.goalId === goalId;
  if (isLinkedHere) await unlinkAccounts(scope, goalId, [accountId]);
  // Initial events go in either case. Balance changes go only if the account was linked to this
  // very goal, and only from the link's first day on, so those dated earlier stay.
  await scope.db
    .deleteFrom('savingsGoalEvent')
    .where('goalId', '=', goalId)
    .where('accountId', '=', accountId)
    .where((eb) =>
      eb.or([
        eb('isInitial', '=', true),
        ...(isLinkedHere ? [eb.and([eb('type', 'in', BALANCE_CHANGES), eb('date', '>=', link.startDay)])] : []),
      ]),
    )
    .execute();
}

async function addInitial(scope: Scope, accountId: string, contribution: GoalAndAmountInput) {
  const goal = await requireActiveGoal(scope, contribution.goalId);
  const account = await requireAccount(scope, accountId);
  checkCanHold(account);
  // This comes before the amount is checked, so the check below sees the account without its old
  // initial money.
  if (contribution.overrideInitialContribution) await removeInitial(scope, goal.id, accountId);
  if (contribution.useEntireBalance) {
    await linkAccount(scope, goal, accountId, contribution.includeRebalancesInBudget ?? false);
    return;
  }
  const cents = toCents(contribution.contributionAmount ?? 0, 'contributionAmount');
  if (cents < 0) throw new Refusal("This amount can't be negative.", { field: 'contributionAmount' });
  // With an override and no amount, the earlier initial money is removed and nothing takes its
  // place.
  if (cents === 0) return;
  if (cents > (await readMoney(scope, account)).availableCents) {
    throw new Refusal('This is more than the account has available for goals.', { field: 'contributionAmount' });
  }
  await includeAccounts(scope, [accountId]);
  await addEvents(scope, [{ goalId: goal.id, accountId, type: 'contribution', cents, isInitial: true }]);
}

export async function contributeInitially(
  scope: Scope,
  { accountId, contributedGoals }: GoalAccountInitialContributionInput,
) {
  const before = await requireAccount(scope, accountId);
  // Run in sequence, so that each availability check comes after the events of the contributions
  // before it have been written.
  for (const contribution of contributedGoals) await addInitial(scope, accountId, contribution);
  await settle(scope);
  const account = await requireAccount(scope, accountId);
  // Compares the account before and after, so the notice appears only when this request switched
  // the flag on.
  const isNew = account.includeInGoalContributions && !before.includeInGoalContributions;
  return {
    userNotice: isNew ? `${account.name} now counts as one of your goal accounts.` : null,
    goalAccountForInitialContribution: { account, held: await loadHeld(scope, accountId) },
  };
}
