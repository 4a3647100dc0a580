import { partition, sortBy } from 'es-toolkit';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars } from '../../blocks/blocks.ts';
import { listBalances } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { readDebtPlan } from '../../tools/readDebtPlan.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import type { Ask } from '../ask.ts';
import { joinNames } from '../findNames.ts';
import { bold, compose, formatMonth, nameAll } from '../sentences.ts';
import { ofAccounts } from './accounts.ts';
import { toOwed } from './balancesOverTime.ts';
import type { Measure } from './measure.ts';
import { tellWhetherCovered, toPrice } from './spendable.ts';
import { OF_THINGS, tellThings } from './things.ts';

const TERMS = [
  { asked: 'rate', key: 'interestRate', noun: 'interest rate' },
  { asked: 'limit', key: 'creditLimit', noun: 'credit limit' },
  { asked: 'available', key: 'availableCredit', noun: 'available credit' },
  { asked: 'minimum', key: 'minimumPayment', noun: 'minimum payment' },
  { asked: 'used', key: 'usedCredit', noun: 'share of the credit limit in use' },
] as const;

const OF_TERMS = TERMS.map(({ asked }) => `tell ${asked}` as const);

/** What a lender asks: "What's the interest rate on my mortgage?", "Which card has the highest limit?", "Which debt should I pay first?" */
async function tellTerm(ask: Ask) {
  const isOfFirst = ask.order === 'first';
  const term = TERMS.find(({ asked }) => asked === (isOfFirst ? 'rate' : ask.tell));
  const { accounts } = (await useTool(ask.runTool, listBalances, { ...toOwed(ask.filters), isOwed: true })).data;
  if (accounts.length === 0 || !term) return undefined;
  const { key, noun } = term;
  const unit = key === 'interestRate' || key === 'usedCredit' ? 'percent' : undefined;
  const ranked = sortBy(accounts, [(account) => (account[key] ?? 0) * (isOfFirst ? -1 : 1)]);
  const known = ranked.flatMap(({ name, balance, creditLimit, [key]: amount }) => {
    if (amount === null) return [];
    const text = isOfFirst
      ? `${toMarkdown(name)} (${bold(amount, unit)} on ${formatDollars(balance)})`
      : `${bold(amount, unit)} for ${toMarkdown(name)}`;
    return { name, amount, balance, limit: creditLimit ?? 0, text };
  });
  const [one, another] = known;
  if (!one) {
    return compose('Accounts', [
      `I know of no ${noun} for ${nameAll(accounts)}. You can enter it on the account’s page.`,
    ]);
  }
  const sumOf = (key: 'amount' | 'balance' | 'limit') => sumDollars(known, (each) => each[key]);
  const isOfUse = key === 'usedCredit';
  // Rates add up to nothing.
  const sum = isOfUse
    ? Math.round((1000 * sumOf('balance')) / sumOf('limit')) / 10
    : unit
      ? undefined
      : sumOf('amount');
  const all = another ? sum : one.amount;
  const of = another ? '' : ` for ${toMarkdown(one.name)}`;
  const say = (amount: number, rest = '') => `The ${noun}${of} is ${bold(amount, unit)}${rest}`;
  return tellThings(ask, {
    subject: 'Accounts',
    noun,
    things: known,
    unit,
    figure: all === undefined ? undefined : { amount: all, unit, say, when: '', isLevel: true },
    whole: [
      `${isOfFirst ? (another ? 'From the highest interest rate to the lowest:' : 'Interest rate:') : `The ${noun} is`} ${joinNames(known.map(({ text }) => text))}.`,
      another && sum !== undefined && `That is ${bold(sum, unit)} in all.`,
    ],
  });
}

/** Where nobody says how much more is paid, this shows what it would do. */
const EXTRA = 100;

/** "When is the car loan paid off?", "Will it be gone by summer?", "What if I pay $100 more a month?" */
async function tellPayoff(ask: Ask) {
  const { about, only, change, isPast, filters, runTool } = ask;
  const isOfMore = only.includes('extra');
  const isOfEnd = about.includes('debts') && (ask.tell === 'when' || ask.tell === 'rate' || change === 'less');
  if (isPast || !(isOfEnd || isOfMore)) return undefined;
  const { accounts } = (await useTool(runTool, listBalances, { ...toOwed(filters), isOwed: true })).data;
  if (accounts.length === 0) return undefined;
  const search = { accounts: accounts.map(({ id }) => id) };
  const { data } = await useTool(runTool, readDebtPlan, search);
  const [known, unknown] = partition(data.debts, ({ paidOffOn }) => paidOffOn !== null);
  const tell = (debts: typeof known) =>
    `you pay off ${joinNames(debts.map(({ name, paidOffOn }) => `${toMarkdown(name)} in ${formatMonth(paidOffOn ?? '')}`))}`;
  const extra = toPrice(ask) ?? EXTRA;
  const more = isOfMore ? (await useTool(runTool, readDebtPlan, { ...search, extra })).data : undefined;
  const saved = more && difference(data.interest, more.interest);
  return compose('What you owe', [
    more !== undefined &&
      more.debtFreeDate !== null &&
      `With ${formatDollars(extra)} more a month, ${tell(more.debts)}${saved ? `, and save ${bold(saved)} of interest` : ''}.`,
    known.length > 0 && `As planned, ${tell(known)}, with ${formatDollars(data.interest)} of interest until then.`,
    unknown.length > 0 && `I can't tell when for ${nameAll(unknown)}.`,
  ]);
}

/** What is owed, and on which terms: "What's left on the mortgage?", "my second largest debt" */
export const debts: Measure = {
  noun: 'debts',
  examples: ['How much do I owe?', 'What is my largest debt?'],
  marks: ['about debts', 'only unpaid', 'only extra', 'rest left', ...OF_TERMS],
  ...ofAccounts(
    'owed',
    ['about debts', 'only unpaid'],
    [
      {
        asks: ['only extra', 'only coming', 'tell when'],
        answers: [
          ...(['tell average', 'tell rate', 'by month', 'limits', 'sumLimits', 'count', 'period', 'later'] as const),
          ...(['change', 'order first', 'only covered'] as const),
          ...(['about saving', 'about payments', 'about spending'] as const),
        ],
        tell: tellPayoff,
      },
      {
        asks: ['order first', ...OF_TERMS],
        answers: ['only covered', 'about payments', 'about spending', ...OF_THINGS],
        tell: tellTerm,
      },
      { asks: ['only covered'], answers: ['period', 'about means'], tell: tellWhetherCovered },
    ],
  ),
};
