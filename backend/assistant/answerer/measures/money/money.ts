import { listBalances } from '../../../tools/accounts.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import type { NameKind } from '../../../tools/lookUpName.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { DAYS } from '../../../tools/transactionFilters.ts';
import type { Answer } from '../../../types.ts';
import type { Ask } from '../../ask.ts';
import { isAmong, type Part } from '../../request.ts';
import { findCategory } from '../findCategory.ts';
import type { Measure } from '../measure.ts';
import { addUp, pickRows } from './addUp.ts';
import { average, rankTimes } from './average.ts';
import { compare } from './compare.ts';
import { findLast, listPayments, rankPayments, tellHowOften, tellWhetherPaid } from './payments.ts';
import { tellShare } from './share.ts';
import { findSide, isOnlySpentAt, MONEY_NAMES, type MoneyAsk } from './side.ts';

/** One way to tell of money, and what of a request it answers. Whatever narrows the transactions down goes to the tools. */
interface Way {
  answers: Part[];
  tell: (ask: MoneyAsk) => Promise<Answer | undefined>;
}

const BY_TIME: Part[] = ['by day', 'by week', 'by month', 'by quarter', 'by year'];
const ENTITIES = [
  'category',
  'group',
  'merchant',
  'tag',
  'member',
  'business',
  'weekday',
  'anything',
  'payment',
] as const;
const BY_ENTITY = ENTITIES.map((each) => `by ${each}` as const);
const RANK: Part[] = ['order most', 'order least', 'order worst'];
/** What narrows the transactions down, which every way can be asked for. */
const ON_DAYS = DAYS.map((days) => `only ${days}` as const);
const NARROWED: Part[] = [...ON_DAYS, 'only pending', 'only sincePayday', 'only bills', 'limits', 'period', 'except'];
const AGE: Part[] = ['order latest', 'order first'];

const WAYS: Record<string, Way> = {
  sum: { answers: ['tell sum', ...BY_ENTITY, ...RANK, 'order often', 'place', 'count', 'sumLimits'], tell: addUp },
  rows: { answers: ['tell sum', 'tell count', ...BY_TIME, ...BY_ENTITY, ...RANK, 'place', 'count'], tell: pickRows },
  average: {
    answers: ['tell average', 'tell sum', ...BY_TIME, 'by payment', 'change any', 'change state', 'sumLimits'],
    tell: average,
  },
  times: { answers: ['tell sum', 'tell when', 'by', ...RANK, 'place'], tell: rankTimes },
  change: { answers: ['tell sum', ...BY_ENTITY, ...RANK, 'count', 'change', 'against', 'than'], tell: compare },
  share: { answers: ['tell sum', 'share'], tell: tellShare },
  largest: {
    answers: ['only refunds', 'tell sum', 'tell when', 'by payment', ...RANK, 'place', 'count'],
    tell: rankPayments,
  },
  last: { answers: ['only refunds', 'by day', 'tell sum', 'tell when', 'by payment', ...AGE, 'place'], tell: findLast },
  list: {
    answers: ['tell sum', 'tell count', 'tell paid', 'by payment', ...AGE, 'count', 'only refunds'],
    tell: listPayments,
  },
  often: { answers: ['tell often', 'by payment'], tell: tellHowOften },
  paid: { answers: ['tell paid'], tell: tellWhetherPaid },
};

const BILLED: NameKind[] = ['merchant', 'category', 'group'];

const isTime = (by: Ask['by']) => by === 'day' || by === 'week' || by === 'month' || by === 'year';

function chooseWay(ask: Ask) {
  const { tell, by, order, change, share, against, than, count, limits, only, sumLimits } = ask;
  const isOfAge = order === 'latest' || order === 'first';
  const isRanked = order === 'most' || order === 'least' || order === 'worst';
  // "What day was I paid?" asks for no day of all.
  const isByPayment = by === undefined || by === 'payment' || (by === 'day' && tell === 'when' && !isRanked);
  if (share) return WAYS.share;
  if (by && by !== 'payment' && by !== 'anything' && (limits ?? (tell === 'count' || by === 'quarter')))
    return WAYS.rows;
  if (only.includes('weekends') && only.includes('weekdays')) return WAYS.change;
  if (tell === 'often') return WAYS.often;
  if (isTime(by) && isRanked) return WAYS.times;
  if (isTime(by) && !isByPayment && (!change || change === 'any' || change === 'state')) return WAYS.average;
  if (change || against || than.matches.length + than.periods.length > 0) return WAYS.change;
  if (tell === 'average') return WAYS.average;
  if (isByPayment && isRanked) return WAYS.largest;
  if (isByPayment && (tell === 'when' || isOfAge) && count === undefined) return WAYS.last;
  if (tell === 'paid' && !only.includes('refunds') && !sumLimits && !limits) return WAYS.paid;
  if (
    (by === 'payment' && tell !== 'sum') ||
    tell === 'count' ||
    isOfAge ||
    limits ||
    only.includes('pending') ||
    only.includes('refunds')
  )
    return WAYS.list;
  return WAYS.sum;
}

/** "With cash" is from the accounts of that type. */
async function findAccounts(ask: Ask): Promise<Ask> {
  const { types, ...filters } = ask.filters;
  if (!types) return ask;
  // What a bank holds is called cash, too.
  const asked = types.map((type) => (type === 'depository' ? 'cash' : type));
  const { accounts } = (await useTool(ask.runTool, listBalances, { types: asked })).data;
  const matches = ask.matches.map((match) =>
    match.kind === 'accountType' ? { ...match, kind: 'account' as const } : match,
  );
  return { ...ask, matches, filters: { ...filters, accounts: accounts.map(({ id }) => id) } };
}

/** "Our top restaurants" are those where most was spent, and no payments. */
function rankPlaces(ask: Ask): Ask {
  const { about, by, tell, order, only, matches } = ask;
  const isOfPlaces = matches.length > 0 && matches.every(({ kind, type }) => kind === 'category' && type === 'expense');
  const isRanked = order === 'most' && !by && !tell && about.length + only.length === 0;
  return isRanked && isOfPlaces ? { ...ask, by: 'merchant' } : ask;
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
  if (ask.by !== 'business' || ask.filters.businesses) return ask;
  const { rows } = (await useTool(ask.runTool, sumMoney, { by: 'business' })).data;
  return { ...ask, filters: { ...ask.filters, businesses: rows.flatMap(({ id }) => id || []) } };
}

/** Spending and income: what they come to, what they are made of, how they change, and the payments behind them. */
export const money: Measure = {
  noun: 'spending and income',
  examples: [
    'Where did my money go last month?',
    'What are my 10 largest expenses of the last 3 months?',
    'How much do I earn each month?',
  ],
  marks: [
    'about payments',
    'about spending',
    'about income',
    'only bills',
    'only pending',
    'tell when',
    'by merchant',
    'by member',
    'by tag',
    'by payment',
  ],
  names: MONEY_NAMES,
  own: ['category', 'group', 'merchant', 'tag', 'member', 'business'],
  answers: Object.values(WAYS)
    .flatMap(({ answers }) => answers)
    .concat(NARROWED),
  async tell(asked) {
    const ask = rankPlaces(await findPayday(await findAccounts(asked)));
    const { about, tell, only, by, order, change, matches, isPast, parts } = ask;
    // Bills are a part of the spending, and only a name tells which.
    if (only.includes('bills') && !matches.some(({ kind }) => BILLED.includes(kind))) return undefined;
    if (by && [...matches, ...ask.than.matches].filter(({ kind }) => kind === by).length === 1) return undefined;
    // "Has it ever been above $500?" asks for no sum.
    if (ask.sumLimits && about.length === 0 && ask.periods.some(({ startDate }) => !startDate)) return undefined;
    // "Why is Sam so cheap?" asks for no sum.
    if (about.length === 0 && !ask.share && matches.length > 0 && matches.every((match) => match.kind === 'member'))
      return undefined;
    const way = chooseWay(ask);
    if (!way || !parts.every((part) => part === 'by payment' || isAmong(part, ['about', ...way.answers, ...NARROWED])))
      return undefined;
    // What is still to come is for the bills to tell.
    if (tell === 'when' && !isPast && !order) return undefined;
    // How a business does is told by both sides.
    if (change === 'state' && about.length === 0 && matches.some((match) => match.kind === 'business'))
      return undefined;
    // "Transactions" go either way.
    const kind = way === WAYS.list && about.length === 0 ? 'spending' : await findSide(ask);
    // What was paid in interest isn't what interest brought in, and nobody earns by the mortgage.
    const isOtherSide = [...matches, ...ask.excepted].some(
      ({ type }) => type === (kind === 'income' ? 'expense' : 'income'),
    );
    if (isOtherSide || (kind === 'income' && (await isOnlySpentAt(ask)))) return undefined;
    return way.tell({ ...(await leaveOutHousehold(ask)), kind });
  },
};
