import { sortBy, sumBy, upperFirst } from 'es-toolkit';
import { chartBlock } from '../blocks/blocks.ts';
import { difference } from '../tools/readMoney.ts';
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
  listAmounts,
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
  const went = (side: number) => `it ${side > 0 ? 'went up' : side < 0 ? 'went down' : 'changed'}`;
  const steps = spans.slice(1).flatMap((span, index) => {
    const gap = difference(span.amount, spans[index]?.amount ?? 0);
    const amount = direction ? gap * direction : Math.abs(gap);
    return span.isWhole && (tell === 'average' || amount > 0) ? { ...span, amount } : [];
  });
  const say = (amount: number, rest = '') =>
    `${upperFirst(went(amount < 0 ? -direction : direction))} by ${bold(Math.abs(amount), figure.unit)}${rest}`;
  return {
    ...series,
    spans: steps,
    phrase: `${phrase} in which ${went(direction)}`,
    figure: { ...figure, say, isLevel: false },
  };
}

/** "Spending by month", "Which month was the dearest?", "Months over $700", "Was it ever below $5,000?" */
export async function tellSeries(asked: Asked, given: Series, today: string): Promise<Answer | undefined> {
  const { order, place = 1, count, limits, sumLimits, change, tell } = asked;
  const isOfSteps = hasDirection(asked) || (change && tell === 'when');
  const series = isOfSteps ? toSteps(given, asked) : given;
  const { subject, unit, spans, figure, period, phrase = '', note, show } = series;
  const { say, isLevel } = figure;
  const within = describePeriod(period, today);
  const known = spans.filter(({ isWhole }) => isWhole);
  const points = spans.map((span) => ({ label: nameSpan(span, today), values: [span.amount] }));
  const blocks = series.blocks ?? (figure.unit ? [] : chartBlock('bar', upperFirst(unit), [subject], points));
  const whenOf = (span: Span) =>
    isLevel && span.isWhole && unit !== 'day' ? `at the end of ${nameSpan(span, today)}` : describePeriod(span, today);
  // "Our biggest expense every month" is none of the months.
  const isRanked = order !== undefined && tell !== 'average';
  if (isRanked && !count) {
    // The first week of a month is none of those that rank.
    if (order === 'first' || order === 'latest') return undefined;
    const isLeast = isOfLeast(order, figure);
    const found = sortBy(isLeast ? known : spans, [({ amount }) => (isLeast ? amount : -amount)])[place - 1];
    if (!found) return undefined;
    const [verdict, distance] = judgeSum(found.amount, sumLimits, figure.unit);
    const others = place === 1 ? `No other ${unit}` : `Only ${countOf(place - 1, unit)}`;
    const rank = `${others} ${within} ${place > 2 ? 'were' : 'was'} ${isLeast ? 'lower' : 'higher'}.`;
    const told = { ...figure, amount: found.amount, when: whenOf(found) };
    return {
      ...compose(subject, [verdict, tellFigure(told), distance, rank, note], (await show?.(found)) ?? blocks),
      figure: told,
      one: nameSpan(found, today),
    };
  }
  const filled = spans.filter(({ amount }) => amount !== 0);
  const isListed =
    (isOfSteps && tell !== 'average') ||
    isRanked ||
    limits !== undefined ||
    tell === 'count' ||
    (tell !== 'average' && (unit !== 'month' || figure.unit) && filled.length <= MAX_LISTED);
  if (isListed) {
    const things = (limits ? spans : filled).map((span) => ({ name: nameSpan(span, today), amount: span.amount }));
    const which = `${phrase} ${within}`;
    const { sentence, picked } = pickThings(asked, { things, noun: unit, which, unit: figure.unit });
    // Of many days, the first tells since when.
    const one = listAmounts(picked.slice(0, 1), ({ amount }) => formatAmount(amount, figure.unit));
    const isMany = picked.length > MAX_LISTED;
    const told = isMany ? `${sentence.slice(0, sentence.indexOf(': '))}, the first of them ${one}.` : sentence;
    return { ...compose(subject, [told, note], blocks), parts: figure.unit ? [] : picked };
  }
  const [first, last, current] = [known[0], known.at(-1), spans.find(({ endDate }) => endDate >= today)];
  const tellCurrent =
    current &&
    `${unit === 'day' ? 'Today' : `This ${unit}`} it is ${formatAmount(current.amount, figure.unit)} so far.`;
  if (!first || !last) {
    const soFar = current && `${say(current.amount)} this ${unit} so far.`;
    return compose(subject, [soFar, `There is no whole ${unit} yet to work out an average from.`, note], blocks);
  }
  const scale = figure.unit ? 10 : 100;
  const amount = Math.round(sumBy(known, (span) => Math.round(span.amount * scale)) / known.length) / scale;
  const all = describePeriod({ startDate: first.startDate, endDate: last.endDate }, today);
  const ofSpan = (span: Span) => `${formatAmount(span.amount, figure.unit)} ${whenOf(span)}`;
  const average = `${say(amount, known.length === 1 ? '' : isLevel ? ' on average' : ` a ${unit} on average`)} ${all}.`;
  const [verdict, distance] = judgeSum(amount, sumLimits, figure.unit);
  const answer = compose(
    subject,
    [
      verdict,
      ...(order ? [series.parts, average] : [average, distance, series.parts]),
      known.length > 1 && unit !== 'day' && `It was ${ofSpan(first)} and ${ofSpan(last)}.`,
      tellCurrent,
      note,
    ],
    blocks,
  );
  return { ...answer, figure: { ...figure, amount, when: all } };
}
