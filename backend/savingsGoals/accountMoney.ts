import { sumBy } from 'es-toolkit';
import { sql, type SqlBool } from 'kysely';
import type { Account } from '../accounts/accounts.ts';
import { readDisplayCents } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { defineListLoader } from '../frame/loaders.ts';
import { Refusal } from '../frame/refusal.ts';

/** The events that count in an account: an archived goal holds nothing until it is taken up again. */
export const selectHolding = ({ db }: Scope) =>
  db
    .selectFrom('savingsGoalEvent as event')
    .innerJoin('savingsGoal as goal', 'goal.id', 'event.goalId')
    .where('goal.archivedAt', 'is', null)
    .where('event.isSplit', '=', false);

/** `canFundGoals` of the accounts in a query. */
export const CAN_FUND_GOALS = sql<SqlBool>`(isAsset and closedOn is null and deletedAt is null)`;

/** The accounts whose whole balance belongs to a goal. */
export const selectLinks = ({ db }: Scope) =>
  db
    .selectFrom('savingsGoalLink as link')
    .innerJoin('account', 'account.id', 'link.accountId')
    .selectAll('link')
    .where(CAN_FUND_GOALS);

/** What each goal holds in an account, first priorities first. A goal whose money has all gone isn't listed. */
export const loadHeld = defineListLoader(
  (scope, accountIds) =>
    selectHolding(scope)
      .select((eb) => [
        eb.ref('event.accountId').$notNull().as('accountId'),
        'event.goalId',
        eb.fn.sum<number>('event.cents').as('cents'),
      ])
      .where('event.accountId', 'in', accountIds)
      .groupBy(['event.accountId', 'event.goalId'])
      .having(({ fn }) => fn.sum('event.cents'), '<>', 0)
      .orderBy('goal.priority')
      .execute(),
  ({ accountId }) => accountId,
);

/** The goal spending that an account owes to others, the oldest first, with what no transfer has covered of it. */
export const loadWaiting = defineListLoader(
  async ({ db }, accountIds) => {
    const events = await db
      .selectFrom('savingsGoalEvent')
      .innerJoin('account', 'account.id', 'savingsGoalEvent.accountId')
      .selectAll('savingsGoalEvent')
      .select((eb) =>
        eb
          .selectFrom('savingsGoalCoveredEvent')
          .select(({ fn }) => fn.sum<number | null>('savingsGoalCoveredEvent.cents').as('sum'))
          .whereRef('eventId', '=', 'savingsGoalEvent.id')
          .as('coveredCents'),
      )
      .where('savingsGoalEvent.accountId', 'in', accountIds)
      // Written out, since a parameter would keep SQLite from the partial index.
      .where(sql<SqlBool>`isExternal = 1`)
      .where('isSplit', '=', false)
      .where(CAN_FUND_GOALS)
      .orderBy('date')
      .orderBy('savingsGoalEvent.id')
      .execute();
    return events
      .map((event) => ({ ...event, openCents: -event.cents - (event.coveredCents ?? 0) }))
      .filter(({ openCents }) => openCents !== 0);
  },
  ({ accountId }) => accountId,
);

/** What is set aside for a goal in an account. Of one that has spent more than it had, that is nothing. */
export const readSetAside = ({ cents }: { cents: number }) => Math.max(0, cents);

/** An account's balance is what its goals hold, what it owes for their spending elsewhere, and what is available. */
export async function readMoney(scope: Scope, account: Account) {
  const [balanceCents, held, waiting] = await Promise.all([
    readDisplayCents(scope, account),
    loadHeld(scope, account.id),
    loadWaiting(scope, account.id),
  ]);
  const heldCents = sumBy(held, readSetAside);
  const waitingCents = sumBy(waiting, ({ openCents }) => openCents);
  return { balanceCents, held, heldCents, waitingCents, availableCents: balanceCents - heldCents - waitingCents };
}

export function checkCanHold({ isAsset, closedOn }: Account) {
  if (!isAsset) throw new Refusal("An account that is owed can't hold a goal's money.", { field: 'accountId' });
  if (closedOn) throw new Refusal('This account is closed.', { field: 'accountId' });
}

/** Setting money aside in an account makes it one of those that fund goals. */
export async function includeAccounts({ db }: Scope, accountIds: string[]) {
  await db
    .updateTable('account')
    .set({ includeInGoalContributions: true })
    .where('id', 'in', accountIds)
    .where('includeInGoalContributions', '=', false)
    .where(CAN_FUND_GOALS)
    .execute();
}
