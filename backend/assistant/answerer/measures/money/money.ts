import { partition, uniq, uniqBy } from 'es-toolkit';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import { lookUpName, type Match, type NameKind } from '../../../tools/lookUpName.ts';
import { toWords } from '../../../tools/names.ts';
import { DIMENSIONS, type Dimension } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { DAYS, SHARED } from '../../../tools/transactionFilters.ts';
import type { Ask } from '../../ask.ts';
import { UNITS } from '../../calendarWords.ts';
import type { Part } from '../../request.ts';
import { findCategory } from '../findCategory.ts';
import { inWays, type Measure } from '../measure.ts';
import { addUp } from './addUp.ts';
import { findPayments, tellPayments } from './payments.ts';
import { EARNING, findAccounts, findSide, findWay, MONEY_NAMES, type MoneyAsk } from './side.ts';
import { average, tellByTime } from './time.ts';

const toParts = (names: readonly Dimension[]) => names.map((each) => `by ${each}` as const);
const isTime = (name: Dimension) => UNITS.some((unit) => unit === name);
const [BY_TIME = [], BY_RECORD = []]: Part[][] = partition(DIMENSIONS, isTime).map(toParts);
const RANK: Part[] = ['order most', 'order least', 'order worst', 'order best'];
const PICKED: Part[] = [...RANK, 'place', 'count', 'tell sum'];
const SIDES: Part[] = ['about payments', 'about spending', 'about income', 'about saving'];
const OF_PAYMENTS: Part[] = ['tell when', 'only pending', 'only refunds', 'only repeated', 'only unreviewed'];
const LISTED: Part[] = ['tell paid', 'tell count', 'tell list', 'tell often', 'order latest', 'order first', 'limits'];

async function ofPayments({ kind, ...ask }: MoneyAsk) {
  const { tell, only, matches } = ask;
  // A house is bought once, and what was spent on it since is something else.
  const isOfHome = tell === 'when' && !ask.order && matches.some((match) => match.kind === 'group');
  // "Did we pay?" doesn't say whom.
  const isOfNobody =
    tell === 'paid' && kind === 'spending' && !only[0] && matches.every((match) => match.kind === 'member');
  // What was saved has no payments.
  if (kind === 'saved' || isOfHome || isOfNobody) return undefined;
  return tellPayments(ask, await findPayments({ ...ask, kind }));
}

/** Whatever narrows the transactions down goes to the tools, so every way can be asked for it. */
const ways = inWays<MoneyAsk>(
  [
    ...SIDES,
    ...DAYS.map((days) => `only ${days}` as const),
    ...(['only new', 'only pending', 'only sincePayday', 'only flexible', 'only bills', 'only unbilled'] as const),
    ...(['about transfers', 'limits', 'period', 'except'] as const),
  ],
  [
    {
      asks: BY_TIME,
      answers: [...PICKED, 'tell count', 'tell average', 'tell when', 'change any', 'change state', 'sumLimits'],
      tell: tellByTime,
    },
    // "How is the business doing?", "How did we do in May?"
    {
      asks: ['by business', 'change state'],
      answers: ['tell sum'],
      tell: addUp,
    },
    { asks: ['tell average'], answers: ['tell sum', 'sumLimits'], tell: average },
    {
      asks: [...OF_PAYMENTS, ...LISTED, ...RANK],
      answers: [...PICKED, ...BY_TIME, 'only unassigned', 'tell held'],
      tell: ofPayments,
    },
    { asks: ['by payment'], answers: ['tell held', 'count'], tell: ofPayments },
    // "Where did we get gas last?", "Which shops gave us money back?"
    {
      asks: ['order latest', 'order first', 'only refunds'],
      answers: ['tell sum', 'tell paid', 'tell held', ...BY_RECORD, 'by anything'],
      tell: ofPayments,
    },
    { answers: [...PICKED, ...BY_RECORD, 'by anything', 'order often', 'sumLimits', 'only covered'], tell: addUp },
  ],
);

const BILLED: NameKind[] = ['merchant', 'category', 'group'];

/** What reaches a joint account is nobody's alone. The paychecks there are told of whoever earns nothing else. */
async function findEarner(ask: MoneyAsk): Promise<MoneyAsk> {
  const { members, categories } = ask.filters;
  if (ask.kind !== 'income' || !members || categories) return ask;
  if ((await useTool(ask.runTool, sumMoney, { members })).data.total.income !== 0) return ask;
  const pay = (await useTool(ask.runTool, lookUpName, { name: 'paychecks', kinds: ['category'] })).data.matches;
  const matches = ask.matches.map((match) =>
    match.kind === 'member' ? { ...match, id: SHARED, name: `${match.name} together with others` } : match,
  );
  return {
    ...ask,
    matches: [...matches, ...pay],
    filters: { ...ask.filters, members: [SHARED], categories: pay.map(({ id }) => id) },
  };
}

/** "Our top restaurants" and "which client" are those where most was spent or earned, and no payments. */
function rankPlaces(ask: Ask): Ask {
  const { about, by, tell, order, only, matches, leads } = ask;
  const isOfPlaces = matches.some(({ kind }) => kind === 'category') && !by && !tell;
  const isRanked = order === 'most' && (leads.includes('which') || about.length + only.length === 0);
  return isRanked && isOfPlaces ? { ...ask, by: 'merchant', parts: [...ask.parts, 'by merchant'] } : ask;
}

/** "Since payday" begins with the day on which the last paycheck came. */
async function findPayday(ask: Ask): Promise<Ask> {
  if (!ask.only.includes('sincePayday')) return ask;
  const categories = await findCategory(ask.runTool, 'paychecks');
  const last = { categories, kind: 'income', endDate: ask.today, limit: 1 } as const;
  const [payday] = (await useTool(ask.runTool, findTransactions, last)).data.transactions;
  return { ...ask, periods: [{ startDate: payday?.date, endDate: ask.today }] };
}

/** What belongs to no business isn't asked for "by business". */
async function leaveOutHousehold(ask: Ask): Promise<Ask> {
  if (ask.by !== 'business') return ask;
  const { rows } = (await useTool(ask.runTool, sumMoney, { by: 'business' })).data;
  return { ...ask, filters: { businesses: rows.flatMap(({ id }) => id || []), ...ask.filters } };
}

/** How many more names of a shop a sentence can tell. */
const MAX_OTHERS = 4;

const isSameName = (one: string, other: string) => toWords(one).join() === toWords(other).join();

/**
 * Asks of all names of a shop, "at Starbucks and Starbucks Store", apart from those that the question itself holds against it or leaves
 * out. Whether it was paid is told of the one name.
 */
function addOthers(ask: Ask): Ask {
  const { tell, matches, excepted, rivals = [], filters } = ask;
  if (tell === 'paid') return ask;
  const apart = [...excepted.map(({ name }) => name), ...rivals];
  const added: Match[] = [];
  const named = matches.flatMap((match) => {
    const { others = [] } = match;
    const own = others
      .filter(({ name }) => !apart.some((each) => isSameName(each, name)))
      .map((other) => ({ ...match, ...other }));
    added.push(...own);
    return [match, ...(own.length > MAX_OTHERS ? [{ ...match, name: `${own.length} others of that name` }] : own)];
  });
  if (added.length === 0) return ask;
  const merchants = uniq([...(filters.merchants ?? []), ...added.map(({ id }) => id)]);
  return { ...ask, matches: uniqBy(named, ({ name }) => name), filters: { ...filters, merchants } };
}

/** Spending, income and what is left: what they come to, what they are made of, how they change, and the payments behind them. */
export const money: Measure = {
  noun: 'spending and income',
  examples: [
    'Where did my money go last month?',
    'What are my 10 largest expenses of the last 3 months?',
    'How much do I earn each month?',
    'How much did I save last month?',
  ],
  marks: [...SIDES, ...OF_PAYMENTS, 'only bills', 'by merchant', 'by member', 'by tag', 'by payment', 'order often'],
  names: MONEY_NAMES,
  own: ['category', 'group', 'merchant', 'tag', 'business', 'note'],
  answers: ways.answers,
  async tell(asked) {
    const found = await findAccounts(asked);
    if (!found) return undefined;
    const ask = rankPlaces(await leaveOutHousehold(await findPayday(addOthers(found))));
    const { about, tell, only, order, matches, isPast } = ask;
    // Bills are a part of the spending, and only a name tells which.
    if (only.includes('bills') && !matches.some(({ kind }) => BILLED.includes(kind))) return undefined;
    const isMoved = ask.filters.accounts && matches.every(({ kind }) => EARNING.includes(kind)) && findWay(ask);
    if (isMoved || matches.some(({ type }) => type === 'transfer')) return undefined;
    // What is still to come is for the bills to tell, and "how many days?" counts no payments.
    const isOfDays = tell === 'count' && !ask.limits && ask.parts.some((part) => BY_TIME.includes(part));
    if (isOfDays || (tell === 'when' && !isPast && !order)) return undefined;
    const kind = await findSide(ask);
    // What was saved has no payments of 500.
    const isOfPayments = (ask.limits && !ask.by) ?? !matches.every((match) => EARNING.includes(match.kind));
    // Nobody earns by the mortgage, and whether something is enough isn't told by what it is.
    const isOfOther = only.includes('covered') || (kind === 'income' && matches.some(({ type }) => type === 'expense'));
    if (kind === 'saved' ? isOfPayments : isOfOther) return undefined;
    // Whoever pays is a client where money comes in, and one of the household where it goes out.
    const by = kind === 'income' && ask.by === 'member' && about.includes('payments') ? 'merchant' : ask.by;
    return ways.tell(await findEarner({ ...ask, kind, by }));
  },
};
