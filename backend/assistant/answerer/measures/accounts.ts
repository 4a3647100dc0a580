import { partition, sortBy, sumBy } from 'es-toolkit';
import { INVESTMENT_TYPE } from '../../../accounts/accountTypes.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars, listBlock } from '../../blocks/blocks.ts';
import { listBalances } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { Match, NameKind } from '../../tools/lookUpName.ts';
import { readDebtPlan } from '../../tools/readDebtPlan.ts';
import { difference } from '../../tools/readMoney.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { composeNothing } from '../records.ts';
import type { Part } from '../request.ts';
import { bold, compose, formatDay, formatMonth } from '../sentences.ts';
import { describePlaces, follow, HOME_LOANS, tellEach, toOwed } from './balancesOverTime.ts';
import { holdings } from './holdings.ts';
import { inWays, type Measure, type Way } from './measure.ts';
import { tellHowLong, tellWhetherCovered, toPrice } from './spendable.ts';
import { isPicked, OF_THINGS, tellThings } from './things.ts';

const ACCOUNTS: NameKind[] = ['account', 'accountType'];
const ACCOUNT_NAMES: NameKind[] = [...ACCOUNTS, 'member', 'business'];
const THINGS = ['real_estate', 'vehicle', 'valuables'];
const HOMES = ['real_estate', 'primary_home'];

/** What is in the accounts now, or owed on them. */
async function tellNow(ask: Ask, isOfDebts: boolean) {
  const { about, matches, filters, runTool } = ask;
  const search = isOfDebts ? { ...toOwed(filters), isOwed: true } : filters;
  const { data } = await useTool(runTool, listBalances, search);
  const { accounts, assets, cash, owed } = data;
  const isListed = isPicked(ask) || ask.by !== undefined;
  const isOnlyOwed = accounts.every(({ isOwed }) => isOwed);
  const isOfSome = !isListed && matches.length > 0 && matches.every(({ kind }) => ACCOUNTS.includes(kind));
  // What is owed "on the house" is owed on its loan.
  const [one, ...others] = isOfSome ? accounts : [];
  const places: Match[] = one && others.length === 0 ? [{ kind: 'account', id: one.id, name: one.name }] : matches;
  const phrase = describePlaces({ ...ask, matches: places }, isOnlyOwed);
  // "What's left?" may be said of other things, and of one account alone none is the largest.
  if ((isOfDebts && !about.includes('debts') && accounts.length === 0) || (ask.order && accounts.length === 1))
    return undefined;
  if (accounts.length === 0) {
    const where = describeNames(matches, { account: 'in', member: 'of', business: 'of' });
    return composeNothing(runTool, 'Accounts', [
      isOfDebts ? `You owe nothing${phrase}.` : `You have no accounts${where} here.`,
    ]);
  }
  const owned = accounts.filter(({ isOwed }) => !isOwed);
  const money = owned.filter(({ type }) => !THINGS.includes(type));
  // No money lies in a house, and a debt is no large balance.
  const ranked = [ask.by === 'account' ? money : [], owned].find((each) => each.length > 0) ?? accounts;
  // "What's in the 401(k)?" asks for what it holds, as far as that is known.
  const isOfInvestments = ask.tell === 'held' && accounts.every(({ type }) => type === INVESTMENT_TYPE);
  const held = isOfInvestments && !isListed ? await holdings.tell({ ...ask, about: ['holdings'] }) : undefined;
  if (held && !held.isNothing) return held;
  // "How much do we have?" and "our balance" mean what can be spent.
  const isOfHousehold = matches.length === 0 && ask.excepted.every(({ kind }) => kind === 'member');
  const isOfCash = isOfHousehold && !isOnlyOwed && !isListed;
  const place = isOfCash ? ` in cash accounts${phrase}` : phrase || (isOnlyOwed ? ' in all' : ' in your accounts');
  const say = (amount: number, rest = '') => `You ${isOnlyOwed ? 'owe' : 'have'} ${bold(amount)}${rest}${place}`;
  const amount = isOnlyOwed ? owed : isOfCash ? cash : assets;
  const rest = isOnlyOwed || accounts.every(({ isOwed }) => !isOwed) ? '.' : `, and you owe ${bold(owed)}.`;
  // Beside the cash there may be more.
  const isPart = isOfCash && cash !== assets;
  return tellThings(ask, {
    subject: isOnlyOwed ? 'What you owe' : joinNames(matches.map(({ name }) => name)) || 'Accounts',
    noun: isOnlyOwed && isListed ? 'debt' : 'account',
    things: (isListed ? ranked : accounts).map((account) => ({ ...account, amount: account.balance })),
    which: phrase,
    figure: { amount, say, when: '', isLevel: true },
    whole: isListed
      ? undefined
      : isPart
        ? [`${say(cash)}.`, `With everything else that you own it is ${bold(assets)}${rest}`]
        : [`${say(amount)}${rest}`],
    notes: [
      isListed && accounts.length > 1 && (isOnlyOwed || !isPicked(ask)) && `${say(amount)}.`,
      isOfSome && tellEach(ask, accounts),
    ],
    show: (shown) =>
      listBlock(
        'accounts',
        shown.map(({ id }) => id),
      ),
  });
}

const TERMS = [
  { asked: 'rate', key: 'interestRate', noun: 'interest rate' },
  { asked: 'limit', key: 'creditLimit', noun: 'credit limit' },
  { asked: 'available', key: 'availableCredit', noun: 'available credit' },
  { asked: 'minimum', key: 'minimumPayment', noun: 'minimum payment' },
  { asked: 'used', key: 'usedCredit', noun: 'share of the credit limit in use' },
] as const;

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
    const names = joinNames(accounts.map(({ name }) => toMarkdown(name)));
    return compose('Accounts', [`I know of no ${noun} for ${names}. You can enter it on the account’s page.`]);
  }
  const sumOf = (key: 'amount' | 'balance' | 'limit') => sumBy(known, (each) => Math.round(each[key] * 100)) / 100;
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

/** "When was Joint Checking last updated?" */
async function tellUpdate({ filters, runTool }: Ask) {
  const { data, blocks } = await useTool(runTool, listBalances, filters);
  const days = data.accounts.map(({ name, updatedOn }) => `${toMarkdown(name)} on ${formatDay(updatedOn)}`);
  return days.length > 0 ? compose('Accounts', [`Last updated: ${joinNames(days)}.`], blocks) : undefined;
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
    unknown.length > 0 && `I can't tell when for ${joinNames(unknown.map(({ name }) => toMarkdown(name)))}.`,
  ]);
}

/** "What's left?" and "minimum payments" say nothing of a balance unless it is of an account, or of debts. */
const HELD: Part[] = ['tell sum', 'tell held', 'about balances', 'rest left', 'by account'];
const OVER_TIME: Part[] = ['period', 'than', 'change', 'by anything'];

const ofAccounts = (side: 'owned' | 'owed') => {
  const isOfDebts = side === 'owed';
  const { answers, tell } = inWays(
    [...HELD, 'except', ...(isOfDebts ? (['about debts', 'only unpaid'] as const) : [])],
    [
      { asks: ['only updated'], answers: ['tell when'], tell: tellUpdate },
      {
        asks: ['tell lasting'],
        answers: ['order latest', 'about saving', 'about income', 'by month'],
        tell: tellHowLong,
      },
      ...(isOfDebts
        ? [
            {
              asks: ['only extra'],
              answers: [
                ...(['tell when', 'tell average', 'tell rate', 'by month', 'limits', 'sumLimits', 'count'] as const),
                ...(['change', 'order first', 'only covered', 'only coming'] as const),
                ...(['about saving', 'about payments', 'about spending'] as const),
              ],
              tell: tellPayoff,
            } satisfies Way,
            {
              asks: ['tell when', 'only coming'],
              answers: ['change less', 'tell rate', 'only covered', 'later', 'period'],
              tell: tellPayoff,
            } satisfies Way,
          ]
        : []),
      {
        asks: ['order first', ...TERMS.map(({ asked }) => `tell ${asked}` as const)],
        answers: ['only covered', 'about payments', 'about spending', ...OF_THINGS],
        tell: tellTerm,
      },
      ...(isOfDebts ? [{ asks: ['only covered'], answers: ['period'], tell: tellWhetherCovered } satisfies Way] : []),
      { answers: OF_THINGS, tell: (ask) => tellNow(ask, isOfDebts) },
      // "When was there less than $6,000?"
      { asks: ['tell when'], answers: ['limits', 'period'], tell: (ask) => follow(ask, side) },
      {
        asks: OVER_TIME,
        answers: ['order most', 'order least', 'sumLimits', 'tell when'],
        tell: (ask) => follow(ask, side),
      },
    ],
  );
  return {
    answers,
    tell: async (ask: Ask) => {
      const { minAmount: _, maxAmount: __, ...filters } = ask.filters;
      // "What's left?" is about the budget, and "what's left to pay?" about bills.
      const isOpen = (ask.rest !== undefined && ask.tell !== 'available') || ask.only.includes('unpaid');
      if (ask.matches.length === 0 && !ask.about.includes(isOfDebts ? 'debts' : 'balances') && isOpen) return undefined;
      return tell({ ...ask, filters });
    },
  };
};

/** What is owed, and on which terms: "What's left on the mortgage?", "my second largest debt" */
export const debts: Measure = {
  noun: 'debts',
  examples: ['How much do I owe?', 'What is my largest debt?'],
  marks: [
    'about debts',
    'only unpaid',
    'only extra',
    'rest left',
    'tell rate',
    'tell limit',
    'tell available',
    'tell minimum',
    'tell used',
  ],
  names: ACCOUNT_NAMES,
  ...ofAccounts('owed'),
};

/** "How much is in checking?", "Which account has the most?" */
export const balances: Measure = {
  noun: 'balances',
  examples: ['How much money do I have?', 'Which account has the most?'],
  marks: ['about balances', 'only updated', 'tell held', 'tell lasting', 'by account'],
  names: ACCOUNT_NAMES,
  own: ['account', 'accountType'],
  ...ofAccounts('owned'),
};

/** "What is my net worth made of?" */
async function tellParts({ filters, without, runTool }: Ask) {
  const { data, blocks } = await useTool(runTool, listBalances, filters);
  const { assets, owed, parts } = data;
  if (parts.length === 0) return composeNothing(runTool, 'Net worth', ['I found no balances.']);
  const list = (isOfOwed: boolean) =>
    joinNames(
      parts
        .filter(({ isOwed }) => isOwed === isOfOwed)
        .map(({ name, balance }) => `${name} (${formatDollars(balance)})`),
    );
  return compose(
    'Net worth',
    [
      `Your net worth${without} is ${bold(difference(assets, owed))}: ${formatDollars(assets)} that you own, less ${formatDollars(owed)} that you owe.`,
      assets !== 0 && `You own ${list(false)}.`,
      owed !== 0 && `You owe ${list(true)}.`,
    ],
    blocks,
  );
}

/** The part of the homes that is paid for. */
const tellEquity = async (ask: Ask) =>
  ask.matches.every(({ id }) => HOMES.includes(id))
    ? tellParts({ ...ask, filters: { types: ['real_estate', ...HOME_LOANS] }, without: ' in real estate' })
    : undefined;

/** What is owned less what is owed, and how that has changed. */
export const netWorth: Measure = {
  noun: 'the net worth',
  examples: [
    'How has my net worth changed this year?',
    'What is my net worth made of?',
    'How much home equity do I have?',
  ],
  marks: ['about worth', 'about equity'],
  names: ACCOUNT_NAMES,
  ...inWays(
    ['tell sum', 'tell held', 'except', 'about worth'],
    [
      { asks: ['about equity'], answers: [], tell: tellEquity },
      { asks: ['by anything'], answers: [], tell: tellParts },
      {
        answers: [...OVER_TIME, 'order most', 'order least', 'sumLimits', 'tell when'],
        tell: (ask) => follow(ask, 'worth'),
      },
    ],
  ),
};
