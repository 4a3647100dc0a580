import { canFundGoals, loadAccount, requireAccount } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { defineLoader } from '../frame/loaders.ts';
import { Refusal } from '../frame/refusal.ts';
import {
  CAN_FUND_GOALS,
  checkCanHold,
  includeAccounts,
  loadHeld,
  readMoney,
  selectHolding,
  selectLinks,
} from './accountMoney.ts';
import { BALANCE_CHANGES, type Link } from './balanceChanges.ts';
import { addEvents } from './events.ts';
import type { Goal } from './goals.ts';
import { releasePlans } from './plans.ts';
import { settleLink } from './settleLink.ts';

export const loadLink = defineLoader<Link>(async (scope, accountIds) => {
  const links = await selectLinks(scope).where('link.accountId', 'in', accountIds).execute();
  return new Map(links.map((link) => [link.accountId, link]));
});

/** What a change to an old event has left in an account that is gone or no longer funds goals is written off. */
async function settleExcludedAccounts(scope: Scope) {
  const left = await selectHolding(scope)
    .leftJoin('account', 'account.id', 'event.accountId')
    .select(({ fn }) => [
      'event.accountId',
      'event.goalId',
      'account.includeInGoalContributions',
      fn.sum<number>('event.cents').as('cents'),
    ])
    .where((eb) =>
      eb.or([
        eb('event.accountId', 'is', null),
        eb('account.includeInGoalContributions', '=', false),
        eb.not(CAN_FUND_GOALS),
      ]),
    )
    .groupBy(['event.accountId', 'event.goalId'])
    .having(({ fn }) => fn.sum('event.cents'), '<>', 0)
    .execute();
  await addEvents(
    scope,
    left.map(({ accountId, goalId, includeInGoalContributions, cents }) => ({
      accountId,
      goalId,
      cents: -cents,
      type: 'transaction_adjustment',
      isWriteOff: includeInGoalContributions ?? false,
    })),
  );
}

/** Call it after every change to what goals hold. */
export async function settle(scope: Scope) {
  await settleExcludedAccounts(scope);
  for (const link of await selectLinks(scope).execute()) await settleLink(scope, link);
}

/** Gives a goal an account's whole balance, from what is still available in it on. */
export async function linkAccount(scope: Scope, goal: Goal, accountId: string, includeRebalancesInBudget = false) {
  const account = await requireAccount(scope, accountId);
  const link = await loadLink(scope, accountId);
  if (link?.goalId === goal.id) return;
  checkCanHold(account);
  const { held, availableCents } = await readMoney(scope, account);
  if (link || held.some(({ goalId, cents }) => goalId !== goal.id && cents > 0)) {
    throw new Refusal('Another goal has money in this account. Take that out first.', { field: 'accountIdsToLink' });
  }
  await includeAccounts(scope, [accountId]);
  if (availableCents > 0) {
    // What the goal has overspent here is made up for first.
    const missingCents = Math.max(0, -(held.find(({ goalId }) => goalId === goal.id)?.cents ?? 0));
    await addEvents(scope, [
      { goalId: goal.id, accountId, type: 'contribution', cents: availableCents + missingCents, isInitial: true },
    ]);
  }
  const row = {
    accountId,
    goalId: goal.id,
    startDay: scope.today(),
    resumedOn: null,
    clearedUntil: null,
    includeRebalancesInBudget,
  };
  await scope.db
    .insertInto('savingsGoalLink')
    .values(row)
    // An archived goal may have waited for it.
    .onConflict((conflict) => conflict.column('accountId').doUpdateSet(row))
    .execute();
}

/** What a linked account has brought its goal: all that was free at first, and what it has gained since. */
async function readBroughtCents({ db }: Scope, { accountId, goalId, startDay }: Link) {
  const brought = await db
    .selectFrom('savingsGoalEvent')
    .select(({ fn }) => fn.sum<number | null>('cents').as('cents'))
    .where('accountId', '=', accountId)
    .where('goalId', '=', goalId)
    .where('date', '>=', startDay)
    .where((eb) => eb.or([eb('isInitial', '=', true), eb('type', 'in', BALANCE_CHANGES)]))
    .executeTakeFirst();
  return brought?.cents ?? 0;
}

/** Unlinks accounts, and frees again what they have brought the goal, as far as it is still there. */
export async function returnAccounts(scope: Scope, goalId: string, accountIds: readonly string[]) {
  const links = await Promise.all(accountIds.map((id) => loadLink(scope, id)));
  const own = links.flatMap((link) => (link?.goalId === goalId ? link : []));
  const returned = await Promise.all(
    own.map(async (link) => {
      const held = (await loadHeld(scope, link.accountId)).find((each) => each.goalId === goalId)?.cents ?? 0;
      return { accountId: link.accountId, cents: Math.min(held, await readBroughtCents(scope, link)) };
    }),
  );
  await unlinkAccounts(scope, goalId, accountIds);
  await addEvents(
    scope,
    returned
      .filter(({ cents }) => cents > 0)
      .map(({ accountId, cents }) => ({ goalId, accountId, cents: -cents, type: 'withdrawal' })),
  );
}

export async function unlinkAccounts({ db }: Scope, goalId: string, accountIds: readonly string[]) {
  await db.deleteFrom('savingsGoalLink').where('goalId', '=', goalId).where('accountId', 'in', accountIds).execute();
}

/** Call it before an archived goal is taken up again. It keeps the accounts in which no other goal has money by now. */
export async function resumeLinks(scope: Scope, goalId: string) {
  const { db } = scope;
  const links = await db.selectFrom('savingsGoalLink').select('accountId').where('goalId', '=', goalId).execute();
  const taken: string[] = [];
  for (const { accountId } of links) {
    if ((await loadHeld(scope, accountId)).some(({ cents }) => cents > 0)) taken.push(accountId);
  }
  await unlinkAccounts(scope, goalId, taken);
  await db.updateTable('savingsGoalLink').set({ resumedOn: scope.today() }).where('goalId', '=', goalId).execute();
}

export async function setRebalancesInBudget({ db }: Scope, goalId: string, accountIds: string[], isIncluded: boolean) {
  await db
    .updateTable('savingsGoalLink')
    .set({ includeRebalancesInBudget: isIncluded })
    .where('goalId', '=', goalId)
    .where('accountId', 'in', accountIds)
    .execute();
}

/** Ends an account's part in savings goals: its money is free again. */
export async function emptyAccount(scope: Scope, accountId: string, includeInBudget = false) {
  const { db } = scope;
  const held = (await loadHeld(scope, accountId)).filter(({ cents }) => cents > 0);
  await db.deleteFrom('savingsGoalLink').where('accountId', '=', accountId).execute();
  await db.updateTable('account').set({ includeInGoalContributions: false }).where('id', '=', accountId).execute();
  // What the goals have lost with it before is gone for good, too.
  await db
    .updateTable('savingsGoalEvent')
    .set({ isWriteOff: false })
    .where('accountId', '=', accountId)
    .where('isWriteOff', '=', true)
    .execute();
  await addEvents(
    scope,
    held.map(({ goalId, cents }) => ({ accountId, goalId, cents: -cents, type: 'withdrawal', includeInBudget })),
  );
  await releasePlans(scope, accountId);
  await settle(scope);
}

export async function setIncluded(scope: Scope, accountId: string, isIncluded: boolean) {
  const account = await requireAccount(scope, accountId);
  if (isIncluded) {
    checkCanHold(account);
    await includeAccounts(scope, [accountId]);
  } else {
    const held = await loadHeld(scope, accountId);
    if (held.some(({ cents }) => cents > 0)) throw new Refusal('This account still holds money for your goals.');
    await emptyAccount(scope, accountId);
  }
}

/** Takes from the goals what they have in an account that can hold nothing from now on. Its part in them waits. */
export async function writeOffAccount(scope: Scope, accountId: string, plansSince?: string) {
  const held = await loadHeld(scope, accountId);
  await addEvents(
    scope,
    held.map(({ goalId, cents }) => ({
      accountId,
      goalId,
      cents: -cents,
      type: cents > 0 ? 'withdrawal' : 'transaction_adjustment',
      isWriteOff: true,
    })),
  );
  await releasePlans(scope, accountId, plansSince);
}

/** Gives the goals back what they lost with an account. */
async function takeUpAccount({ db }: Scope, accountId: string) {
  await db.deleteFrom('savingsGoalEvent').where('accountId', '=', accountId).where('isWriteOff', '=', true).execute();
}

/** After a change to an account: whether it can hold anything may be another now, and a linked one's balance. */
export async function followAccount(scope: Scope, accountId: string) {
  const account = await loadAccount(scope, accountId);
  // Nothing is held where this is off.
  if (!account?.includeInGoalContributions) return;
  await (canFundGoals(account) ? takeUpAccount : writeOffAccount)(scope, accountId);
  const link = await loadLink(scope, accountId);
  if (link) await settleLink(scope, link);
}
