import type { Account } from '../accounts/accounts.ts';
import { ACCOUNT_TYPES, INVESTMENT_TYPE } from '../accounts/accountTypes.ts';
import { isBetweenPeople, listServices, type findSaid } from './kinds.ts';

/** One of two transactions that may be a transfer, with all that shows whether it is. */
export interface Half {
  id: string;
  cents: number;
  day: number;
  account: Account;
  /** Whether a wallet tells of it, and no bank or card. */
  isOfWallet: boolean;
  /** What its account and the bank of that are called. */
  names: readonly string[];
  text: string;
  /** Whether it names a member of the household, and nobody else. */
  isOfMember: boolean;
  /** What its text says of the money. */
  said: ReturnType<typeof findSaid>;
  /** The type of its category; absent where that stands for not knowing. */
  type?: string;
  isChosen: boolean;
  /** Whether somebody has split it, and so sorted its parts. */
  isSplit: boolean;
  /** Whether somebody has sorted what is paid to its merchant, or by it, as income or spending. */
  isSorted: boolean;
  /** Whether somebody called it a transfer, or an earlier one like it. */
  isLeftOut: boolean;
  /** Whether reports leave it out, by itself or with its account. */
  isHidden: boolean;
  /** Whether its account may only have passed it on, as a wallet does that takes what it pays from a bank or a card. */
  isPassedOn: boolean;
}

const toWords = (text: string) => text.toLowerCase().match(/\p{L}{3,}/gu) ?? [];

/** Words that the name of any account may have, and that tell none from another. */
const KINDS = new Set(
  ACCOUNT_TYPES.flatMap(({ display, possibleSubtypes }) =>
    [display, ...possibleSubtypes.map((subtype) => subtype.display)].flatMap(toWords),
  ),
);

/** Whether a text names an account or a bank. After a dash stands whom it serves, as in "Venmo - Personal". */
function isNamed(name: string, text: string) {
  const words = toWords(text);
  const telling = toWords(name.split(' - ', 1)[0]!).filter((word) => !KINDS.has(word));
  return telling.length > 0 && telling.every((word) => words.some((other) => other.startsWith(word)));
}

/** Retirement accounts into which employers pay. */
const WORKPLACE_PLANS = ['st_401k', 'st_403b', 'pension'];

/** What a text says if its transaction is no transfer, whatever the other one says. */
const NO_TRANSFERS: readonly Half['said'][] = ['between people', 'purchase', 'refund', 'check', 'something else'];

/** How clearly one half speaks for a transfer between the two accounts. 0 is evidence against it. */
const SAYS_OTHERWISE = 0;
const SAYS_NOTHING = 1;
const SAYS_SO = 2;
const NAMES_IT = 3;
/** That a wallet passed on what a bank paid, which may have gone to a member as well. */
const PASSED_ON = 4;

const listServicesOf = ({ names }: Half) => listServices(names.join(' '));

/** Whether a text names the service that an account belongs to: "VENMO CASHOUT" */
const namesService = (text: string, half: Half) =>
  listServicesOf(half).some((service) => listServices(text).includes(service));

const namesAccount = (text: string, { names }: Half) => names.some((name) => isNamed(name, text));

/** Whether a wallet only passed on what another account paid to it. */
function hasPassedOn(wallet: Half, payer: Half) {
  if (!wallet.isPassedOn) return false;
  // Few call what a wallet's file brought by its name.
  if (listServicesOf(wallet).length === 0) return isBetweenPeople(payer.text) || namesAccount(payer.text, wallet);
  return namesService(payer.text, wallet) && !namesService(payer.names.join(' '), wallet);
}

/**
 * Finds which of two equal payments only moved money, where a wallet passed on what a bank or a card paid for it. That
 * is the bank's, unless somebody sorted it, or left out the wallet's.
 */
export function findMovedHalf(one: Half, other: Half) {
  const isWallet = [hasPassedOn(one, other), hasPassedOn(other, one)];
  if (isWallet[0] === isWallet[1]) return undefined;
  const [wallet, payer] = isWallet[0] ? [one, other] : [other, one];
  const isPayersSorted = payer.isSplit || (payer.isChosen && payer.type !== 'transfer');
  const isWalletsLeftOut = wallet.isLeftOut && !wallet.isOfMember;
  return !payer.isHidden && (isPayersSorted || isWalletsLeftOut) ? wallet : payer;
}

/**
 * Gives how surely two halves with the same amount are one move, or 0 if they aren't. `members` are the first names of
 * the household's, in small letters.
 */
export function createComparison(members: readonly string[]) {
  function weigh(half: Half, other: Half) {
    const { account, cents, said, text, isOfMember, type, isChosen, isSorted } = half;
    const accounts = [account, other.account];
    // What a loan gets stays spent where it came from, whatever that is called.
    if (other.account.type === 'loan' && cents < 0) return SAYS_NOTHING;
    if (isChosen) return type === 'transfer' ? SAYS_SO : SAYS_OTHERWISE;
    // A withdrawal may name the other half's bank, which only owns the machine.
    if (said === 'cash') return accounts.some(({ subtype }) => subtype === 'cash') ? SAYS_SO : SAYS_OTHERWISE;
    // "Zelle from Robin" doesn't name Robin's account, but "Venmo payment" does that at Venmo.
    const isOther = said === 'between people' ? namesService(text, other) : namesAccount(text, other);
    if (isOther) return NAMES_IT;
    // Few call a wallet's account by its name, but what a wallet had from a bank was charged there.
    if (said === 'between people' && !half.isOfWallet && other.said === 'drawn') return NAMES_IT;
    if (said === 'paid a card') return accounts.some((each) => each.type === 'credit') ? SAYS_SO : SAYS_OTHERWISE;
    if (NO_TRANSFERS.includes(said)) return SAYS_OTHERWISE;
    if (said === 'moved' || said === 'drawn') return SAYS_SO;
    if (type === 'income' || type === 'expense' || isSorted) return SAYS_OTHERWISE;
    if (WORKPLACE_PLANS.includes(account.subtype)) return SAYS_NOTHING;
    if (said === 'sent' || isOfMember || type === 'transfer' || account.type === INVESTMENT_TYPE) return SAYS_SO;
    return !account.isAsset && cents < 0 ? SAYS_OTHERWISE : SAYS_NOTHING;
  }

  const namesMember = ({ text, isOfMember }: Half) =>
    isOfMember || toWords(text).some((word) => members.includes(word));

  /** Compares what two members have paid each other from accounts of their own, as they pay their friends. */
  function compareCouple(one: Half, other: Half) {
    const halves = [one, other];
    if (halves.some(({ said }) => said !== 'between people') || Math.abs(one.day - other.day) > 1) return 0;
    // Where only one of them names a member, the other one may have been paid to somebody else.
    return [0, SAYS_SO, NAMES_IT][halves.filter(namesMember).length]!;
  }

  return (one: Half, other: Half) => {
    if (one.cents === other.cents) return findMovedHalf(one, other) ? PASSED_ON : 0;
    const weights = [weigh(one, other), weigh(other, one)] as const;
    if (Math.min(...weights) > SAYS_OTHERWISE && Math.max(...weights) >= SAYS_SO) return weights[0] + weights[1];
    return compareCouple(one, other);
  };
}
