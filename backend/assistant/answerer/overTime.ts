import { sumBy, upperFirst } from 'es-toolkit';
import { chartBlock } from '../blocks/blocks.ts';
import { difference } from '../tools/readMoney.ts';
import type { Answer, Figure } from '../types.ts';
import { pickThings } from './measures/things.ts';
import { describePeriod, nameSpan, type Period, type Unit } from './periods.ts';
import type { Request } from './request.ts';
import { bold, compose, countOf, formatAmount } from './sentences.ts';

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
  figure: Pick<Figure, 'say' | 'unit' | 'isLevel'>;
  /** Within which they lie. */
  period: Period;
  /** " on Groceries", for a sentence without the figure. */
  phrase?: string;
  note?: string | false;
  /** What each is made of on average, and whether that was asked for. */
  parts?: string;
  isOfParts?: boolean;
  blocks?: string[];
  /** What lies behind the one that was asked for. */
  show?: (span: Span) => Promise<string[]>;
}

type Asked = Pick<Request, 'order' | 'place' | 'count' | 'limits' | 'change' | 'tell'>;

/** "In which months did our net worth drop?" is about the steps from each to the next. */
function toSteps({ spans, figure, phrase = '', ...series }: Series, change: 'more' | 'less'): Series {
  const sign = change === 'more' ? 1 : -1;
  const steps = spans
    .slice(1)
    .map((span, index) => ({ ...span, amount: sign * difference(span.amount, spans[index]?.amount ?? 0) }))
    .filter(({ amount, isWhole }) => isWhole && amount > 0);
  const went = `it went ${change === 'more' ? 'up' : 'down'}`;
  const say = (amount: number, rest = '') => `${upperFirst(went)} by ${bold(amount, figure.unit)}${rest}`;
  return { ...series, spans: steps, phrase: `${phrase} in which ${went}`, figure: { ...figure, say, isLevel: false } };
}

/** "Spending by month", "Which month was the dearest?", "Months over $700" */
export async function tellSeries(asked: Asked, given: Series, today: string): Promise<Answer | undefined> {
  const { order, place = 1, count, limits, change, tell } = asked;
  const isOfSteps = change === 'more' || change === 'less';
  const series = isOfSteps ? toSteps(given, change) : given;
  const { subject, unit, spans, figure, period, phrase = '', note, show } = series;
  const { say, isLevel } = figure;
  const within = describePeriod(period, today);
  const known = spans.filter(({ isWhole }) => isWhole);
  const points = spans.map((span) => ({ label: nameSpan(span, today), values: [span.amount] }));
  const blocks = series.blocks ?? (figure.unit ? [] : chartBlock('bar', upperFirst(unit), [subject], points));
  const whenOf = (span: Span) =>
    isLevel && span.isWhole ? `at the end of ${nameSpan(span, today)}` : describePeriod(span, today);
  const pick = (each: Span[], which: string) => {
    const things = each.map((span) => ({ name: nameSpan(span, today), amount: span.amount }));
    return pickThings(asked, { things, noun: unit, which, unit: figure.unit }).sentence;
  };
  if (order && !count) {
    const isLeast = order === 'least';
    const ranked = (isLeast ? known : spans).toSorted((a, b) => (isLeast ? a.amount - b.amount : b.amount - a.amount));
    const found = ranked[place - 1];
    if (!found) return undefined;
    const others = place === 1 ? `No other ${unit}` : `Only ${countOf(place - 1, unit)}`;
    const rank = `${others} ${within} ${place > 2 ? 'were' : 'was'} ${isLeast ? 'lower' : 'higher'}.`;
    return {
      ...compose(subject, [`${say(found.amount)} ${whenOf(found)}.`, rank, note], (await show?.(found)) ?? blocks),
      one: nameSpan(found, today),
    };
  }
  const isListed =
    isOfSteps ||
    order !== undefined ||
    limits !== undefined ||
    tell === 'count' ||
    (unit !== 'month' && spans.length <= MAX_LISTED);
  if (isListed) return compose(subject, [pick(spans, `${phrase} ${within}`), note], blocks);
  const [first, last, current] = [known[0], known.at(-1), spans.find(({ endDate }) => endDate >= today)];
  const tellCurrent = current && `This ${unit} it is ${formatAmount(current.amount, figure.unit)} so far.`;
  if (!first || !last) {
    const soFar = current && `${say(current.amount)} this ${unit} so far.`;
    return compose(subject, [soFar, `There is no whole ${unit} yet to work out an average from.`, note], blocks);
  }
  const scale = figure.unit ? 10 : 100;
  const amount = Math.round(sumBy(known, (span) => Math.round(span.amount * scale)) / known.length) / scale;
  const all = describePeriod({ startDate: first.startDate, endDate: last.endDate }, today);
  const ofSpan = (span: Span) => `${formatAmount(span.amount, figure.unit)} ${whenOf(span)}`;
  const average = `${say(amount, isLevel ? ' on average' : ` a ${unit} on average`)} ${all}.`;
  const answer = compose(
    subject,
    [
      ...(series.isOfParts ? [series.parts, average] : [average, series.parts]),
      known.length > 1 && `It was ${ofSpan(first)} and ${ofSpan(last)}.`,
      tellCurrent,
      note,
    ],
    blocks,
  );
  return { ...answer, figure: { ...figure, amount, when: all } };
}
