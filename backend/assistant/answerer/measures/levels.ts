import { shiftDay } from '../../../frame/dates.ts';
import type { Answer, Figure } from '../../types.ts';
import type { Ask } from '../ask.ts';
import { tellSeries } from '../overTime.ts';
import { describePeriod, pastYear, unitOf, type Period } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { compose, directionOf, formatDay, judgeSum, tellFigure, tellGap, type Sentence } from '../sentences.ts';

interface Point {
  date: string;
  amount: number;
}

/** What there was from day to day: a balance, or a credit score. */
interface Levels {
  subject: string;
  /** In order. */
  points: Point[];
  unit?: Figure['unit'];
  isCost?: boolean;
  say: (isNow: boolean) => Figure['say'];
  /** What has to be known of it. */
  causes?: Sentence[];
  parts?: Answer['parts'];
  blocks?: string[];
}

const dayOf = ({ day, endDate }: Period) => day ?? endDate;

/** A change counts from the evening before. What it is held against "than" or "since" reaches up to today. */
export function toSpan({ periods, than, all, change, today }: Ask): Period {
  const [asked = all ? {} : pastYear(today)] = periods;
  const [against] = than.periods;
  if (against) {
    const [startDate, endDate] = [dayOf(against) ?? today, dayOf(asked) ?? today].sort();
    return { startDate, endDate };
  }
  const { startDate, day, since } = asked;
  return {
    startDate: since?.day ?? day ?? (startDate && shiftDay(startDate, { days: -1 })),
    // "Compare it now and a year ago"
    endDate: day && change === 'any' ? today : dayOf(asked),
  };
}

/** What there was on some day, and how it had changed: "How has our net worth changed in March?" */
export async function tellLevels(
  asked: Ask,
  read: (span: Period, isDaily: boolean) => Promise<Levels> | Levels,
): Promise<Answer | undefined> {
  const { order, change, limits, sumLimits, today } = asked;
  const [one] = asked.periods;
  // "Was it higher in May?" is held against now.
  const now = asked.isOfThen && one?.startDate ? [{ startDate: today, endDate: today }] : [];
  const than = { ...asked.than, periods: [...asked.than.periods, ...now] };
  const ask = { ...asked, than };
  // Whether it was as much "ever" or "this year" is for each of the days to tell, and when it was highest.
  const isOfAny = sumLimits && one && unitOf(one) !== 'day';
  const isOfDays = Boolean((order && !change) || limits || isOfAny);
  // When it went up is told by its months, and the largest part of it by no day.
  if (isOfDays ? ask.by : ask.tell === 'when') return undefined;
  // What there was on a day is held against nothing.
  const isOfDay = one && unitOf(one) === 'day' && !change && than.periods.length === 0;
  const span = isOfDays || isOfDay ? (one ?? {}) : toSpan(ask);
  const { subject, points, unit, isCost, say, causes = [], parts, blocks } = await read(span, isOfDays);
  const [first, last] = [points[0], points.at(-1)];
  // What it is held against has to be known.
  const isUnknown = than.periods.length > 0 && (first?.date ?? '') > (span.startDate ?? '');
  if (!first || !last || isUnknown) {
    return composeNothing(ask.runTool, subject, [`I found no figures ${describePeriod(span, today)}.`]);
  }
  const kind = { unit, isCost, isLevel: true };
  if (isOfDays) {
    const spans = points.map(({ date, amount }) => ({ startDate: date, endDate: date, amount, isWhole: true }));
    return tellSeries(
      { ...ask, change: undefined, order: order ?? (sumLimits && (sumLimits.min === undefined ? 'least' : 'most')) },
      { subject, unit: 'day', spans, figure: { ...kind, say: say(false) }, period: span, blocks },
      today,
    );
  }
  const toFigure = ({ date, amount }: Point): Figure => ({
    ...kind,
    amount,
    say: say(date === today),
    when: date === today ? '' : `on ${formatDay(date)}`,
  });
  const figure = toFigure(last);
  // "Why is it so high?" has no answer where it is lower.
  if (ask.by && directionOf(change, kind) * (last.amount - first.amount) < 0) return undefined;
  const [verdict, distance] = judgeSum(figure.amount, sumLimits, unit);
  // "Are the cards paid off?" asks for more than less.
  const judged = ask.about.includes('debts') && change === 'less' ? {} : ask;
  // "Was it higher in May than in June?" is about May.
  const isTurned = (one?.endDate ?? today) < (than.periods[0]?.endDate ?? '');
  const [told, before] = isTurned ? [toFigure(first), figure] : [figure, toFigure(first)];
  const sentences =
    first === last ? [tellFigure(figure), change && "What it was before isn't known."] : tellGap(told, before, judged);
  return {
    ...compose(subject, [verdict, ...sentences, distance, ...causes], blocks),
    figure,
    parts: ask.by && parts,
  };
}
