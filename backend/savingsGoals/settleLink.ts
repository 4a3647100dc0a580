import { loadAccount } from '../accounts/accounts.ts';
import { daysBetween, fromDayNumber, toDayNumber } from '../accounts/days.ts';
import { loadWorth } from '../accounts/netWorth.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import { found } from '../frame/refusal.ts';
import { isAmong } from '../frame/search.ts';
import { loadWaiting, readSetAside, selectHolding } from './accountMoney.ts';
import { BALANCE_CHANGES, createSplit, isBalanceChange, type Link } from './balanceChanges.ts';
import { addEvents, type GoalEvent } from './events.ts';

/** Lists the events of all goals in an account, each with the day on which its transaction moved the balance. */
const listEvents = (scope: Scope, accountId: string) =>
  selectHolding(scope)
    .leftJoin('transaction', (join) =>
      join.onRef('transaction.id', '=', 'event.transactionId').onRef('transaction.accountId', '=', 'event.accountId'),
    )
    .selectAll('event')
    .select((eb) => ['pending', eb.fn.coalesce('inBalanceFrom', 'event.date').as('bookedOn')])
    .where('event.accountId', '=', accountId)
    .orderBy('event.date')
    .execute();

/** Lists the goal spending from elsewhere that transfers out of this account have covered, with the days of both. */
const listCovered = ({ db }: Scope, accountId: string) =>
  db
    .selectFrom('savingsGoalCoveredEvent as covered')
    .innerJoin('savingsGoalEvent as event', 'event.id', 'covered.eventId')
    .innerJoin('savingsGoalCover as cover', 'cover.id', 'covered.coverId')
    .leftJoin('transaction', 'transaction.id', 'cover.transactionId')
    .select(['covered.cents', 'event.date as spentOn'])
    .select((eb) => eb.fn.coalesce('inBalanceFrom', 'transaction.date', 'event.date').as('coveredOn'))
    .where('event.accountId', '=', accountId)
    .where('event.isSplit', '=', false)
    .execute();

/** Adds up amounts by day. What lies outside of these days counts on the nearest one. */
function createSums(first: number, last: number) {
  const sums = new Map<number, number>();
  return {
    add(date: string, cents: number) {
      const day = Math.min(last, Math.max(first, toDayNumber(date)));
      sums.set(day, (sums.get(day) ?? 0) + cents);
    },
    on: (day: number) => sums.get(day) ?? 0,
  };
}

/**
 * Finds the first day on which a goal still follows its linked account. What was found of earlier days stays, since old balances and
 * transactions may have been cleared away.
 */
const findFirstDay = ({ startDay, resumedOn, clearedUntil }: Link, firstKnownDay: number) =>
  Math.max(
    toDayNumber(resumedOn ?? startDay),
    clearedUntil === null ? -Infinity : toDayNumber(clearedUntil) + 1,
    firstKnownDay,
  );

/** Gives a goal what its linked account gains and loses each day, as far as nothing else accounts for it. */
export async function settleLink(scope: Scope, link: Link) {
  const account = found(await loadAccount(scope, link.accountId), 'account');
  const [worth, waiting, covered, events] = await Promise.all([
    loadWorth(scope, account),
    loadWaiting(scope, account.id),
    listCovered(scope, account.id),
    listEvents(scope, account.id),
  ]);
  const first = findFirstDay(link, worth.firstDay);
  const firstDay = fromDayNumber(first);
  const last = Math.max(first, toDayNumber(scope.today()));
  const [explained, pending] = [createSums(first, last), createSums(first, last)];

  const known = new Map<string, GoalEvent[]>();
  const heldByOthers = new Map<string, number>();
  for (const event of events) {
    const { goalId, date, bookedOn, cents } = event;
    if (goalId !== link.goalId) {
      const before = heldByOthers.get(goalId) ?? 0;
      heldByOthers.set(goalId, before + cents);
      explained.add(bookedOn, readSetAside({ cents: before + cents }) - readSetAside({ cents: before }));
    } else if (date >= firstDay && isBalanceChange(event)) {
      known.set(date, [...(known.get(date) ?? []), event]);
    } else {
      explained.add(bookedOn, cents);
      if (event.pending) pending.add(bookedOn, cents);
    }
  }
  for (const { date, openCents } of waiting) explained.add(date, openCents);
  for (const { spentOn, coveredOn, cents } of covered) {
    // Until the transfer, the money was still here.
    explained.add(spentOn, cents);
    explained.add(coveredOn, -cents);
  }

  const findPutIn = await createSplit(scope, account, link, new Set(events.map(({ transactionId }) => transactionId)));
  let settled = 0;
  const changes = daysBetween(first, last).flatMap((dayNumber) => {
    settled += explained.on(dayNumber);
    const changeCents = worth.on(dayNumber) - settled;
    settled += changeCents;
    const date = fromDayNumber(dayNumber);
    const before = known.get(date) ?? [];
    // What is pending isn't in the balance yet, and comes into it by itself.
    const putInCents = findPutIn(date, changeCents + pending.on(dayNumber));
    return BALANCE_CHANGES.flatMap((type) => {
      const isPutIn = type === 'rebalance';
      const ofType = before.filter((event) => event.type === type);
      const [event] = ofType;
      const cents = isPutIn ? putInCents : changeCents - putInCents;
      const includeInBudget = isPutIn || (event?.includeInBudget ?? link.includeRebalancesInBudget);
      const isSettled = event
        ? ofType.length === 1 && event.cents === cents && event.includeInBudget === includeInBudget
        : cents === 0;
      return isSettled ? [] : { type, date, cents, includeInBudget, ofType, createdAt: before[0]?.createdAt };
    });
  });
  if (changes.length === 0) return;

  const outdated = changes.flatMap(({ ofType }) => ofType.map(({ id }) => id));
  await scope.db.deleteFrom('savingsGoalEvent').where(isAmong('id', outdated)).execute();
  await addEvents(
    scope,
    changes
      .filter(({ cents }) => cents !== 0)
      .map(({ ofType, createdAt = scope.now().toISOString(), ...event }) => ({
        ...event,
        createdAt,
        id: ofType[0]?.id ?? newId(),
        goalId: link.goalId,
        accountId: account.id,
      })),
  );
}
