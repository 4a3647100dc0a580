import { canFundGoals, loadAccount, requireAccount } from '../accounts/accounts.ts';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { loadWorth } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { defineLoader } from '../frame/loaders.ts';
import { found, Refusal } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import {
  CAN_FUND_GOALS,
  checkCanHold,
  includeAccounts,
  loadHeld,
  loadWaiting,
  readMoney,
  readSetAside,
  selectHolding,
  selectLinks,
} from './accountMoney.ts';
import { addEvents, type GoalEvent } from './events.ts';
import type { Goal } from './goals.ts';
import { releasePlans } from './plans.ts';

type Link = Row<'savingsGoalLink'>;

export const loadLink = defineLoader<Link>(async (scope, accountIds) => {
  const links = await selectLinks(scope).where('link.accountId', 'in', accountIds).execute();
  return new Map(links.map((link) => [link.accountId, link]));
});

const isDailyDifference = ({ type }: Pick<GoalEvent, 'type'>) => type === 'rebalance' || type === 'price_change';

/** Since an account was linked, its goal gains and loses each day what nothing else accounts for. */
async function settleLink(scope: Scope, link: Link) {
  const account = found(await loadAccount(scope, link.accountId), 'account');
  const [worth, waiting, events] = await Promise.all([
    loadWorth(scope, account),
    loadWaiting(scope, account.id),
    selectHolding(scope)
      .select(['event.id', 'event.goalId', 'event.type', 'event.date', 'event.cents', 'event.includeInBudget'])
      .where('event.accountId', '=', account.id)
      .orderBy('event.date')
      .execute(),
  ]);
  const first = toDayNumber(link.startDay);
  const last = Math.max(first, toDayNumber(scope.today()));
  const byDay = new Map<number, number>();
  const explain = (date: string, cents: number) => {
    const day = Math.min(last, Math.max(first, toDayNumber(date)));
    byDay.set(day, (byDay.get(day) ?? 0) + cents);
  };

  const known = new Map<number, (typeof events)[number]>();
  const heldByOthers = new Map<string, number>();
  for (const event of events) {
    const { goalId, date, cents } = event;
    if (goalId !== link.goalId) {
      const before = heldByOthers.get(goalId) ?? 0;
      heldByOthers.set(goalId, before + cents);
      explain(date, readSetAside({ cents: before + cents }) - readSetAside({ cents: before }));
    } else if (date >= link.startDay && isDailyDifference(event)) known.set(toDayNumber(date), event);
    else explain(date, cents);
  }
  for (const { date, openCents } of waiting) explain(date, openCents);

  let [explained, settled] = [0, 0];
  const changes = daysBetween(first, last).flatMap((day) => {
    explained += byDay.get(day) ?? 0;
    const cents = worth.on(day) - explained - settled;
    settled += cents;
    const event = known.get(day);
    return cents === (event?.cents ?? 0) ? [] : { day, cents, event };
  });
  if (changes.length === 0) return;

  const outdated = changes.flatMap(({ event }) => event?.id ?? []);
  await scope.db.deleteFrom('savingsGoalEvent').where(isAmong('id', outdated)).execute();
  await addEvents(
    scope,
    changes
      .filter(({ cents }) => cents !== 0)
      .map(({ day, cents, event }) => ({
        id: event?.id ?? newId(),
        goalId: link.goalId,
        accountId: account.id,
        type: account.trackingMethod === 'holdings' ? 'price_change' : 'rebalance',
        date: fromDayNumber(day),
        cents,
        includeInBudget: event?.includeInBudget ?? link.includeRebalancesInBudget,
      })),
  );
}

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
  await scope.db
    .insertInto('savingsGoalLink')
    .values({ accountId, goalId: goal.id, startDay: scope.today(), includeRebalancesInBudget })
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
    .where((eb) => eb.or([eb('isInitial', '=', true), eb('type', 'in', ['rebalance', 'price_change'])]))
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

export async function unlinkAccounts({ db }: Scope, goalId: string, accountIds?: readonly string[]) {
  await db
    .deleteFrom('savingsGoalLink')
    .where('goalId', '=', goalId)
    .$if(accountIds !== undefined, (query) => query.where('accountId', 'in', accountIds ?? []))
    .execute();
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
