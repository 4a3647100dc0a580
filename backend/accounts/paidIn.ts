import { minBy, sortBy, unionBy } from 'es-toolkit';
import { SINCE_EVER } from '../../common/rules/accountTypes.ts';
import type { Scope } from '../frame/context.ts';
import type { Account } from './accounts.ts';
import { INVESTMENT_TYPE } from './accountTypes.ts';
import { fromDayNumber, toDayNumber } from './days.ts';
import { findFirstTold, type GivenBalances, type Move } from './dailyBalances.ts';

/** A transaction that brought money into an investment, or took some out. */
interface Paid {
  id: string;
  date: string;
  cents: number;
  /** The day from which the balance follows it, if somebody has typed it in. It follows nothing that a bank or a file tells. */
  inBalanceFrom: string | null;
}

/**
 * Lists the transfers between an investment and other accounts of the household, each on the day on which the other account's
 * balance moved: money on its way counts as held here. Between two investments, that is the day on which it left. The first balance
 * that was told holds what was booked here until then, even if the other half came later, and nothing of what was booked since.
 */
export async function listOwnTransfers({ db }: Scope, accountId: string, toldOn: string): Promise<Paid[]> {
  const pairs = await db
    .selectFrom('transferPair')
    .innerJoin('transaction as gone', 'gone.id', 'outId')
    .innerJoin('transaction as come', 'come.id', 'inId')
    .innerJoin('account as taker', 'taker.id', 'come.accountId')
    .select(['outId', 'gone.date as goneOn', 'gone.inBalanceFrom as goneFrom', 'gone.cents as goneCents'])
    .select(['inId', 'come.date as comeOn', 'come.inBalanceFrom as comeFrom', 'come.cents as comeCents'])
    .select(['taker.id as takerId', 'taker.type as takerType'])
    .where(({ eb, or }) => or([eb('gone.accountId', '=', accountId), eb('come.accountId', '=', accountId)]))
    .execute();
  const dateOf = (bookedOn: string, movedOn: string) =>
    bookedOn > toldOn || movedOn > toldOn ? [bookedOn, toldOn].sort().at(-1)! : movedOn;
  return pairs.map(({ takerId, takerType, ...pair }) => {
    const leftOn = pair.goneFrom ?? pair.goneOn;
    if (takerId === accountId) {
      return { id: pair.inId, date: dateOf(pair.comeOn, leftOn), cents: pair.comeCents, inBalanceFrom: pair.comeFrom };
    }
    const movedOn = takerType === INVESTMENT_TYPE ? leftOn : (pair.comeFrom ?? pair.comeOn);
    return { id: pair.outId, date: dateOf(pair.goneOn, movedOn), cents: pair.goneCents, inBalanceFrom: pair.goneFrom };
  });
}

const selectBooked = ({ db }: Scope, accountId: string) =>
  db
    .selectFrom('transaction')
    .select(['transaction.id', 'date', 'cents', 'inBalanceFrom'])
    .where('accountId', '=', accountId)
    .where('parentId', 'is', null)
    .where('arrivalId', 'not in', db.selectFrom('arrival').select('id'))
    .orderBy('date');

/** Lists all that came into an account, or went from there, but for what its shares cost. */
const listTransfers = (scope: Scope, accountId: string) =>
  selectBooked(scope, accountId)
    .innerJoin('category', 'category.id', 'categoryId')
    .innerJoin('categoryGroup', 'categoryGroup.id', 'groupId')
    .where('categoryGroup.type', '=', 'transfer')
    .where('isTrade', '=', false)
    .execute();

/** Lists the transfers of money that was elsewhere before. Where an account began with its first deposit, these are all of them. */
async function listPaid(scope: Scope, { id, heldSince, isHeldSinceChosen }: Account, toldOn: string) {
  const moved = await listOwnTransfers(scope, id, toldOn);
  if (heldSince === SINCE_EVER || isHeldSinceChosen) return moved;
  const all = unionBy(moved, await listTransfers(scope, id), (paid) => paid.id);
  return minBy(all, ({ date }) => toDayNumber(date))?.date === heldSince ? all : moved;
}

/**
 * Finds what was moved into an investment, and out of it, before its first known balance, so that earlier balances lack
 * it. Money from outside the household only counts where it made up the whole account. Since prices move, the deposits may
 * come to more than that first balance, but no earlier one falls below zero.
 */
export async function readPaidIn(scope: Scope, account: Account, told: readonly GivenBalances[]) {
  // What began with its history wasn't there before.
  const first = account.type === INVESTMENT_TYPE && account.heldSince !== null && findFirstTold(told);
  if (!first) return [];
  const paid = (await listPaid(scope, account, fromDayNumber(first.day))).filter(
    ({ inBalanceFrom }) => inBalanceFrom === null,
  );
  // Whatever its bank has booked shows that the account was there.
  const booked = account.isManual ? undefined : await selectBooked(scope, account.id).limit(1).executeTakeFirst();
  const earlier = [...paid, ...(booked ? [{ ...booked, cents: 0 }] : [])]
    .map(({ date, cents }) => ({ day: toDayNumber(date), cents }))
    .filter(({ day }) => day <= first.day);
  const least = Math.min(0, first.cents);
  let held = first.cents;
  return sortBy(earlier, [({ day }) => -day]).map(({ day, cents }): Move => {
    const before = Math.max(least, held - cents);
    const moved = held - before;
    held = before;
    return { day, cents: moved, toldBefore: null };
  });
}
