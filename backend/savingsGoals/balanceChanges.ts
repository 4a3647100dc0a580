import { sumBy } from 'es-toolkit';
import type { Account } from '../accounts/accounts.ts';
import type { Scope } from '../frame/context.ts';
import { inBatches } from '../frame/batches.ts';
import { isAmong } from '../frame/search.ts';
import type { Row } from '../frame/tables.ts';
import type { GoalEventType } from '../generated/resolvers.ts';
import { selectListed } from '../transactions/filters.ts';
import { findKind } from '../transactions/kinds.ts';
import type { GoalEvent } from './events.ts';

export type Link = Row<'savingsGoalLink'>;

/**
 * The types of the adjustments by which a goal follows its linked account's balance. A "rebalance" is money that people put into the account
 * or took out of it, and counts in the month's budget. A "price_change" is what the account earned or lost by itself: interest, dividends,
 * trades and prices. It counts there only if the link says so. What the account held when it was linked is neither of them, but a contribution
 * with `isInitial`.
 */
export const BALANCE_CHANGES = ['rebalance', 'price_change'] as const satisfies GoalEventType[];

export const isBalanceChange = ({ type }: Pick<GoalEvent, 'type'>) => BALANCE_CHANGES.some((each) => each === type);

const selectBooked = (scope: Scope, { accountId, startDay }: Link) =>
  selectListed(scope)
    .innerJoin('merchant', 'merchant.id', 'merchantId')
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'category.groupId')
    .select(['transaction.id', 'cents', 'isTrade', 'statement', 'merchant.name as merchant'])
    .select(['category.systemCategory', 'categoryGroup.type as categoryType'])
    .select(({ fn }) => fn.coalesce('inBalanceFrom', 'transaction.date').as('bookedOn'))
    .where('accountId', '=', accountId)
    .where('pending', '=', false)
    .where(({ fn }) => fn.coalesce('inBalanceFrom', 'transaction.date'), '>=', startDay);

type Booked = Awaited<ReturnType<ReturnType<typeof selectBooked>['execute']>>[number];

/** Whether a transaction is interest or a dividend, by its category or, where people sort income in their own way, by its text. */
const isInterest = ({ systemCategory, categoryType, merchant, statement, cents }: Booked) =>
  systemCategory === 'interest' ||
  (categoryType === 'income' &&
    findKind({ merchant, statement: statement ?? '', cents }, { isAsset: true }) === 'interest');

/** The categories of what an investment costs. A line that nobody has sorted is mostly its own, and no withdrawal. */
const COSTS: readonly (string | null)[] = ['fees', 'uncategorized'];

const isMovedByPeople = (booked: Booked) =>
  !booked.isTrade && !isInterest(booked) && !COSTS.includes(booked.systemCategory);

const sumOf = (some: readonly Booked[]) => sumBy([...some], ({ cents }) => cents);

/**
 * Gives a function that finds how much of a linked account's change on a day people put in or took out. Of a cash account, that is all but
 * its interest. An investment also changes with its prices, so only its transactions tell. Those that the goal has by themselves
 * (`linkedIds`) don't count again.
 */
export async function createSplit(scope: Scope, account: Account, link: Link, linkedIds: ReadonlySet<string | null>) {
  const isCash = account.type === 'depository';
  const booked = await selectBooked(scope, link).execute();
  const byDay = Map.groupBy(
    booked.filter(({ id }) => !linkedIds.has(id)),
    ({ bookedOn }) => bookedOn,
  );

  return (day: string, changeCents: number) => {
    // What the account gained while the goal was archived is no contribution of this month.
    if (day === link.resumedOn) return 0;
    // What was booked on the day of the link may be part of what the account held by then.
    if (day === link.startDay) return isCash ? changeCents : 0;
    const own = byDay.get(day) ?? [];
    return isCash ? changeCents - sumOf(own.filter(isInterest)) : sumOf(own.filter(isMovedByPeople));
  };
}

/** Has goals keep what they found out of these transactions, which are about to be cleared away as old history. */
export async function keepSplits({ db }: Scope, transactionIds: string[]) {
  await inBatches(transactionIds, async (ids) => {
    const cleared = await db
      .selectFrom('transaction')
      .select(({ fn }) => ['accountId', fn.max('date').as('lastDay')])
      .where(isAmong('id', ids))
      .where('accountId', 'in', db.selectFrom('savingsGoalLink').select('accountId'))
      .groupBy('accountId')
      .execute();
    for (const { accountId, lastDay } of cleared) {
      await db
        .updateTable('savingsGoalLink')
        .set({ clearedUntil: lastDay })
        .where('accountId', '=', accountId)
        .where((eb) => eb.or([eb('clearedUntil', 'is', null), eb('clearedUntil', '<', lastDay)]))
        .execute();
    }
  });
}
