import { sortBy, upperFirst } from 'es-toolkit';
import { chartBlock } from '../blocks/blocks.ts';
import { difference, sumDollars } from '../tools/readMoney.ts';
import type { Answer, Figure } from '../types.ts';
import { pickThings } from './measures/things.ts';
import { describePeriod, nameSpan, type Period, type Unit } from './periods.ts';
import { hasDirection, type Request } from './request.ts';
import {
  bold,
  compose,
  countOf,
  directionOf,
  formatAmount,
  isOfLeast,
  judgeSum,
  sayWent,
  tellFigure,
} from './sentences.ts';

/** As many as can be told one by one. */
const MAX_LISTED = 14;

export interface Span {
  startDate: string;
  endDate: string;
  amount: number;
  /** It is over, and all of it is on record. Others are neither the least nor part of an average. */
  isWhole: boolean;
}

/** What something came to in each month or the like, or what there was at its end. */
export interface Series {
  subject: string;
  unit: Unit;
  /** In order. */
  spans: Span[];
  figure: Pick<Figure, 'say' | 'unit' | 'isLevel' | 'isCost'>;
  /** Within which they lie. */
  period: Period;
  /** " on Groceries", for a sentence without the figure. */
  phrase?: string;
  note?: string | false;
  /** Whether a file or a login is awaited, so that nobody can say what it came to so far. */
  isAwaited?: boolean;
  /** What each is made of on average. */
  parts?: string;
  blocks?: string[];
  /** What lies behind the one that was asked for. */
  show?: (span: Span) => Promise<string[]>;
}

type Asked = Pick<Request, 'order' | 'place' | 'count' | 'limits' | 'sumLimits' | 'change' | 'tell'>;

/** "In which months did our net worth drop?" is about the steps from each to the next. */
function toSteps({ spans, figure, phrase = '', ...series }: Series, { change, tell }: Asked): Series {
  const direction = directionOf(change, figure);
  const steps = spans.slice(1).map((span, index) => {
    const before = spans[index]!;
    const gap = difference(span.amount, before.amount);
    return { ...span, amount: direction ? gap * direction : Math.abs(gap), isWhole: span.isWhole && before.isWhole };
  });
  const say = (amount: number, rest = '') =>
    `It ${sayWent(amount * direction)} by ${bold(Math.abs(amount), figure.unit)}${rest}`;
  return {
    ...series,
    spans: steps.filter(({ amount, isWhole }) => isWhole && (tell === 'average' || amount > 0)),
    phrase: `${phrase} in which it ${sayWent(direction)}`,
    figure: { ...figure, say, isLevel: false },
  };
}

/** "in May 2026", and for what there was "at the end of May 2026" */
const describeSpan = ({ unit, figure }: Series, span: Span, today: string) =>
  figure.isLevel && span.isWhole && unit !== 'day'
    ? `at the end of ${nameSpan(span, today)}`
    : describePeriod(span, today);

/** "Which month was the dearest?", "Was it ever below $5,000?" */
async function tellRanked({ order, place = 1, sumLimits }: Asked, series: Series, today: string) {
  const { subject, unit, spans, figure, period, note, show, blocks } = series;
  const isLeast = isOfLeast(order, figure);
  const known = isLeast ? spans.filter(({ isWhole }) => isWhole) : spans;
  const found = sortBy(known, [({ amount }) => (isLeast ? amount : -amount)])[place - 1];
  // The first week of a month is none of those that rank.
  if (!found || order === 'first' || order === 'latest') return undefined;
  const told = { ...figure, amount: found.amount, when: describeSpan(series, found, today) };
  const others = place === 1 ? `No other ${unit}` : `Only ${countOf(place - 1, unit)}`;
  const rank = `${others} ${describePeriod(period, today)} ${place > 2 ? 'were' : 'was'} ${isLeast ? 'lower' : 'higher'}.`;
  const [verdict, distance] = judgeSum(found.amount, sumLimits, figure.unit);
  const sentences = [verdict, tellFigure(told), distance, rank, note];
  return {
    ...compose(subject, sentences, (await show?.(found)) ?? blocks),
    figure: told,
    one: nameSpan(found, today),
  };
}

/** "Spending by week", "Months over $700" */
function tellEach(asked: Asked, series: Series, today: string) {
  const { subject, unit, spans, figure, period, phrase = '', note, blocks } = series;
  const things = spans.map((span) => ({ name: nameSpan(span, today), amount: span.amount }));
  const which = `${phrase} ${describePeriod(period, today)}`;
  const { sentence, picked } = pickThings(asked, { things, noun: unit, which, unit: figure.unit });
  // Of many days, the first tells since when.
  const told =
    picked.length > MAX_LISTED
      ? `${sentence.slice(0, sentence.indexOf(': '))}, the first of them ${picked[0]?.name}.`
      : sentence;
  return { ...compose(subject, [told, note], blocks), parts: figure.unit ? [] : picked };
}

/** "On average", "How has it changed?" */
function tellAverage({ sumLimits }: Asked, series: Series, today: string) {
  const { subject, unit, spans, figure, parts, note, isAwaited, blocks } = series;
  const known = spans.filter(({ isWhole }) => isWhole);
  const [first, last, current] = [known[0], known.at(-1), spans.find(({ endDate }) => endDate >= today)];
  const soFar = current && !isAwaited && `This ${unit} it is ${formatAmount(current.amount, figure.unit)} so far.`;
  if (!first || !last) {
    const begun = current && `${figure.say(current.amount)} this ${unit} so far.`;
    return compose(subject, [begun, `There is no whole ${unit} yet to work out an average from.`, note], blocks);
  }
  const sum = sumDollars(known, ({ amount }) => amount);
  const scale = figure.unit ? 10 : 100;
  const amount = Math.round((sum * scale) / known.length) / scale;
  const when = describePeriod({ startDate: first.startDate, endDate: last.endDate }, today);
  const rate = figure.isLevel ? ' on average' : ` a ${unit} on average`;
  const average = `${figure.say(amount, first === last ? '' : rate)} ${when}.`;
  const [verdict, distance] = judgeSum(amount, sumLimits, figure.unit);
  const [began, ended] = [first, last].map(
    (span) => `${formatAmount(span.amount, figure.unit)} ${describeSpan(series, span, today)}`,
  );
  const course = unit === 'day' ? [] : [first !== last && `It was ${began} and ${ended}.`, soFar];
  return {
    ...compose(subject, [verdict, average, distance, parts, ...course, note], blocks),
    figure: { ...figure, amount, when },
  };
}

/** Something month after month or the like: the one that was asked for, each, or their average. */
export async function tellSeries(asked: Asked, given: Series, today: string): Promise<Answer | undefined> {
  const { order, count, limits, change, tell } = asked;
  const isOfSteps = hasDirection(asked) || (change && tell === 'when');
  const found = isOfSteps ? toSteps(given, asked) : given;
  const { subject, unit, figure, spans } = found;
  const points = spans.map((span) => ({ label: nameSpan(span, today), values: [span.amount] }));
  const chart = figure.unit ? [] : chartBlock('bar', upperFirst(unit), [subject], points);
  const series = { ...found, blocks: found.blocks ?? chart };
  const filled = limits ? spans : spans.filter(({ amount }) => amount !== 0);
  // "Our biggest expense every month" is none of the months.
  if (tell === 'average' && !limits) return tellAverage(asked, series, today);
  if (order && !count) return tellRanked(asked, series, today);
  const isOfFew = (unit !== 'month' || figure.unit) && filled.length <= MAX_LISTED;
  return limits || isOfSteps || order || isOfFew
    ? tellEach(asked, { ...series, spans: filled }, today)
    : tellAverage(asked, series, today);
}
