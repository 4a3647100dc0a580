import { INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { centsOn } from '../accounts/balances.ts';
import type { History } from '../accounts/dailyBalances.ts';

/** An amount of money on a day. */
export interface Amount {
  day: number;
  cents: number;
}

/** A transaction of an account: what came in, or below 0 what went out. */
export interface Move extends Amount {
  /** Whether its money only moved between accounts, and was neither earned nor spent. */
  isTransfer: boolean;
  /** Whether the other half of the transfer is in no other account. */
  isLone: boolean;
}

/** What the search for an account's first day goes by. Days are counted since 1970, and what is owed is below 0. */
export interface AccountFacts {
  id: string;
  /** The type of the account, or the subtype of a loan. Only accounts of one kind take each other's place. */
  kind: string;
  /** Whether members keep it by hand. */
  isManual: boolean;
  /** Whether it is a wallet for which a bank has paid, so that it may only seem to have held nothing at first. */
  isCovered?: boolean;
  /** Whether it is part of the net worth. */
  isCounted: boolean;
  /** The day on which it was entered, linked or imported. */
  addedOn: number;
  /** The same for all accounts that were added together, as those of one login are. */
  addedWith: string;
  /** What an investment held on the day it was added, and any other account before its first transaction. */
  firstCents: number;
  history: History;
  moves: readonly Move[];
  /** The day of its first transaction; infinite where there is none. */
  firstTransactionOn: number;
  /** The day of its first balance in an imported file; infinite where there is none. */
  firstFileBalanceOn: number;
  /** The first day of that file, if it is a list of balances from another app: accounts that come in later were new then. */
  fileBeginsOn?: number;
  /** The day on which it was closed; infinite while it is open. */
  closedOn: number;
  /** Its first day, where a member or its own history says so. Absent where that is to be found out. */
  since?: number;
  /** The day on which a loan was taken out, if its bank says so. */
  originatedOn?: number;
}

/** What people buy with each kind of loan: a house with a mortgage. */
export const BOUGHT_WITH: Partial<Record<string, string>> = {
  mortgage: 'real_estate',
  home_equity: 'real_estate',
  auto: 'vehicle',
};

export const isHouseOrCar = ({ kind }: AccountFacts) => Object.values(BOUGHT_WITH).includes(kind);

/** How many days may lie between two signs of one event: an account is emptied, and its money arrives elsewhere. */
export const TWO_WEEKS = 14;
/** How many days may lie between the sale of a house or car and the next one, or between these and their loans. */
export const TWO_MONTHS = 61;
/** How many days people may take to add the account that replaces another one, or to close the old one. */
export const HALF_A_YEAR = 183;

/** The part by which markets may move an investment while its money goes from one broker to another. */
export const MARKETS_MOVE = 0.1;
/** The part by which interest and fees may move any other balance meanwhile. */
export const INTEREST = 0.01;

/** Whether an amount differs from another one by at most this part of it. */
export const isNear = (cents: number, other: number, part: number) => Math.abs(cents - other) <= Math.abs(other) * part;

/** The first day of which an account has a transaction, or a balance from a file. */
export const firstRecordOf = ({ firstTransactionOn, firstFileBalanceOn }: AccountFacts) =>
  Math.min(firstTransactionOn, firstFileBalanceOn);

/** Whether an account may have begun on a day, which can't be long after its first record. */
export const canBegin = (day: number) => (account: AccountFacts) => day <= firstRecordOf(account) + TWO_WEEKS;

/** The part by which money may change on its way into an account of this kind. */
export const spreadOf = ({ kind }: AccountFacts) => (kind === INVESTMENT_TYPE ? MARKETS_MOVE : INTEREST);

/** Whether an account's balance changed by such an amount in the days around. */
export function hasChangedBy(account: AccountFacts, { day, cents }: Amount) {
  const { history } = account;
  for (let on = Math.max(day - TWO_WEEKS, history.firstDay + 1); on <= day + TWO_WEEKS; on++) {
    if (isNear(centsOn(history, on) - centsOn(history, on - 1), cents, spreadOf(account))) return true;
  }
  return false;
}
