import { sortBy } from 'es-toolkit';
import { shiftDay } from '../../../frame/dates.ts';
import type { Answer, Figure } from '../../types.ts';
import type { Ask } from '../ask.ts';
import { cutAlike, describePeriod, findCurrent, unitOf, type Period } from '../periods.ts';
import { composeNothing } from '../records.ts';
import { compose, formatDay, judgeSum, tellFigure, tellGap, type Sentence } from '../sentences.ts';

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
  say: (isNow: boolean) => Figure['say'];
  /** What has to be known of it. */
  causes?: Sentence[];
  parts?: Answer['parts'];
  blocks?: string[];
}

/** A change counts from the evening before. What it is held against "than" or "since" reaches up to today. */
function toSpan({ periods, than, all, change, today }: Ask): Period {
  const [asked] = periods;
  const against = than.periods[0];
  if (against) {
    const current = asked ? undefined : findCurrent(against, today);
    const alike = current ? cutAlike(against, current, today) : against;
    const [startDate, endDate] = [against.day ?? alike.endDate ?? today, asked?.endDate ?? today].sort();
    return { startDate, endDate };
  }
  if (all) return {};
  if (!asked) return { startDate: shiftDay(today, { years: -1 }), endDate: today };
  const { startDate, endDate, day, since } = asked;
  // "Since last year" begins at its end, and "since March" with it.
  if (since?.endDate && findCurrent(since, today)?.startDate === shiftDay(since.endDate, { days: 1 }))
    return { startDate: since.endDate, endDate };
  // "Compare it now and a year ago"
  return day
    ? { startDate: day, endDate: change === 'any' && day < today ? today : day }
    : { startDate: startDate && shiftDay(startDate, { days: -1 }), endDate };
}

/** "Has checking ever been below $5,000?", "What was our second highest net worth?", "When was it less than $6,000?" */
function tellDay(
  { periods, order, place = 1, limits, sumLimits, today }: Ask,
  found: Levels,
  toFigure: (point: Point) => Figure,
) {
  const { subject, points, blocks } = found;
  const { min = -Infinity, max = Infinity } = limits ?? {};
  const within = points.filter(({ amount }) => amount >= min && amount <= max);
  const isHighest = order ? order === 'most' || order === 'best' : sumLimits?.min !== undefined;
  const ranked = sortBy(within, [({ amount }) => (isHighest ? -amount : amount)]);
  const told = ranked[place - 1];
  const when = describePeriod(periods[0] ?? {}, today);
  if (!told) return compose(subject, [`That was on no day ${when}.`], blocks);
  const figure = toFigure(told);
  const [verdict, distance] = judgeSum(told.amount, sumLimits, found.unit);
  const which = `That is ${place > 1 ? `number ${place} of the` : 'the'} ${isHighest ? 'highest' : 'lowest'} ${when}.`;
  return { ...compose(subject, [verdict, tellFigure(figure), which, distance], blocks), figure };
}

/** What there was on some day, and how it had changed: "How has our net worth changed in March?" */
export async function tellLevels(
  ask: Ask,
  read: (span: Period, isDaily: boolean) => Promise<Levels> | Levels,
): Promise<Answer | undefined> {
  const { periods, order, change, limits, sumLimits, today } = ask;
  const [one] = periods;
  // Whether it was as much "ever" or "this year" is for each of the days to tell.
  const isOfAnyDay = sumLimits && periods.some((period) => !period.day && unitOf(period) !== 'day');
  // What changed most is told of in any case.
  const isOfDays = isOfAnyDay ?? ((order && !change) || limits !== undefined);
  const span = isOfDays ? (one ?? {}) : toSpan(ask);
  const found = await read(span, isOfDays);
  const [first, last] = [found.points[0], found.points.at(-1)];
  // What it is held against has to be known.
  const isUnknown = ask.than.periods.length > 0 && first && span.startDate && first.date > span.startDate;
  if (!first || !last || isUnknown)
    return composeNothing(ask.runTool, found.subject, [
      `I found no figures ${describePeriod(isUnknown ? { startDate: span.startDate, endDate: span.startDate } : span, today)}.`,
    ]);
  const toFigure = ({ date, amount }: Point): Figure => ({
    amount,
    unit: found.unit,
    say: found.say(date === today),
    when: date === today ? '' : `on ${formatDay(date)}`,
    isLevel: true,
  });
  if (isOfDays) return tellDay(ask, found, toFigure);
  const figure = toFigure(last);
  const [verdict, distance] = judgeSum(figure.amount, sumLimits, found.unit);
  const isOneDay = first.date === last.date;
  // "Are the cards paid off?" asks for more than less.
  const asked = ask.about.includes('debts') ? {} : ask;
  // "Was it higher in May than in June?" is about May.
  const isTurned = (one?.endDate ?? today) < (ask.than.periods[0]?.endDate ?? '');
  const [now, before] = isTurned ? [toFigure(first), figure] : [figure, toFigure(first)];
  const told = isOneDay ? [tellFigure(figure)] : tellGap(now, before, asked);
  const causes = isTurned ? [] : (found.causes ?? []);
  return {
    ...compose(found.subject, [verdict, ...told, distance, ...causes], found.blocks),
    figure,
    parts: ask.by && found.parts,
  };
}
