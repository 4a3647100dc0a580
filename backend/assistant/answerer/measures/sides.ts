import { ACCOUNT_TYPES } from '../../../accounts/accountTypes.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { bold } from '../sentences.ts';

/** What is counted: all that is owned less what is owed, or only one of them. */
type Side = 'worth' | 'owned' | 'owed';

export function findSide({ about, rest, only }: Ask): Side {
  if (about.includes('equity') || about.includes('worth')) return 'worth';
  if (!about.includes('debts') && !rest && !only.includes('unpaid')) return 'owned';
  return about.includes('assets') ? 'worth' : 'owed';
}

/** "How much do we have?" and "our balance" mean what can be spent. */
export const isOfCash = (ask: Ask) =>
  findSide(ask) === 'owned' && ask.matches.length === 0 && !ask.about.includes('assets');

const DEBTS = ACCOUNT_TYPES.filter(({ group }) => group === 'liability').map(({ name }) => name);
export const HOME_LOANS = ['mortgage', 'home_equity'];
const LOANS_FOR: Partial<Record<string, string[]>> = {
  real_estate: HOME_LOANS,
  primary_home: HOME_LOANS,
  vehicle: ['auto'],
  car: ['auto'],
};

/**
 * The accounts that are asked for. What is owed "on the house" is owed on the loan for it, and what of it is one's own is
 * both.
 */
export function toSide(asked: Ask['filters'], side: Side): Ask['filters'] {
  // An amount is for those that are told.
  const { types, except, minAmount: _, maxAmount: __, ...filters } = asked;
  const toTypes = (id: string) => {
    const loans = side === 'owned' ? undefined : LOANS_FOR[id];
    return loans ? [...(side === 'worth' ? [id] : []), ...loans] : id;
  };
  const all = side === 'owed' && !filters.accounts ? DEBTS : undefined;
  return { ...filters, types: types?.flatMap(toTypes) ?? all, except: except?.flatMap(toTypes) };
}

/** " in Savings", " on accounts of Sam". What only one account is gets its name. */
export function describePlaces(ask: Ask, isOwed = false, accounts: { name: string }[] = []) {
  const at = isOwed ? 'on' : 'in';
  const ofOwner = `${at} accounts of`;
  const [one, another] = accounts;
  const isOfOwner = ask.matches.some(({ kind }) => kind === 'member' || kind === 'business');
  const places = one && !another && !isOfOwner ? [{ kind: 'account' as const, id: '', name: one.name }] : ask.matches;
  return describeNames(places, { account: at, accountType: at, member: ofOwner, business: ofOwner }) + ask.without;
}

const WORDS = {
  worth: { title: 'Net worth', now: 'Your net worth is', before: 'Your net worth was' },
  owed: { title: 'Debts', now: 'You owe', before: 'You owed' },
  owned: { title: 'Accounts', now: 'You have', before: 'You had' },
};

/** The words for what accounts hold: "You owe **$5.00** on Joint Card", "Your net worth was **$5.00**" */
export function toWords(ask: Ask, side: Side, accounts?: { name: string }[]) {
  const { title, now, before } = WORDS[side];
  const place = describePlaces(ask, side === 'owed', accounts);
  const where = isOfCash(ask) && side !== 'owed' ? ` in cash accounts${ask.without}` : place;
  const say =
    (isNow: boolean) =>
    (amount: number, rest = '') =>
      `${isNow ? now : before} ${bold(amount)}${rest}${where}`;
  return { subject: joinNames(ask.matches.map(({ name }) => name)) || title, place, say };
}
