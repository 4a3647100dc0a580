import { uniq } from 'es-toolkit';
import { INVESTMENT_TYPE } from '../../../../accounts/accountTypes.ts';
import { toMarkdown } from '../../../../notifications/markdown.ts';
import { formatDollars } from '../../../blocks/blocks.ts';
import { listBalances } from '../../../tools/accounts.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import { lookUpName, type NameKind } from '../../../tools/lookUpName.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { SHARED } from '../../../tools/transactionFilters.ts';
import { describeNames, joinNames } from '../../findNames.ts';
import { describePeriod, shift, usualMonth, usualYear, type Period } from '../../periods.ts';
import { composeNothing } from '../../records.ts';
import { bold, describeLimits, formatDay, nameAll, type Sentence } from '../../sentences.ts';
import type { RunTool } from '../../../types.ts';
import type { Ask } from '../../ask.ts';

/** A tag called Vacation says better what that was than all travel. */
export const MONEY_NAMES: NameKind[] = [
  'tag',
  'group',
  'category',
  'merchant',
  'business',
  'account',
  'member',
  'note',
];

export const SHOWN_ROWS = 3;

/** What has an income as well as spending. */
export const EARNING: NameKind[] = ['account', 'member', 'business'];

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

const MOVING: Ask['about'] = ['payments', 'transfers', 'withdrawals', 'income', 'spending'];
const INTO = 'into to toward towards pay pays paid paying'.split(' ');

/**
 * Whether money came into the accounts that are named, or went out of them, whatever for: then it may have been moved. What is
 * paid with them is bought, and what comes back is a refund.
 */
export function findWay({ about, leads, only, tell, matches }: Ask): 'in' | 'out' | undefined {
  const isOfMore = matches.some(({ kind }) => kind !== 'account' && kind !== 'accountType' && kind !== 'member');
  if (isOfMore || only.includes('refunds') || leads.includes('with') || !about.some((each) => MOVING.includes(each)))
    return undefined;
  const isInto = leads.some((lead) => INTO.includes(lead));
  const isSpent = only.includes('bills') || (about.includes('spending') && !about.includes('payments'));
  if (leads.includes('from')) return isInto || isSpent ? undefined : 'out';
  return isInto || about.includes('transfers') || tell === 'paid' ? 'in' : undefined;
}

const PAYING = ['do', 'does', 'did'];

/** What came from a client is income, and what went to a shop is spending, also where one "got" something there. */
export async function findSide(ask: Ask): Promise<MoneyAsk['kind']> {
  const { about, only, change, by, tell, matches, leads, filters, runTool } = ask;
  const isOfBusiness = matches.some(({ kind }) => kind === 'business');
  // How a household or a business does is told by both sides.
  const isOfBoth =
    (change === 'state' || (isOfBusiness && !by && !tell)) &&
    about.length === 0 &&
    matches.every(({ kind }) => EARNING.includes(kind));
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

/** What is paid on a loan is spent on one of these. */
const LOAN_PAYMENTS: Partial<Record<string, string>> = {
  mortgage: 'mortgage',
  home_equity: 'mortgage',
  auto: 'car payment',
};

/** "With cash" is from the accounts of that type, while a loan pays for nothing. */
export async function findAccounts(ask: Ask): Promise<Ask | undefined> {
  const { types, accounts: named, ...filters } = ask.filters;
  if (!types && !named) return ask;
  // What a bank holds is called cash, too.
  const search = { accounts: named, types: types?.map((type) => (type === 'depository' ? 'cash' : type)) };
  const { accounts } = (await useTool(ask.runTool, listBalances, search)).data;
  // What investments make is what their prices do.
  const isHeld = accounts.length > 0 && accounts.every(({ type }) => type === INVESTMENT_TYPE);
  if (isHeld && ask.about.includes('income')) return undefined;
  const others = ask.matches.filter(({ kind }) => kind !== 'account' && kind !== 'accountType');
  if (accounts.length > 0 && accounts.every(({ type }) => type === 'loan')) {
    const names = uniq(accounts.map(({ subtype }) => LOAN_PAYMENTS[subtype] ?? 'loan repayment'));
    const found = await Promise.all(
      names.map((name) => useTool(ask.runTool, lookUpName, { name, kinds: ['category'] })),
    );
    const categories = found.flatMap(({ data }) => data.matches);
    return {
      ...ask,
      matches: [...categories, ...others],
      filters: { ...filters, categories: categories.map(({ id }) => id) },
    };
  }
  const matches = ask.matches.map((match) =>
    match.kind === 'accountType' ? { ...match, kind: 'account' as const } : match,
  );
  // A type that the household lacks stays an id that nothing matches.
  const ids = accounts.length > 0 ? accounts.map(({ id }) => id) : types;
  return { ...ask, matches, filters: { ...filters, accounts: ids } };
}

/** The words for a side, with all that narrows it. */
export function toWords({ kind, by, matches, without: excepted, limits }: MoneyAsk) {
  const without = `${excepted}${limits ? ` in payments${describeLimits(limits)}` : ''}`;
  // A business has a profit, and saves nothing.
  const isOfBusiness = kind === 'saved' && (by === 'business' || matches.some((match) => match.kind === 'business'));
  const title = isOfBusiness ? 'Net income' : TITLES[kind];
  const members = matches.filter((match) => match.kind === 'member');
  const others = matches.filter((match) => match.kind !== 'member');
  const who = describeNames(members);
  const phrase = describeNames(others, kind === 'income' ? INCOME_LEADS : {}) + without;
  return {
    title: matches.length > 0 ? `${title}: ${joinNames(matches.map(({ name }) => name))}` : title,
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
  const ofAll = { ...filters, ...toSpan(period), members: [SHARED], kind };
  const { total } = (await useTool(runTool, sumMoney, ofAll)).data;
  const what = `Shared ${TITLES[kind].toLowerCase()} of ${formatDollars(total[kind])}`;
  return total[kind] !== 0 && `${what} ${kind === 'saved' ? 'aren’t' : 'isn’t'} counted for ${nameAll(members)}.`;
}

export const tellOfOne = ({ amount, merchant, date }: { amount: number; merchant: string; date: string }) =>
  `${bold(Math.abs(amount))} at ${toMarkdown(merchant)} on ${formatDay(date)}`;

/** What narrows payments down. */
export type Search = Parameters<NonNullable<typeof findTransactions.takes>>[0];
export type Payment = Awaited<ReturnType<typeof findTransactions.run>>['data']['transactions'][number];

/** How it was paid, and what for. */
export const describeOne = ({ account, category, member, notes, tags }: Payment) =>
  [
    `, with ${toMarkdown(account)}`,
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
  detail: `${tellOfOne(payment)}${describeOne(payment)}.`,
});

/** What wasn't in a period may have been at another time. */
export async function composeNone(runTool: RunTool, subject: string, sentences: Sentence[], search?: Search) {
  const find = search && { ...search, limit: 1 };
  const [last] = find ? (await useTool(runTool, findTransactions, find)).data.transactions : [];
  const nothing = await composeNothing(runTool, subject, [...sentences, last && `The latest was ${tellOfOne(last)}.`]);
  return { ...nothing, detail: last && toOne(last).detail };
}

export async function tellOfNothing(ask: MoneyAsk, period: Period) {
  const { phrase, title } = toWords(ask);
  const { kind, matches, filters, runTool } = ask;
  const what = kind === 'saved' ? 'income or spending' : kind;
  const nothing = [
    `I found no ${what}${phrase} ${describePeriod(period, ask.today)}.`,
    await tellOfShared(ask, period),
  ];
  return composeNone(
    runTool,
    title,
    nothing,
    kind !== 'saved' && matches.length > 0 ? { ...filters, kind } : undefined,
  );
}
