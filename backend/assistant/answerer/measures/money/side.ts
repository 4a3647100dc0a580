import { partition } from 'es-toolkit';
import { toMarkdown } from '../../../../notifications/markdown.ts';
import { formatDollars } from '../../../blocks/blocks.ts';
import { listBalances } from '../../../tools/accounts.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findPayees } from '../../../tools/findPayees.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import type { NameKind } from '../../../tools/lookUpName.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { SHARED } from '../../../tools/transactionFilters.ts';
import { describeNames, joinNames } from '../../findNames.ts';
import { describePeriod, shift, usualMonth, usualYear, type Period } from '../../periods.ts';
import { composeNothing, findSilence, toRecords } from '../../records.ts';
import { bold, describeLimits, formatDay, nameAll, type Sentence } from '../../sentences.ts';
import type { Ask } from '../../ask.ts';

/** What has an income as well as spending. */
export const EARNING: NameKind[] = ['business', 'account', 'member'];

/** A tag called Vacation says better what that was than all travel. */
export const MONEY_NAMES: NameKind[] = ['tag', 'group', 'category', 'merchant', ...EARNING, 'note'];

export const SHOWN_ROWS = 3;

/** "You earned it from Interest." */
const INCOME_LEADS = { category: 'from', group: 'from', merchant: 'from' } as const;

const VERBS = { spending: 'spent', income: 'earned', saved: 'saved' } as const;
const TITLES = { spending: 'Spending', income: 'Income', saved: 'Savings' } as const;

/** About what was earned, what was spent, or what was left of it. */
export interface MoneyAsk<Kind = keyof typeof VERBS> extends Ask {
  kind: Kind;
}

/** What was saved has no payments of its own. */
export type PaymentAsk = MoneyAsk<'spending' | 'income'>;

export const toSpan = ({ startDate, endDate }: Period) => ({ startDate, endDate });

/** The period that was named. Without one, payments are those of a year, and a sum is told of this month, the last and the year. */
export function choosePeriod({ periods, all, filters, today }: Ask, isSum = false): Period {
  const isOfAll = all === 'time' || filters.needsReview;
  const [month, year] = [usualMonth(today), usualYear(today)];
  return periods[0] ?? (isOfAll ? {} : isSum && !all ? { ...month, beside: [shift(month, 'month', -1), year] } : year);
}

const INTO = 'into to toward towards pay pays paid paying'.split(' ');

/**
 * Whether money came into the accounts that are named, or went out of them, whatever for: then it may have been moved. What is
 * paid with them is bought.
 */
export function findWay({ about, leads, only, tell }: Ask): 'in' | 'out' | undefined {
  const isInto = leads.some((lead) => INTO.includes(lead));
  const isSpent = only.includes('bills') || about.includes('spending');
  if (leads.includes('from')) return isInto || isSpent ? undefined : 'out';
  const isPaid = tell === 'paid' && !leads.includes('with');
  return isInto || isPaid || about.includes('transfers') ? 'in' : undefined;
}

const PAYING = ['do', 'does', 'did'];

/** What came from a client is income, and what went to a shop is spending, also where one "got" something there. */
export async function findSide(ask: Ask): Promise<MoneyAsk['kind']> {
  const { about, only, change, by, matches, leads, filters, runTool } = ask;
  const isOfBusiness = matches.some(({ kind }) => kind === 'business');
  // How a household or a business does is told by both sides.
  const isOfBoth = about.length === 0 && (change === 'state' || isOfBusiness);
  if (about.includes('saving') || isOfBoth) return 'saved';
  // "What did the studio pay for?"
  const isPaying =
    isOfBusiness && about.includes('payments') && by !== 'member' && leads.some((lead) => PAYING.includes(lead));
  if (about.includes('spending') || only.includes('repeated') || isPaying) return 'spending';
  const isAtMerchant = matches.some(({ kind }) => kind === 'merchant');
  const isIncome = about.includes('income') || matches.some(({ type }) => type === 'income');
  if (!isAtMerchant && (isIncome || !isOfBusiness)) return isIncome ? 'income' : 'spending';
  const { total } = (await useTool(runTool, sumMoney, filters)).data;
  return total.income > Math.max(total.spending, 0) ? 'income' : 'spending';
}

/**
 * "With cash" is from the accounts of that type, while a loan pays for nothing: what counts is whom one pays for it. Of another category
 * as well, there is nothing.
 */
export async function findAccounts(ask: Ask): Promise<Ask | undefined> {
  const { types, accounts: named, members, ...filters } = ask.filters;
  if (!types && !named) return ask;
  const { runTool } = ask;
  // What a bank holds is called cash, too.
  const search = { accounts: named, types: types?.map((type) => (type === 'depository' ? 'cash' : type)) };
  const { accounts } = (await useTool(runTool, listBalances, search)).data;
  // What paid a loan is known without it, too.
  const loans = accounts.length > 0 ? accounts : ask.matches.filter(({ kind }) => kind.startsWith('account'));
  if (loans.length === 0 || loans.some(({ type }) => type !== 'loan')) {
    const matches = ask.matches.map((match) =>
      match.kind === 'accountType' ? { ...match, kind: 'account' as const } : match,
    );
    // A type that the household lacks stays an id that nothing matches.
    const ids = accounts.length > 0 ? accounts.map(({ id }) => id) : types;
    return { ...ask, matches, filters: { ...filters, ...(members && { members }), accounts: ids } };
  }
  if (filters.categories) return undefined;
  // Sam's loan is Sam's, whoever pays it.
  const owned = members ? (await useTool(runTool, listBalances, { ...search, members })).data.accounts : [];
  const asked = owned.length > 0 ? { accounts: owned.map(({ id }) => id) } : { accounts: named, types };
  const { payees, categories, isForOthers } = (await useTool(runTool, findPayees, asked)).data;
  const isOther = ({ kind }: Ask['matches'][number]) =>
    !kind.startsWith('account') && !(kind === 'member' && owned.length > 0);
  return {
    ...ask,
    matches: [
      ...payees.map((payee) => ({ ...payee, kind: 'merchant' as const })),
      ...(payees.length > 0 ? [] : categories).map((category) => ({
        ...category,
        kind: 'category' as const,
        type: 'expense',
        isUsual: isForOthers,
      })),
      ...ask.matches.filter(isOther),
    ],
    filters: {
      ...filters,
      ...(members && owned.length === 0 && { members }),
      ...(payees.length > 0 && { merchants: payees.map(({ id }) => id) }),
      categories: categories.map(({ id }) => id),
    },
  };
}

/** The words for a side, with all that narrows it. */
export function toWords({ kind, matches, without, limits, filters }: MoneyAsk) {
  // A business has a profit, and saves nothing.
  const isOfBusiness = kind === 'saved' && filters.businesses !== undefined;
  const title = isOfBusiness ? 'Net income' : TITLES[kind];
  const [members, others] = partition(matches, (match) => match.kind === 'member');
  const who = describeNames(members);
  const payments = limits ? ` in payments${describeLimits(limits)}` : '';
  const phrase = describeNames(others, kind === 'income' ? INCOME_LEADS : {}) + without + payments;
  return {
    title: [title, joinNames(matches.map(({ name }) => name))].filter(Boolean).join(': '),
    phrase: phrase + who,
    /** The sentence about a sum. It never begins with a name, which might read as a block's key. */
    tell(amount: number, rest = '') {
      if (amount < 0 && kind !== 'income' && !isOfBusiness)
        return `${bold(-amount)}${rest} more ${kind === 'spending' ? 'came back than was spent' : 'was spent than earned'}${who}${phrase}`;
      return who || isOfBusiness
        ? `${title}${who}${phrase} came to ${bold(amount)}${rest}`
        : `You ${VERBS[kind]} ${bold(amount)}${rest}${phrase}`;
    },
  };
}

/** What belongs to all is nobody's: "Alex got no paychecks" would be false where they reach a joint account. */
export async function tellOfShared({ kind, matches, filters, runTool }: MoneyAsk, period: Period) {
  const members = matches.filter((match) => match.kind === 'member' && match.id !== SHARED);
  if (members.length === 0) return undefined;
  const { total } = (await useTool(runTool, sumMoney, { ...filters, ...toSpan(period), members: [SHARED], kind })).data;
  const shared = `shared ${TITLES[kind].toLowerCase()} of ${formatDollars(total[kind])}`;
  return total[kind] !== 0 && `For ${nameAll(members)}, that leaves out ${shared}.`;
}

const tellPlace = ({ merchant, date }: Pick<Payment, 'merchant' | 'date'>) =>
  `at ${toMarkdown(merchant)} on ${formatDay(date)}`;

export const tellOfOne = (payment: Pick<Payment, 'amount' | 'merchant' | 'date'>) =>
  `${bold(Math.abs(payment.amount))} ${tellPlace(payment)}`;

/** What narrows payments down. */
export type Search = Parameters<NonNullable<typeof findTransactions.takes>>[0];
export type Payment = Awaited<ReturnType<typeof findTransactions.run>>['data']['transactions'][number];

/** Where and how it was paid, and what for. */
export const describeOne = ({ account, category, member, notes, tags, ...payment }: Payment) =>
  [
    `${tellPlace(payment)}, with ${toMarkdown(account)}`,
    member && ` by ${toMarkdown(member)}`,
    `, for ${toMarkdown(category)}`,
    tags.length > 0 && `, tagged ${joinNames(tags.map(toMarkdown))}`,
    notes && ` (“${toMarkdown(notes)}”)`,
  ]
    .filter(Boolean)
    .join('');

/** For a next question about it. */
export const toOne = (payment: Payment) => ({
  one: `“${payment.merchant}”`,
  isPaid: true,
  detail: `${bold(Math.abs(payment.amount))} ${describeOne(payment)}.`,
});

/** Tells of accounts whose next file or login is awaited since the last payment: there may have been others. */
async function tellOfSilence({ runTool, today }: Ask, period: Period, { date: startDate }: Payment) {
  if (!period.startDate || startDate >= period.startDate || period.startDate > today) return undefined;
  const { data } = await useTool(runTool, sumMoney, { startDate, endDate: period.endDate }, true);
  const silence = findSilence(toRecords(period, data, today));
  return silence && `${silence}.`;
}

/** What wasn't in a period may have been at another time, or isn't known yet. */
export async function composeNone(ask: Ask, subject: string, sentences: Sentence[], search: Search, period: Period) {
  const { runTool } = ask;
  const [last] = (await useTool(runTool, findTransactions, { ...search, limit: 1 })).data.transactions;
  const told = last && [`The latest was ${tellOfOne(last)}.`, await tellOfSilence(ask, period, last)];
  const nothing = await composeNothing(runTool, subject, [...sentences, ...(told ?? [])]);
  return { ...nothing, detail: last && toOne(last).detail };
}

/** What was saved is made of all payments. */
export const toSearch = ({ kind, filters }: MoneyAsk): Search => ({
  ...filters,
  kind: kind === 'saved' ? undefined : kind,
});

export async function tellOfNothing(ask: MoneyAsk, period: Period) {
  const { phrase, title } = toWords(ask);
  const what = ask.kind === 'saved' ? 'income or spending' : ask.kind;
  const nothing = `I found no ${what}${phrase} ${describePeriod(period, ask.today)}.`;
  return composeNone(ask, title, [nothing, await tellOfShared(ask, period)], toSearch(ask), period);
}
