import { sortBy, uniqBy, upperFirst } from 'es-toolkit';
import { listBlock } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import { lookUpName } from '../../../tools/lookUpName.ts';
import { sumDollars } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import type { Answer, Figure, RunTool } from '../../../types.ts';
import type { Ask } from '../../ask.ts';
import { UNITS } from '../../calendarWords.ts';
import { joinNames } from '../../findNames.ts';
import { chooseNearest, describePeriod, listSpans, parse, whole, type Period, type Unit } from '../../periods.ts';
import { readUsual } from '../../records.ts';
import { bold, compose, countOf, describeLimits, formatDay, tellFigure, toPlural } from '../../sentences.ts';
import { describeItem, findNextPay } from '../bills.ts';
import { findCategory } from '../findCategory.ts';
import {
  choosePeriod,
  composeNone,
  tellOfOne,
  toOne,
  toSpan,
  toWords,
  type Payment,
  type PaymentAsk,
  type Search,
} from './side.ts';

interface Order {
  orderBy: Search['orderBy'];
  rank: string;
  isOfAge?: boolean;
}

const ORDERS: Partial<Record<string, Order>> = {
  latest: { orderBy: 'date', rank: 'latest', isOfAge: true },
  first: { orderBy: 'inverse_date', rank: 'first', isOfAge: true },
  most: { orderBy: 'amount', rank: 'largest' },
  worst: { orderBy: 'amount', rank: 'largest' },
  least: { orderBy: 'inverse_amount', rank: 'smallest' },
};

const findOrder = ({ order, tell }: Ask) => ORDERS[order ?? (tell === 'when' ? 'latest' : '')];

/** Which transactions are asked for, and the words for them. */
export interface Payments {
  search: Search;
  noun: string;
  /** " on Groceries" */
  which: string;
  /** What they come to. What came in and what went out add up to nothing that one would ask for. */
  say?: Figure['say'];
  /**
   * Whether it was paid is sure once this many accounts have such a payment: each of the cards. Only the gym is paid under
   * Fitness, while Pets has the vet and others, and is never sure.
   */
  accounts?: number;
}

const NOUNS = { spending: 'expense', income: 'income payment', refunds: 'refund' } as const;

const countPlaces = async (filters: Ask['filters'], runTool: RunTool) =>
  (await useTool(runTool, sumMoney, { ...filters, by: 'merchant' })).data.rows.length;

/** Nobody is paid by interest, as long as there are paychecks. */
async function findPaychecks({ kind, only, tell, matches, filters, runTool }: PaymentAsk): Promise<Search | undefined> {
  const isPay =
    kind === 'income' &&
    !only.includes('refunds') &&
    tell &&
    tell !== 'sum' &&
    matches.every((match) => match.kind === 'member');
  if (!isPay) return undefined;
  const search = { ...filters, kind, categories: await findCategory(runTool, 'paychecks') };
  const { count } = (await useTool(runTool, findTransactions, { ...search, limit: 0 })).data;
  return count > 0 ? search : undefined;
}

/** What the state pays back is called a tax refund, and is no spending on taxes. */
async function findRefunds({ matches, filters, runTool }: PaymentAsk): Promise<Search> {
  const search = { name: `${matches[0]?.name} refund`, kinds: ['merchant' as const] };
  const payers = matches[0] ? (await useTool(runTool, lookUpName, search)).data.matches.map(({ id }) => id) : [];
  return { ...filters, kind: 'refunds', ...(payers[0] && { categories: undefined, merchants: payers }) };
}

/** Those that a question about money means. "The latest transactions" are of either side. */
export async function findPayments(ask: PaymentAsk): Promise<Payments> {
  const { about, only, matches, filters, limits = {}, runTool } = ask;
  const isOfEither = about.length === 0 && !only.includes('repeated');
  const kind = only.includes('refunds') ? 'refunds' : isOfEither ? undefined : ask.kind;
  const paychecks = await findPaychecks(ask);
  const noun = paychecks ? 'paycheck' : kind ? NOUNS[kind] : 'transaction';
  const isSure =
    ask.tell !== 'paid' || matches.every(({ isUsual }) => !isUsual) || (await countPlaces(filters, runTool)) === 1;
  const sayRefunds: Figure['say'] = (sum, rest = '') => `You got back ${bold(sum)}${rest}`;
  return {
    search: paychecks ?? (kind === 'refunds' ? await findRefunds(ask) : { ...filters, kind }),
    noun: `${filters.isPending ? 'pending ' : ''}${noun}`,
    which: describeLimits(limits) + toWords({ ...ask, limits: undefined }).phrase,
    say: kind === 'refunds' ? sayRefunds : kind && toWords(ask).tell,
    accounts: isSure ? 1 : undefined,
  };
}

type Span = Ask['filters'] & Period;

const DAYS_PER: Record<Unit, number> = { day: 1, week: 7, month: 365 / 12, quarter: 365 / 4, year: 365 };

/** 24 times in a year is "about 2 times a month". */
async function tellRate(span: Span, all: number, { by, today, runTool }: Ask) {
  const read = async (part: Period) => (await useTool(runTool, sumMoney, { ...span, ...toSpan(part) })).data;
  const { period, data } = await readUsual(span, read, today);
  const count = period === span ? all : data.total.count;
  const [, startDate] = [period.startDate ?? '', data.recordsBegin ?? today].sort();
  const days = listSpans({ ...period, startDate }, 'day', today).length;
  const rateOf = (unit: Unit) => count / Math.max(1, days / DAYS_PER[unit]);
  const asked = UNITS.filter((each) => each === by);
  const unit = [...asked, 'month' as const].find((each) => rateOf(each) > 0.9) ?? 'year';
  return `About **${countOf(Math.max(1, Math.round(rateOf(unit))), 'time')}** a ${unit}.`;
}

/** The largest of a year would be the rent, time and again, and the latest is of any time. */
function choosePeriodOf(ask: Ask): Period {
  const order = findOrder(ask);
  if (ask.tell === 'paid') return chooseNearest(ask) ?? whole(parse(ask.today), 'month');
  return order?.isOfAge && !ask.periods[0]
    ? { endDate: ask.today }
    : choosePeriod(ask, order && ask.matches.length === 0);
}

interface Found {
  shown: Payment[];
  count: number;
  sum: number;
  period: Period;
  blocks: string[];
}

/** "Which is the biggest?" after the last five is one of those, and so is "the second". */
const pickFrom =
  (shown: Payment[]): Answer['pick'] =>
  ({ order, place = 1 }) => {
    const ranked = order ? sortBy(shown, [({ amount }) => Math.abs(amount) * (order === 'most' ? -1 : 1)]) : shown;
    const one = ranked[place - 1];
    return one && { ...toOne(one), content: toOne(one).detail };
  };

/** "The largest expense", "the last three water bills", "the second biggest" */
function tellInOrder({ rank, isOfAge }: Order, place: number, noun: string, those: string, { shown, blocks }: Found) {
  const [one, nouns] = [shown[place - 1]!, toPlural(noun)];
  const lead = place > 1 ? `Number ${place} of the ${rank} ${nouns}` : `The ${rank} ${noun}`;
  const told = `${lead}${those} was ${toOne(one).detail}`;
  const subject = upperFirst(`${rank} ${nouns}`);
  if (place > 1 || shown.length === 1) {
    const say = (amount: number) => `${lead}${those} was ${bold(amount)}`;
    const figure = { amount: Math.abs(one.amount), say, when: `on ${formatDay(one.date)}` };
    return { ...compose(subject, [told], listBlock('transactions', [one.id])), ...toOne(one), figure };
  }
  const all = isOfAge ? `the ${rank} ${countOf(shown.length, noun)}${those}` : `the ${shown.length} ${rank}`;
  // What came in and what went out add up to nothing that one would ask for.
  const figure = shown.every(({ amount }) => amount < 0 === one.amount < 0)
    ? {
        amount: Math.abs(sumDollars(shown, ({ amount }) => amount)),
        say: (amount: number) => `${upperFirst(all)} come to ${bold(amount)}`,
        when: '',
      }
    : undefined;
  return {
    ...compose(subject, [!isOfAge && told, figure ? tellFigure(figure) : `Here are ${all}.`], blocks),
    ...(!isOfAge && toOne(one)),
    pick: pickFrom(shown),
    figure,
  };
}

/** "Transactions over $50", "How many coffees did we buy?", "How often do I get paid?" */
async function tellAll(ask: Ask, payments: Payments, those: string, found: Found): Promise<Answer> {
  const { noun, which } = payments;
  const { tell, filters, today, runTool } = ask;
  const { shown, count, period, blocks } = found;
  const span = { ...filters, ...toSpan(period) };
  const { spending, income } = (await useTool(runTool, sumMoney, span)).data.total;
  // Where no side is asked for, most go one way all the same.
  const kind = income === 0 ? 'spending' : spending === 0 ? 'income' : undefined;
  const say = payments.say ?? (kind && toWords({ ...ask, kind }).tell);
  const when = describePeriod(period, today);
  const ofSum = say && { amount: payments.say ? found.sum : spending + income, say, when };
  const ofCount: Figure = {
    amount: count,
    unit: 'payments',
    say: (amount, rest = '') => `I found **${countOf(amount, noun)}**${rest}${which}`,
    when,
  };
  const isOfCount = tell === 'count' || tell === 'often';
  const [latest] = shown;
  const one = count === 1 ? latest : undefined;
  const places = tell === 'count' && income === 0 ? await countPlaces(span, runTool) : 0;
  const counted = [
    tell === 'often' && (await tellRate(span, count, ask)),
    tellFigure(ofCount),
    ofSum ? `They come to ${bold(ofSum.amount)}.` : `You spent ${bold(spending)} and earned ${bold(income)}.`,
    ask.isYesOrNo && latest && `The latest was ${tellOfOne(latest)}.`,
    places > 1 && `They were at ${countOf(places, 'merchant')}.`,
  ];
  const summed = tell === 'sum' && ofSum && [tellFigure(ofSum), `Those are ${countOf(count, noun)}.`];
  const told = one && !isOfCount ? [`The only ${noun}${those} was ${toOne(one).detail}`] : summed || counted;
  const isPart = shown.length < count && `Here are the latest ${shown.length}.`;
  return {
    ...compose(upperFirst(toPlural(noun)), [...told, isPart], blocks),
    figure: isOfCount ? ofCount : (ofSum ?? ofCount),
    ...(one && toOne(one)),
  };
}

const FEW = 10;

/** "My largest purchases", "When did I last pay rent?", "Transactions over $50", "Have I paid the gym?" */
export async function tellPayments(ask: Ask, payments: Payments): Promise<Answer | undefined> {
  const { search, noun, which, accounts = Infinity } = payments;
  const { tell, place = 1, today, runTool } = ask;
  const [order, period] = [findOrder(ask), choosePeriodOf(ask)];
  const those = period.startDate ? `${which} ${describePeriod(period, today)}` : which;
  const limit = order ? Math.max(place, ask.count ?? (order.isOfAge && tell !== 'list' ? 1 : FEW)) : ask.count;
  const wanted = { ...search, ...toSpan(period), orderBy: order?.orderBy, limit };
  const { data, blocks } = await useTool(runTool, findTransactions, wanted);
  const { transactions: shown, count } = data;
  const one = shown[place - 1];
  if (!one) {
    const [pay] = tell === 'paid' && search.kind === 'income' ? (await findNextPay(runTool, today)).data.items : [];
    const nothing = [
      `I found ${count > 0 ? `only ${countOf(count, noun)}` : `no ${toPlural(noun)}`}${those}.`,
      pay && `Next is ${describeItem(pay)}.`,
    ];
    const none = await composeNone(ask, 'Transactions', nothing, search, period);
    // Whether it was paid is told by the last time.
    return { ...none, isNothing: tell !== 'paid' || !none.detail };
  }
  const paid = uniqBy(shown, ({ account }) => account).slice(0, accounts);
  if (tell === 'paid' && paid.length === accounts)
    return { ...compose('Transactions', [`Yes: ${joinNames(paid.map(tellOfOne))}.`], blocks), ...toOne(one) };
  // The last time at a shop is all that was paid there on that day.
  const day = { startDate: one.date, endDate: one.date };
  const isVisit = order && limit === 1 && ask.matches.some(({ kind }) => kind === 'merchant');
  if (isVisit && (await useTool(runTool, findTransactions, { ...search, ...day })).data.count > 1)
    return tellPayments({ ...ask, order: undefined, tell: 'sum', periods: [day] }, payments);
  const found = { shown, count, sum: Math.abs(data.sum), period, blocks };
  return order ? tellInOrder(order, place, noun, those, found) : tellAll(ask, payments, those, found);
}
