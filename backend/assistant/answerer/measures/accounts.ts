import { INVESTMENT_TYPE } from '../../../accounts/accountTypes.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { formatDollars, listBlock } from '../../blocks/blocks.ts';
import { listBalances } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import type { Match, NameKind } from '../../tools/lookUpName.ts';
import { difference } from '../../tools/readMoney.ts';
import type { Ask } from '../ask.ts';
import { describeNames, joinNames } from '../findNames.ts';
import { composeNothing } from '../records.ts';
import type { Part } from '../request.ts';
import { bold, compose, formatDay, listAmounts } from '../sentences.ts';
import { describePlaces, follow, HOME_LOANS, tellEach, toOwed } from './balancesOverTime.ts';
import { holdings } from './holdings.ts';
import { inWays, type Measure, type Way } from './measure.ts';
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

/** "When was Joint Checking last updated?" */
async function tellUpdate({ filters, runTool }: Ask) {
  const { data, blocks } = await useTool(runTool, listBalances, filters);
  const days = data.accounts.map(({ name, updatedOn }) => `${toMarkdown(name)} on ${formatDay(updatedOn)}`);
  return days.length > 0 ? compose('Accounts', [`Last updated: ${joinNames(days)}.`], blocks) : undefined;
}

/** "What's left?" and "minimum payments" say nothing of a balance unless it is of an account, or of debts. */
const HELD: Part[] = ['tell sum', 'tell held', 'about balances', 'rest left', 'by account'];
const OVER_TIME: Part[] = ['period', 'than', 'change', 'by anything'];

/** What is owned or owed has its own ways first, then what there is now, and how that has changed. */
export function ofAccounts(side: 'owned' | 'owed', shared: Part[], own: Way[]) {
  const about = side === 'owed' ? 'debts' : 'balances';
  const { answers, tell } = inWays(
    [...HELD, 'except', ...shared],
    [
      ...own,
      { answers: OF_THINGS, tell: async (ask) => tellNow(ask, side === 'owed') },
      {
        asks: ['tell when', ...OVER_TIME],
        answers: ['order most', 'order least', 'limits', 'sumLimits'],
        tell: async (ask) => follow(ask, side),
      },
    ],
  );
  return {
    names: ACCOUNT_NAMES,
    answers,
    tell: async (ask: Ask) => {
      const { minAmount: _, maxAmount: __, ...filters } = ask.filters;
      // "What's left?" is about the budget, and "what's left to pay?" about bills.
      const isOpen = (ask.rest !== undefined && ask.tell !== 'available') || ask.only.includes('unpaid');
      return isOpen && ask.matches.length === 0 && !ask.about.includes(about) ? undefined : tell({ ...ask, filters });
    },
  };
}

/** "How much is in checking?", "Which account has the most?" */
export const balances: Measure = {
  noun: 'balances',
  examples: ['How much money do I have?', 'Which account has the most?'],
  marks: ['about balances', 'only updated', 'tell held', 'by account'],
  own: ['account', 'accountType'],
  ...ofAccounts('owned', [], [{ asks: ['only updated'], answers: ['tell when'], tell: tellUpdate }]),
};

/** "What is my net worth made of?" */
async function tellParts({ filters, without, runTool }: Ask) {
  const { data, blocks } = await useTool(runTool, listBalances, filters);
  const { assets, owed, parts } = data;
  if (parts.length === 0) return composeNothing(runTool, 'Net worth', ['I found no balances.']);
  const list = (isOfOwed: boolean) =>
    listAmounts(
      parts.filter(({ isOwed }) => isOwed === isOfOwed),
      ({ balance }) => balance,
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
        answers: [...OVER_TIME, 'order most', 'order least', 'limits', 'sumLimits', 'tell when'],
        tell: (ask) => follow(ask, 'worth'),
      },
    ],
  ),
};
