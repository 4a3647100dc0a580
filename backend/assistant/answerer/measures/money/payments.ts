import { sortBy, uniqBy, upperFirst } from 'es-toolkit';
import { formatDollars, listBlock } from '../../../blocks/blocks.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import { sumDollars } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import type { Answer, Figure, RunTool } from '../../../types.ts';
import type { Ask } from '../../ask.ts';
import { UNITS } from '../../calendarWords.ts';
import { joinNames } from '../../findNames.ts';
import { chooseNearest, describePeriod, listSpans, parse, whole, type Period, type Unit } from '../../periods.ts';
import { bold, compose, countOf, describeLimits, tellFigure, toPlural } from '../../sentences.ts';
import { describeItem, findNextPay } from '../bills.ts';
import { findCategory } from '../findCategory.ts';
import {
  choosePeriod,
  composeNone,
  EARNING,
  tellOfOne,
  toOne,
  toSpan,
  toWords,
  type Payment,
  type PaymentAsk,
  type Search,
} from './side.ts';

const ORDERS = {
  latest: { orderBy: 'date', isOfAge: true, rank: 'latest' },
  first: { orderBy: 'inverse_date', isOfAge: true, rank: 'first' },
  most: { orderBy: 'amount', isOfAge: false, rank: 'largest' },
  worst: { orderBy: 'amount', isOfAge: false, rank: 'largest' },
  least: { orderBy: 'inverse_amount', isOfAge: false, rank: 'smallest' },
} as const;

type Order = (typeof ORDERS)[keyof typeof ORDERS];

function findOrder({ order, tell }: Ask) {
  const isKnown = order && Object.hasOwn(ORDERS, order);
  return isKnown ? ORDERS[order as keyof typeof ORDERS] : (order ?? tell === 'when') ? ORDERS.latest : undefined;
}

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

const NOUNS = { spending: 'expense', income: 'income payment', refunds: 'refund', transfers: 'transfer' } as const;

const countPlaces = async (filters: Ask['filters'], runTool: RunTool) =>
  (await useTool(runTool, sumMoney, { ...filters, by: 'merchant' })).data.rows.length;

/** Those that a question about money means. "The latest transactions" are of either side. */
export async function findPayments(ask: PaymentAsk): Promise<Payments> {
  const { about, only, tell, matches, filters, limits, runTool } = ask;
  const order = findOrder(ask);
  const isOfEither =
    about.length === 0 &&
    !only.includes('repeated') &&
    (order
      ? order.isOfAge && matches.every(({ kind }) => EARNING.includes(kind))
      : tell !== 'often' && tell !== 'paid');
  // "The last owner's draw" was neither spent nor earned.
  const isMoved = filters.merchants && (await countPlaces({ merchants: filters.merchants }, runTool)) === 0;
  const kind = only.includes('refunds') ? 'refunds' : isMoved ? 'transfers' : isOfEither ? undefined : ask.kind;
  const verb = kind === 'refunds' ? 'got back' : kind === 'transfers' && 'moved';
  // Nobody is paid by interest, as long as there are paychecks.
  const isPay = kind === 'income' && tell && tell !== 'sum' && matches.every((match) => match.kind === 'member');
  const pay: Search = { ...filters, kind, categories: isPay ? await findCategory(runTool, 'paychecks') : undefined };
  const hasPay = pay.categories && (await useTool(runTool, findTransactions, { ...pay, limit: 0 })).data.count > 0;
  const noun = hasPay ? 'paycheck' : kind ? NOUNS[kind] : 'transaction';
  const isSure =
    tell !== 'paid' || matches.every(({ isUsual }) => !isUsual) || (await countPlaces(filters, runTool)) === 1;
  return {
    search: hasPay ? pay : { ...filters, kind },
    noun: `${filters.isPending ? 'pending ' : ''}${noun}`,
    which: describeLimits(limits ?? {}) + toWords({ ...ask, limits: undefined }).phrase,
    say: verb ? (sum, rest = '') => `You ${verb} ${bold(sum)}${rest}` : kind && toWords(ask).tell,
    accounts: isSure ? 1 : undefined,
  };
}

type Span = Ask['filters'] & Period;

/** 24 times in a year is "about 2 times a month". */
async function tellRate(span: Span, count: number, { by, today, runTool }: Ask) {
  const { recordsBegin } = (await useTool(runTool, sumMoney, span)).data;
  const [, startDate] = [span.startDate ?? '', recordsBegin ?? today].sort();
  const rateOf = (unit: Unit) => count / listSpans({ ...span, startDate }, unit, today).length;
  const unit = UNITS.find((each) => each === by && rateOf(each) > 0.9) ?? (rateOf('month') > 0.9 ? 'month' : 'year');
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
  ({ order, place = 1, count }) => {
    const ranked = order ? sortBy(shown, [({ amount }) => Math.abs(amount) * (order === 'most' ? -1 : 1)]) : shown;
    const one = (order ?? place > 1) && !count ? ranked[place - 1] : undefined;
    return one && { ...toOne(one), content: toOne(one).detail };
  };

/** "The largest expense", "the last three water bills", "the second biggest" */
function tellInOrder({ rank, isOfAge }: Order, place: number, noun: string, those: string, { shown, blocks }: Found) {
  const [one, nouns] = [shown[place - 1]!, toPlural(noun)];
  const lead = place > 1 ? `Number ${place} of the ${rank} ${nouns}` : `The ${rank} ${noun}`;
  const told = `${lead}${those} was ${toOne(one).detail}`;
  const subject = upperFirst(`${rank} ${nouns}`);
  if (place > 1) return { ...compose(subject, [told], listBlock('transactions', [one.id])), ...toOne(one) };
  if (shown.length === 1) return { ...compose(subject, [told], blocks), ...toOne(one) };
  const all = isOfAge ? `the ${rank} ${countOf(shown.length, noun)}${those}` : `the ${shown.length} ${rank}`;
  // What came in and what went out add up to nothing that one would ask for.
  const figure = shown.every(({ amount }) => amount < 0 === one.amount < 0) && {
    amount: Math.abs(sumDollars(shown, ({ amount }) => amount)),
    say: (amount: number) => `${upperFirst(all)} come to ${bold(amount)}`,
    when: '',
  };
  return {
    ...compose(subject, [!isOfAge && told, figure ? tellFigure(figure) : `Here are ${all}.`], blocks),
    ...(!isOfAge && toOne(one)),
    pick: pickFrom(shown),
    figure: figure || undefined,
  };
}

/** "Transactions over $50", "How many coffees did we buy?", "How often do I get paid?" */
async function tellAll(ask: Ask, payments: Payments, those: string, found: Found): Promise<Answer> {
  const { noun, which, say, search } = payments;
  const { tell, filters, today, runTool } = ask;
  const { shown, count, period, blocks } = found;
  const [one] = shown;
  const when = describePeriod(period, today);
  const span = { ...filters, ...toSpan(period) };
  const { spending, income } = (await useTool(runTool, sumMoney, span)).data.total;
  // Where no side is asked for, most go one way all the same.
  const verb = income === 0 ? 'spent' : spending === 0 ? 'earned' : undefined;
  const sayAll = say ?? (verb && ((amount: number, rest = '') => `You ${verb} ${bold(amount)}${rest}${which}`));
  const ofSum = sayAll && { amount: say ? found.sum : spending + income, say: sayAll, when };
  const ofCount: Figure = {
    amount: count,
    unit: 'payments',
    say: (amount, rest = '') => `I found **${countOf(amount, noun)}**${rest}${which}`,
    when,
  };
  // What came into an account or went out of it is a payment only in part.
  const kind = search.kind === 'in' ? ('transfersIn' as const) : ('transfers' as const);
  const ofMoves = { ...search, ...toSpan(period), kind, limit: 0 };
  const isMoved = search.kind === 'in' || search.kind === 'out';
  const moved = isMoved ? Math.abs((await useTool(runTool, findTransactions, ofMoves)).data.sum) : 0;
  const isOfCount = tell === 'count' || tell === 'often';
  const places = tell === 'count' && income === 0 ? await countPlaces(span, runTool) : 0;
  const told =
    count === 1 && one && !isOfCount
      ? [`The only ${noun}${those} was ${toOne(one).detail}`]
      : tell === 'sum' && ofSum
        ? [tellFigure(ofSum), `Those are ${countOf(count, noun)}.`]
        : [
            tell === 'often' && (await tellRate(span, count, ask)),
            tellFigure(ofCount),
            ofSum ? `They come to ${bold(ofSum.amount)}.` : `You spent ${bold(spending)} and earned ${bold(income)}.`,
            ask.isYesOrNo && one && `The latest was ${tellOfOne(one)}.`,
            places > 1 && `They were at ${countOf(places, 'merchant')}.`,
          ];
  const isPart = moved !== 0 && moved !== found.sum;
  const latest = shown.length < count && `Here are the latest ${shown.length}.`;
  return {
    ...compose(
      upperFirst(toPlural(noun)),
      [...told, isPart && `${formatDollars(moved)} of that was moved between accounts.`, latest],
      blocks,
    ),
    figure: isOfCount ? ofCount : (ofSum ?? ofCount),
    ...(count === 1 && one && toOne(one)),
  };
}

const FEW = 10;

/** "My largest purchases", "When did I last pay rent?", "Transactions over $50", "Have I paid the gym?" */
export async function tellPayments(ask: Ask, payments: Payments): Promise<Answer | undefined> {
  const { search, noun, which, accounts = Infinity } = payments;
  const { tell, place = 1, matches, today, runTool } = ask;
  const [order, period] = [findOrder(ask), choosePeriodOf(ask)];
  const isOfAnyTime = !period.startDate && period.endDate === today;
  const those = isOfAnyTime ? which : `${which} ${describePeriod(period, today)}`;
  const limit = order ? Math.max(place, ask.count ?? (order.isOfAge && tell !== 'list' ? 1 : FEW)) : ask.count;
  const find = async (days: Period, size?: number) =>
    useTool(runTool, findTransactions, { ...search, ...toSpan(days), orderBy: order?.orderBy, limit: size });
  const { data, blocks } = await find(period, limit);
  const { transactions: shown, count } = data;
  const one = shown[place - 1];
  // What is withdrawn once a month has its second largest in the year.
  const year = ask.periods[0] ? undefined : period.beside?.at(-1);
  if (!one && year) return tellPayments({ ...ask, periods: [year] }, payments);
  if (!one) {
    const [pay] = tell === 'paid' && search.kind === 'income' ? (await findNextPay(runTool, today)).data.items : [];
    const nothing = [
      `I found ${count > 0 ? `only ${countOf(count, noun)}` : `no ${toPlural(noun)}`}${those}.`,
      pay && `Next is ${describeItem(pay)}.`,
    ];
    const none = await composeNone(
      runTool,
      'Transactions',
      nothing,
      count > 0 ? { ...search, ...toSpan(period) } : search,
    );
    // Whether it was paid is told by the last time.
    return { ...none, isNothing: tell !== 'paid' || !none.detail };
  }
  // "Our biggest costs" aren't one bill time and again.
  const isOneBill = matches.length > 0 && shown.every(({ amount }) => amount === one.amount);
  if (order && !order.isOfAge && ask.count && isOneBill) return undefined;
  const paid = uniqBy(shown, ({ account }) => account).slice(0, accounts);
  if (tell === 'paid' && paid.length === accounts)
    return { ...compose('Transactions', [`Yes: ${joinNames(paid.map(tellOfOne))}.`], blocks), ...toOne(one) };
  // The last time at a shop is all that was paid there on that day.
  const day = { startDate: one.date, endDate: one.date };
  if (order && limit === 1 && matches.some(({ kind }) => kind === 'merchant') && (await find(day)).data.count > 1)
    return tellPayments({ ...ask, order: undefined, tell: 'sum', periods: [day] }, payments);
  const found = { shown, count, sum: Math.abs(data.sum), period, blocks };
  return order ? tellInOrder(order, place, noun, those, found) : tellAll(ask, payments, those, found);
}
