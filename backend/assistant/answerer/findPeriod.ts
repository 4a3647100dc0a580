import { shiftDay } from '../../frame/dates.ts';
import { MONTHS, toDayOfMonth, toMonth, toUnit, UNITS, WEEKDAYS } from './calendarWords.ts';
import { findPart } from './findPart.ts';
import { findPoint, type Found } from './findPoint.ts';
import { HOLIDAYS, SEASONS } from './holidays.ts';
import { format, parse, unitOf, whole, type Period } from './periods.ts';

const RANGE_WORDS = ['to', 'until', 'till', 'through', 'and'];

/** "Before June" and "before June 5 this year" begin with the year, and "until the 10th" with the month. */
function startOfWhole(point: Period, endDate: string) {
  const unit = unitOf(point);
  if (unit === 'year') return undefined;
  const isOfMonth = !point.hasYear && (unit === 'day' || unit === 'week');
  return format(parse(endDate).startOf(isOfMonth ? 'month' : 'year'));
}

function reachUpTo(point: Period, endOf: (point: Period) => string | undefined, today: string): Period {
  const endDate = endOf(point);
  if (!endDate) return point;
  const next = point.coming ?? point;
  const nextEnd = endOf(next);
  return {
    startDate: startOfWhole(point, endDate),
    endDate,
    isUpTo: true,
    coming: nextEnd && nextEnd >= today ? { startDate: today, endDate: nextEnd } : undefined,
  };
}

const dayBefore = ({ startDate }: Period) => startDate && shiftDay(startDate, { days: -1 });
const lastDay = ({ endDate }: Period) => endDate;

/** What a word before a point makes of it. */
const LEADS: Record<string, (point: Period, today: string) => Period> = {
  'week of': ({ startDate }, today) => whole(parse(startDate ?? today), 'week'),
  'week before': ({ startDate }, today) => ({
    startDate: shiftDay(startDate ?? today, { days: -7 }),
    endDate: shiftDay(startDate ?? today, { days: -1 }),
  }),
  'month before': ({ startDate }, today) => ({
    startDate: format(parse(startDate ?? today).minus({ months: 1 })),
    endDate: shiftDay(startDate ?? today, { days: -1 }),
  }),
  'weekend before': ({ startDate }, today) => {
    const sunday = parse(startDate ?? today).minus({ days: parse(startDate ?? today).weekday });
    return { startDate: format(sunday.minus({ days: 1 })), endDate: format(sunday) };
  },
  'day before': (point) => ({ startDate: dayBefore(point), endDate: dayBefore(point) }),
  'day after': ({ endDate }, today) => ({
    startDate: shiftDay(endDate ?? today, { days: 1 }),
    endDate: shiftDay(endDate ?? today, { days: 1 }),
  }),
  since: (point, today) => ({ startDate: point.startDate, endDate: today, since: point }),
  after: ({ endDate }, today) => ({ startDate: endDate && shiftDay(endDate, { days: 1 }), endDate: today }),
  before: (point, today) => reachUpTo(point, dayBefore, today),
  until: (point, today) => reachUpTo(point, lastDay, today),
  till: (point, today) => reachUpTo(point, lastDay, today),
  through: (point, today) => reachUpTo(point, lastDay, today),
  by: (point, today) => reachUpTo(point, lastDay, today),
  'up to': (point, today) => reachUpTo(point, lastDay, today),
};

/** "The Friday after Thanksgiving" */
function findWeekdayBeside(words: string[], start: number, today: string): Found | undefined {
  const index = words[start] === 'the' ? start + 1 : start;
  const weekday = WEEKDAYS.indexOf(words[index] ?? '') + 1;
  const isAfter = words[index + 1] === 'after';
  const point = weekday && (isAfter || words[index + 1] === 'before') ? findPoint(words, index + 2, today) : undefined;
  const from = isAfter ? point?.period.endDate : point?.period.startDate;
  if (!point || !from) return undefined;
  const days = isAfter
    ? ((weekday - parse(from).weekday + 6) % 7) + 1
    : -(((parse(from).weekday - weekday + 6) % 7) + 1);
  const day = shiftDay(from, { days });
  return { period: { startDate: day, endDate: day }, length: index + 2 - start + point.length };
}

function findLed(words: string[], start: number, today: string): Found | undefined {
  const index = words[start] === 'the' ? start + 1 : start;
  const lead = [words.slice(index, index + 2).join(' '), words[index] ?? ''].find((each) => Object.hasOwn(LEADS, each));
  if (!lead) return undefined;
  const length = lead.split(' ').length;
  const point = findPart(words, index + length, today) ?? findPoint(words, index + length, today);
  const period = point && LEADS[lead]?.(point.period, today);
  return period && { period, length: index - start + length + point.length };
}

/** "By this time last month" is what there was of it by then. */
function findThen(words: string[], start: number, today: string): Found | undefined {
  const index = ['by', 'at', 'until'].includes(words[start] ?? '') ? start + 1 : start;
  const [, noun = '', last, word] = words.slice(index, index + 4);
  const unit = toUnit(word);
  if (words[index] !== 'this' || !['time', 'day', 'point'].includes(noun) || last !== 'last' || !unit) return undefined;
  const then = parse(today).minus({ [unit]: 1 });
  const since = whole(then, unit);
  return { period: { startDate: since.startDate, endDate: format(then), since }, length: index + 4 - start };
}

/** Every word that may say when. */
export const PERIOD_WORDS = [
  ...[...MONTHS, ...WEEKDAYS, ...UNITS, ...UNITS.map((unit) => `${unit}s`), ...RANGE_WORDS],
  ...[...HOLIDAYS.keys()].flatMap((name) => name.split(' ')),
  ...SEASONS.keys(),
  ...['last', 'past', 'previous', 'current', 'since', 'between', 'weekend', 'yesterday', 'today', 'tomorrow'],
  ...['recently', 'lately', 'this', 'next'],
];

/** "December 1 to 15" names the month once. */
function findSecond(first: Period, words: string[], index: number, today: string): Found | undefined {
  if (['now', 'date'].includes(words[index] ?? '')) return { period: { startDate: today, endDate: today }, length: 1 };
  const at = words[index] === 'the' ? index + 1 : index;
  const day = toDayOfMonth(words[at]);
  const hasMonth = toMonth(words, at + 1) ?? (words[at + 1] === 'of' ? toMonth(words, at + 2) : undefined);
  const start = unitOf(first) === 'day' && first.startDate;
  if (!day || hasMonth || !start) return findPoint(words, index, today);
  const date = parse(start).set({ day });
  return date.isValid
    ? { period: { startDate: format(date), endDate: format(date) }, length: at + 1 - index }
    : undefined;
}

/** The latest start before an end: "March 1 to March 31, 2025" is one of 2025, "the 1st to the 15th of May" one of May. */
function startBefore({ period, cycle }: Found, end: string) {
  const day = parse(period.startDate ?? '');
  if (!cycle) return format(day);
  const then = parse(end);
  const near = cycle === 'year' ? day.set({ year: then.year }) : day.set({ year: then.year, month: then.month });
  const start = cycle === 'week' ? day : near;
  return format(format(start) > end ? start.minus({ [cycle]: 1 }) : start);
}

/** The period that begins at this word, if one does. */
export function findPeriod(words: string[], index: number, today: string): Found | undefined {
  const led =
    findThen(words, index, today) ??
    findWeekdayBeside(words, index, today) ??
    findLed(words, index, today) ??
    findPart(words, index, today);
  if (led) return led;
  const isBetween = words[index] === 'between';
  const from = index + (isBetween ? 1 : 0);
  const first = findPoint(words, from, today);
  if (!first) return undefined;

  const next = from + first.length;
  const joint = words[next] ?? '';
  // "March and April" are two periods, unless "between" goes before them.
  // "Compare October to September" names two, "compare it from June to August" one.
  const hasBefore = (start: string) => words.slice(0, index).some((word) => word.startsWith(start));
  // "The difference between October and November" is that of two as well.
  const isPair =
    (joint === 'to' && words[index - 1] !== 'from' && hasBefore('compar')) || (isBetween && hasBefore('differ'));
  const isRange = RANGE_WORDS.includes(joint) && !isPair && (joint !== 'and' || isBetween);
  // "Between Christmas and New Year's last year" begins in that year.
  const isOfStart = (found?: Found) =>
    found !== undefined && words[next + found.length] === 'year' && first.cycle === 'year' && found.length > 2;
  const second = isRange ? findSecond(first.period, words, next + 1, today) : undefined;
  if (second && first.period.startDate && second.period.endDate) {
    const endDate =
      isOfStart(second) && (first.period.startDate ?? '').slice(5) > second.period.endDate.slice(5)
        ? format(parse(second.period.endDate).plus({ years: 1 }))
        : second.period.endDate;
    const startDate = startBefore(first, endDate);
    // "From this year to last year" compares the two.
    if (startDate <= (second.period.startDate ?? '') || endDate > second.period.endDate) {
      const [start, end] = [first.period.coming?.startDate, second.period.coming?.endDate];
      const coming = start && end && start <= end ? { startDate: start, endDate: end } : undefined;
      return {
        period: { startDate, endDate, coming, ends: [first.period, second.period] },
        length: next + 1 + second.length - index,
      };
    }
  }
  if (isBetween && isPair) return { ...first, length: next - index };
  return isBetween ? undefined : first;
}
