import { minBy, partition, sortBy, sumBy } from 'es-toolkit';
import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { EARLIEST_DAY } from '../accounts/dailyBalances.ts';
import {
  BOUGHT_WITH,
  canBegin,
  firstRecordOf,
  HALF_A_YEAR,
  INTEREST,
  isHouseOrCar,
  isNear,
  MARKETS_MOVE,
  TWO_MONTHS,
  TWO_WEEKS,
  type AccountFacts,
} from './accountFacts.ts';
import { findNextHousesAndCars, findSuccessors } from './successors.ts';

/** How many days a transfer may take from one account to the other. */
const TRANSFER_DAYS = 5;
/** How many days before and after an account was added are searched for signs that it was new. */
export const LOOKED_AHEAD = 2 * TWO_WEEKS;
export const LOOKED_BACK = HALF_A_YEAR + LOOKED_AHEAD;
/** How many days of history banks give: two years, less two weeks. A deposit from before that may not be an account's first. */
const BANK_HISTORY_DAYS = 716;

/** Finds the day of an account's first balance, if the file that has it lists other accounts from long before. */
function findFirstBalance(account: AccountFacts) {
  const day = firstRecordOf(account);
  return account.fileBeginsOn !== undefined && day > account.fileBeginsOn + TWO_MONTHS ? day : undefined;
}

/** Finds the day of an account's first deposit, if all that it held came by deposits. A bank account shows that by beginning at 0. */
function findFirstDeposit({ kind, isCovered, firstCents, moves, addedOn, history }: AccountFacts) {
  if (isCovered) return undefined;
  const [before = 0, after = 0] = history.dailyCents;
  if (firstCents === 0) return before === 0 && after > 0 ? history.firstDay + 1 : undefined;
  if (kind !== INVESTMENT_TYPE) return undefined;
  const deposits = moves.filter(({ day, isTransfer }) => isTransfer && day <= addedOn);
  const sum = sumBy(deposits, ({ cents }) => cents);
  const day = minBy(deposits, (each) => each.day)?.day;
  if (!day || day <= addedOn - BANK_HISTORY_DAYS || !isNear(sum, firstCents, MARKETS_MOVE)) return undefined;
  return day;
}

/** Finds the day of the one transfer that filled an account, or that paid out a loan. */
function findFilling(account: AccountFacts, accounts: readonly AccountFacts[]) {
  const { addedOn, firstCents } = account;
  const fitting = accounts
    .filter((other) => other !== account)
    .flatMap(({ moves }) => moves)
    .filter(
      ({ isLone, isTransfer, day, cents }) =>
        isLone &&
        isTransfer &&
        day >= addedOn - TWO_MONTHS &&
        day <= addedOn + TRANSFER_DAYS &&
        isNear(firstCents, -cents, INTEREST),
    );
  // Of several equal transfers, as one each month, none shows when the account began.
  return fitting.length === 1 ? fitting[0]?.day : undefined;
}

/**
 * Finds the first day of the house or car that a loan pays for. Of several, that is the one which was added or began nearest to the
 * loan, if it is new.
 */
function findPurchaseDay(
  { kind, addedOn, closedOn, originatedOn }: AccountFacts,
  things: readonly AccountFacts[],
  sinceOf: (thing: AccountFacts) => number,
) {
  const distanceOf = (day: number) => Math.abs(day - addedOn);
  const possible = things
    .filter((thing) => thing.kind === BOUGHT_WITH[kind] && thing.closedOn > addedOn)
    .map((thing) => ({ day: sinceOf(thing), enteredOn: thing.addedOn }))
    .filter(({ day }) => day <= addedOn + TWO_MONTHS && day < closedOn);
  const latestFirst = sortBy(possible, [({ day }) => -day]);
  if (possible.length <= 1) return latestFirst[0]?.day;
  // The house may be older than the loan, which may have refinanced an earlier one.
  if (originatedOn) return latestFirst.find(({ day }) => day <= originatedOn + TWO_MONTHS)?.day;
  const next = minBy(latestFirst, ({ day, enteredOn }) => Math.min(distanceOf(day), distanceOf(enteredOn)));
  return next && distanceOf(next.day) <= TWO_MONTHS ? next.day : undefined;
}

/**
 * Finds the first days of accounts, by their ids, where other accounts show that their money was elsewhere before. All others get
 * none: a jump in the net worth that people can explain is better than a beginning that they can't.
 */
export function findBeginnings(accounts: readonly AccountFacts[]) {
  const found = new Map<AccountFacts, number>();
  const sinceOf = (account: AccountFacts) => account.since ?? found.get(account) ?? EARLIEST_DAY;
  const addBeginnings = (some: readonly AccountFacts[], successors: ReadonlyMap<AccountFacts, number>) => {
    for (const account of some) {
      if (account.since !== undefined) continue;
      const filled = [findFirstDeposit(account), findFilling(account, accounts)];
      const day =
        findFirstBalance(account) ??
        successors.get(account) ??
        filled.find((each) => each !== undefined && canBegin(each)(account));
      if (day !== undefined) found.set(account, day);
    }
  };
  const [things, others] = partition(accounts, isHouseOrCar);
  addBeginnings(things, findNextHousesAndCars(things));
  addBeginnings(others, findSuccessors(others, things));
  // A loan is never older than what it pays for, whatever loan it took the place of.
  for (const loan of others.filter(({ since }) => since === undefined)) {
    const day = findPurchaseDay(loan, things, sinceOf) ?? EARLIEST_DAY;
    if (day > sinceOf(loan) && canBegin(day)(loan)) found.set(loan, day);
  }
  return new Map([...found].map(([{ id }, day]) => [id, day]));
}
