import { partition, uniq } from 'es-toolkit';
import { INVESTMENT_TYPE } from '../../../accounts/accountTypes.ts';
import { formatDollars, listBlock } from '../../blocks/blocks.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { listBalances, readNetWorth } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import type { Ask } from '../ask.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, formatDay, listAmounts, tellCauses } from '../sentences.ts';
import { listOwed, OF_TERMS, tellPayoff, tellTerm } from './debts.ts';
import { tellLevels } from './levels.ts';
import { inWays, OVER_TIME, type Measure } from './measure.ts';
import { findSide, isOfCash, tellEach, toSide, toWords } from './sides.ts';
import { tellWhetherCovered } from './spendable.ts';
import { isPicked, OF_THINGS, tellThings } from './things.ts';

/** A balance as it has changed, or on the day on which it was highest: "How has our net worth changed in March?" */
const follow = async (ask: Ask) =>
  tellLevels(ask, async ({ startDate, endDate }, isDaily) => {
    const side = findSide(ask);
    const all = ask.about.includes('assets') && ask.matches.length === 0 ? { isOwed: false } : {};
    const own = isOfCash(ask) ? { types: ['depository'] } : all;
    const search = { ...toSide(ask.filters, side), ...own, startDate, endDate, isDaily: isDaily || undefined };
    const { data, blocks } = await useTool(ask.runTool, readNetWorth, search);
    const isOwed = side !== 'worth' && (data?.last.balance ?? 0) < 0;
    // A debt that shrinks is a gain for the net worth, and less of a debt.
    const changes = data?.largestChanges.map(({ name, change }) => ({ name, amount: isOwed ? -change : change })) ?? [];
    // "Why?" is told by what made it so.
    const whole = sumDollars(changes, ({ amount }) => amount);
    const parts = ask.by ? changes.filter(({ amount }) => amount * whole > 0) : changes;
    return {
      ...toWords(ask, isOwed, data?.accounts),
      points: (data?.days ?? []).map(({ date, balance }) => ({ date, amount: isOwed ? -balance + 0 : balance })),
      isCost: isOwed,
      causes: [
        side !== 'worth' && tellEach(ask, data?.accounts ?? []),
        parts.length > 1 && tellCauses(parts, ask.by ? whole : 0),
      ],
      parts,
      blocks,
    };
  });

const THINGS = ['real_estate', 'vehicle', 'valuables'];

/** "Whose is it?", "Shared: Joint Checking ($8,412.37)." What belongs to all is nobody's. */
async function tellOwners(ask: Ask, nothing?: string) {
  const { members: _, ...filters } = toSide(ask.filters, findSide(ask));
  const isNamed = ask.matches.some(({ kind }) => kind !== 'member');
  const accounts = isNamed ? (await useTool(ask.runTool, listBalances, filters)).data.accounts : [];
  const owners = [...Map.groupBy(accounts, ({ owner }) => owner)].map(
    ([owner, held]) => `${toMarkdown(owner)}: ${listAmounts(held, ({ balance }) => balance)}.`,
  );
  if (nothing) return composeNothing(ask.runTool, 'Accounts', [nothing, ...owners]);
  return owners.length > 0 ? compose('Accounts', owners) : undefined;
}

/** What is in the accounts now, or owed on them: "How much is in checking?", "How much of the house is ours?" */
async function tellNow(ask: Ask) {
  const { about, matches, by, runTool } = ask;
  const side = findSide(ask);
  // "What are our assets and liabilities?"
  const isPart = by !== undefined || matches.length > 0 || about.includes('assets');
  if (side === 'worth' && !isPart) return follow(ask);
  const { data, blocks } = await useTool(runTool, listBalances, toSide(ask.filters, side));
  const { accounts, assets, cash, owed } = data;
  const isOwed = accounts.length > 0 ? accounts.every((account) => account.isOwed) : side === 'owed';
  const { subject, place, say: toSay } = toWords(ask, isOwed, accounts);
  const say = toSay(true);
  if (accounts.length === 0)
    return tellOwners(ask, isOwed ? `You owe nothing${place}.` : `I found no accounts${place}.`);
  if (side === 'worth') {
    const amount = difference(assets, owed);
    const [debts, owned] = partition(data.parts, (part) => part.isOwed);
    const sentences = [
      `${say(amount)}: ${formatDollars(assets)} that you own, less ${formatDollars(owed)} that you owe.`,
      assets !== 0 && `You own ${listAmounts(owned, ({ balance }) => balance)}.`,
      owed !== 0 && `You owe ${listAmounts(debts, ({ balance }) => balance)}.`,
    ];
    return { ...compose(subject, sentences, blocks), figure: { amount, say, when: '', isLevel: true } };
  }
  // Of one alone none is the largest, nor is it split up, and one owes nothing on what one has.
  if (((ask.order ?? by) && accounts.length === 1) || (about.includes('debts') && !isOwed)) return undefined;
  const isListed = isPicked(ask) || by !== undefined;
  const isOfMoney = isOfCash(ask) && about.length === 0 && !isListed;
  const amount = isOwed ? owed : isOfCash(ask) ? cash : assets;
  // No money lies in a house, a debt is no large balance, and "How much money do we have?" is told of what is cash.
  const told = accounts.filter(
    ({ type, ...each }) =>
      each.isOwed === isOwed &&
      (isOwed || about.includes('assets') || (isOfMoney ? type === 'depository' : !THINGS.includes(type))),
  );
  const things = told.length > 0 && ask.tell !== 'count' ? told : accounts;
  return tellThings(ask, {
    subject,
    noun: isOwed ? 'debt' : 'account',
    things: things.map((account) => ({ ...account, amount: account.balance })),
    which: place,
    figure: { amount, say, when: '', isLevel: true, isCost: isOwed },
    whole: isListed
      ? undefined
      : [
          `${say(amount)}.`,
          tellEach(ask, told),
          !isOwed && assets !== amount && `With everything else that you own it is ${bold(assets)}.`,
          !isOwed && owed !== 0 && `You owe ${bold(owed)}.`,
        ],
    show: (shown) => listBlock('accounts', uniq((isListed ? shown : accounts).map(({ id }) => id))),
  });
}

/** "When was Joint Checking last updated?" */
async function tellUpdate({ filters, runTool }: Ask) {
  const { data, blocks } = await useTool(runTool, listBalances, filters);
  const days = listAmounts(data.accounts, ({ updatedOn }) => formatDay(updatedOn));
  return days ? compose('Accounts', [`Last updated: ${days}.`], blocks) : undefined;
}

const ways = inWays(
  [
    ...(['tell sum', 'tell held', 'rest left', 'only unpaid', 'except'] as const),
    ...(['about balances', 'about assets', 'about debts', 'about worth', 'about equity', 'about holdings'] as const),
  ],
  [
    { asks: ['only updated'], answers: ['tell when'], tell: tellUpdate },
    {
      asks: ['only extra', 'only supposed', 'only coming', 'tell when'],
      answers: [
        ...(['about payments', 'about spending', 'about goals', 'only reached', 'only covered', 'by month'] as const),
        ...(['tell average', 'tell rate', 'limits', 'sumLimits', 'count', 'period', 'later', 'change'] as const),
        ...(['order first', 'about saving', 'pace', 'only afterwards'] as const),
      ],
      tell: tellPayoff,
    },
    {
      asks: ['order first', ...OF_TERMS],
      answers: ['about', 'only covered', 'by account', 'by month', 'by year', 'period', ...OF_THINGS],
      tell: tellTerm,
    },
    {
      asks: ['only covered', 'only afterwards'],
      answers: ['period', 'about means'],
      // "Enough for the mortgage" is enough for the next payment.
      tell: async (ask) => (ask.about.includes('debts') ? tellWhetherCovered(ask) : undefined),
    },
    { asks: ['by member'], answers: [], tell: tellOwners },
    { answers: ['by account', ...OF_THINGS], tell: tellNow },
    { asks: OVER_TIME, answers: OF_THINGS, tell: follow },
  ],
);

/** "Our equity" is that of the home, and what "our investments" were worth is what lay in their accounts. */
const HOME = { kind: 'accountType', id: 'real_estate', name: 'Real Estate' } as const;
const INVESTMENTS = { kind: 'accountType', id: INVESTMENT_TYPE, name: 'Investments' } as const;

const ofAccounts: Pick<Measure, 'names' | 'answers' | 'tell'> = {
  names: ['account', 'accountType', 'member', 'business'],
  answers: ways.answers,
  async tell(ask) {
    const { about, rest, matches, filters } = ask;
    if (matches.length > 0 && rest && !about.includes('debts')) {
      const owed = await listOwed(ask);
      // What is left where nothing is owed is what there is, and of a card what can still be spent.
      if (owed.length === 0) return ways.tell({ ...ask, rest: undefined });
      if (about.includes('spending') && owed.every(({ type }) => type === 'credit'))
        return tellTerm({ ...ask, tell: 'available' });
    }
    if (matches.length > 0) return ways.tell(ask);
    const whole = about.includes('equity') ? HOME : about.includes('holdings') ? INVESTMENTS : undefined;
    if (whole) return ways.tell({ ...ask, matches: [whole], filters: { ...filters, types: [whole.id] } });
    // "What's left?" is about the budget, and "what's left to pay?" about bills.
    return findSide(ask) === 'owed' && !about.includes('debts') ? undefined : ways.tell(ask);
  },
};

/** "How much is in checking?", "Which account has the most?" */
export const balances: Measure = {
  noun: 'balances',
  examples: ['How much money do I have?', 'Which account has the most?'],
  marks: ['about balances', 'about assets', 'only updated', 'tell held', 'by account', 'by member'],
  own: ['account', 'accountType'],
  ...ofAccounts,
};

/** What is owed, and on which terms: "What's left on the mortgage?", "my second largest debt" */
export const debts: Measure = {
  noun: 'debts',
  examples: ['How much do I owe?', 'What is my largest debt?'],
  marks: ['about debts', 'only unpaid', 'only extra', 'only supposed', 'rest left', ...OF_TERMS],
  ...ofAccounts,
};

/** What is owned less what is owed */
export const netWorth: Measure = {
  noun: 'the net worth',
  examples: ['How has my net worth changed this year?', 'How much home equity do I have?'],
  marks: ['about worth', 'about equity'],
  ...ofAccounts,
};
