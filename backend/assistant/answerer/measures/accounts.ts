import { uniq } from 'es-toolkit';
import { INVESTMENT_TYPE } from '../../../accounts/accountTypes.ts';
import { formatDollars, listBlock } from '../../blocks/blocks.ts';
import { toMarkdown } from '../../../notifications/markdown.ts';
import { listBalances, readNetWorth } from '../../tools/accounts.ts';
import { useTool } from '../../tools/defineTool.ts';
import { difference, sumDollars } from '../../tools/readMoney.ts';
import type { Answer } from '../../types.ts';
import type { Ask } from '../ask.ts';
import { describeNames } from '../findNames.ts';
import { composeNothing } from '../records.ts';
import { bold, compose, formatDay, listAmounts, tellCauses } from '../sentences.ts';
import { listOwed, OF_TERMS, tellPayoff, tellTerm } from './debts.ts';
import { tellLevels } from './levels.ts';
import { inWays, OVER_TIME, type Measure } from './measure.ts';
import { findSide, isOfCash, toSide, toWords } from './sides.ts';
import { tellWhetherCovered } from './covered.ts';
import { isPicked, OF_THINGS, tellThings } from './things.ts';

type Account = Awaited<ReturnType<typeof listBalances.run>>['data']['accounts'][number];

/** "Our checking" may be several accounts, of which three have a place in one sentence. */
const tellEach = (accounts: { name: string; balance: number }[]) =>
  [2, 3].includes(accounts.length) && `That is ${listAmounts(accounts, ({ balance }) => balance)}.`;

/** A balance as it has changed, or on the day on which it was highest: "How has our net worth changed in March?" */
const follow = async (ask: Ask) =>
  tellLevels(ask, async ({ startDate, endDate }, isDaily) => {
    const side = findSide(ask);
    const all = isOfCash(ask) ? { types: ['depository'] } : ask.about.includes('assets') && { isOwed: false };
    const search = { ...toSide(ask.filters, side), ...all, startDate, endDate, isDaily: isDaily || undefined };
    const { data, blocks } = await useTool(ask.runTool, readNetWorth, search);
    const { days = [], accounts = [], largestChanges = [], putIn = 0 } = data ?? {};
    const isOwed = side !== 'worth' && (days.at(-1)?.balance ?? 0) < 0;
    // A debt that shrinks is a gain for the net worth, and less of a debt.
    const toAmount = (balance: number) => (isOwed ? -balance + 0 : balance);
    const held = accounts.map(({ name, balance }) => ({ name, balance: toAmount(balance) }));
    const changes = largestChanges.map(({ name, change }) => ({ name, amount: toAmount(change) }));
    // "Why?" is told by what made it so.
    const whole = sumDollars(changes, ({ amount }) => amount);
    return {
      ...toWords(ask, isOwed ? 'owed' : side, accounts),
      points: days.map(({ date, balance }) => ({ date, amount: toAmount(balance) })),
      isCost: isOwed,
      causes: [
        tellEach(held),
        ask.change !== undefined &&
          putIn !== 0 &&
          `In that time, ${formatDollars(Math.abs(putIn))} was ${putIn > 0 ? 'put in' : 'taken out'}.`,
        changes.length > 1 && tellCauses(changes, ask.by ? whole : 0),
      ],
      parts: held.map(({ name, balance }) => ({ name, amount: balance })),
      blocks,
    };
  });

/** "Shared: Joint Checking ($8,412.37)." What belongs to all is nobody's. */
const listOwners = (accounts: Account[]) =>
  [...Map.groupBy(accounts, ({ owner }) => owner)].map(
    ([owner, held]) => `${toMarkdown(owner)}: ${listAmounts(held, ({ balance }) => balance)}.`,
  );

const THINGS = ['real_estate', 'vehicle', 'valuables'];

/** What is in the accounts now, or owed on them: "How much is in checking?", "How much of the house is ours?" */
async function tellNow(ask: Ask): Promise<Answer | undefined> {
  const { about, matches, by, order, tell, runTool } = ask;
  const asked = findSide(ask);
  // "What are our assets and liabilities?" asks for what it is made of.
  const isPart = by !== undefined || matches.length > 0 || about.includes('assets');
  if (asked === 'worth' && !isPart) return follow(ask);
  const filters = toSide(ask.filters, asked);
  const { data, blocks } = await useTool(runTool, listBalances, filters);
  const { accounts, assets, cash, owed } = data;
  if (accounts.length === 0) {
    // Without all of it, nothing was asked for.
    if (ask.excepted.length > 0) return undefined;
    const { place } = toWords(ask, asked);
    const others = (await useTool(runTool, listBalances, { ...filters, members: undefined })).data.accounts;
    // What is owed on a card that isn't here is unknown.
    const isOfType = ask.matches.length > 0 && ask.matches.every(({ kind }) => kind === 'accountType');
    const which = isOfType ? describeNames(ask.matches) : place;
    const nothing =
      asked === 'owed' && !isOfType
        ? `You owe nothing${place || ' on the accounts that are here'}.`
        : `I found no accounts${which}.`;
    return composeNothing(runTool, 'Accounts', [nothing, ...listOwners(others)]);
  }
  if (by === 'member') return compose('Accounts', listOwners(accounts));
  const isOwed = accounts.every((account) => account.isOwed);
  const side = isOwed ? 'owed' : asked;
  const isOfOne = (order ?? by) !== undefined && accounts.length === 1;
  // Of one alone none is the largest, nor is it split up, and one owes nothing on what one has.
  if ((isOfOne && matches.length > 0) || (side === 'owed' && !isOwed)) return undefined;
  if (isOfOne) return tellNow({ ...ask, order: undefined, by: undefined });
  const { subject, place, say: toSay } = toWords(ask, side, accounts);
  const say = toSay(true);
  const amount = { worth: difference(assets, owed), owed, owned: isOfCash(ask) ? cash : assets }[side];
  const figure = { amount, say, when: '', isLevel: true, isCost: side === 'owed' };
  if (side === 'worth') {
    const sentences = [
      `${say(amount)}: ${formatDollars(assets)} that you own, less ${formatDollars(owed)} that you owe.`,
      `By type that is ${listAmounts(data.parts, (part) => (part.isOwed ? -part.balance : part.balance))}.`,
    ];
    return { ...compose(subject, sentences, blocks), figure };
  }
  const isListed = isPicked(ask) || by !== undefined;
  // No money lies in a house, a debt is no large balance, and "How much money do we have?" is told of what is cash.
  const told = accounts.filter(
    (account) =>
      account.isOwed === isOwed &&
      (!isOfCash(ask) || (isListed ? !THINGS.includes(account.type) : account.type === 'depository')),
  );
  const things = (tell === 'count' ? accounts : told).map((account) => ({ ...account, amount: account.balance }));
  const whole = [
    `${say(amount)}.`,
    tellEach(told.filter(({ isCounted }) => isCounted)),
    !isOwed && assets > amount && `With everything else that you own it is ${bold(assets)}.`,
    !isOwed && owed > 0 && `You owe ${bold(owed)}.`,
  ];
  return tellThings(ask, {
    subject,
    noun: isOwed ? 'debt' : 'account',
    things,
    which: place,
    figure,
    whole: isListed ? undefined : whole,
    show: (shown) => (isListed ? listBlock('accounts', uniq(shown.map(({ id }) => id))) : blocks),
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
      asks: ['only extra', 'only supposed', 'only coming', 'only afterwards', 'later', 'tell when'],
      answers: [
        ...(['about payments', 'about spending', 'about goals', 'only reached', 'only covered', 'by month'] as const),
        ...(['tell rate', 'limits', 'sumLimits', 'pace', 'period', 'change', 'order first'] as const),
      ],
      tell: tellPayoff,
    },
    {
      asks: ['order first', ...OF_TERMS],
      answers: [
        ...(['about payments', 'about spending', 'about transfers', 'only covered'] as const),
        ...(['by account', 'by month', 'by year', 'period', ...OF_THINGS] as const),
      ],
      tell: tellTerm,
    },
    { asks: ['only covered', 'only afterwards'], answers: ['period', 'about means'], tell: tellWhetherCovered },
    { asks: ['by member'], answers: [], tell: tellNow },
    { answers: ['by account', ...OF_THINGS], tell: tellNow },
    { asks: OVER_TIME, answers: OF_THINGS, tell: follow },
  ],
);

/** Answers in the first way that fits. "When will we be debt-free?" has no other answer than that nothing is owed, if so. */
async function tellAny(ask: Ask) {
  const answer = await ways.tell(ask);
  const isOfDebts = ask.about.includes('debts') && findSide(ask) === 'owed' && !ask.isPast;
  const isOfNone = isOfDebts && (!answer || answer.isNothing) && (await listOwed(ask)).length === 0;
  return isOfNone ? tellNow({ ...ask, by: undefined, order: undefined }) : answer;
}

/** "Our equity" is that of the home, and what "our investments" were worth is what lay in their accounts. */
const HOME = { kind: 'accountType', id: 'real_estate', name: 'Real Estate' } as const;
const INVESTMENTS = { kind: 'accountType', id: INVESTMENT_TYPE, name: 'Investments' } as const;

const ofAccounts: Pick<Measure, 'names' | 'answers' | 'tell'> = {
  names: ['account', 'accountType', 'member', 'business'],
  answers: ways.answers,
  async tell(ask) {
    const { about, rest, matches, filters } = ask;
    if (matches.length > 0) {
      // What is left where nothing is owed is what there is.
      const isOwn = rest && (await listOwed(ask)).length === 0;
      return tellAny(isOwn ? { ...ask, rest: undefined } : ask);
    }
    const whole = about.includes('equity') ? HOME : about.includes('holdings') ? INVESTMENTS : undefined;
    if (whole) return ways.tell({ ...ask, matches: [whole], filters: { ...filters, types: [whole.id] } });
    // "What's left?" is about the budget, and "what's left to pay?" about bills.
    return findSide(ask) === 'owed' && !about.includes('debts') ? undefined : tellAny(ask);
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
