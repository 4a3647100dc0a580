import { Duration, type DurationLikeObject } from 'luxon';
import { shiftDay } from '../../frame/dates.ts';
import { MONTHS, toOrdinal, UNITS, WEEKDAYS } from './calendarWords.ts';
import { COUNT, DAY, findPoint, MONTH, ORDINAL, UNIT, type Clock, type Found } from './findPoint.ts';
import { HOLIDAYS, SEASONS } from './holidays.ts';
import { matchWords, phrase, type Said } from './matchWords.ts';
import { format, parse, unitOf, whole, type Period, type Unit } from './periods.ts';
import { toNumber } from './tokens.ts';

/** What "the start of" a month is, or "late" in a year. Of others it is a month. */
const THIRDS: Partial<Record<Unit, DurationLikeObject>> = {
  week: { days: 2 },
  month: { days: 10 },
  year: { months: 4 },
};
const HALVES: typeof THIRDS = { month: { days: 15 }, year: { months: 6 } };

/** "The first week of", "the last 10 days of", "the second half of", "the end of" some period */
function cut(point: Period, { third, place = third ?? '', half, count, unit = 'day' }: Said): Period | undefined {
  const { startDate = '', endDate = '' } = point;
  const of = unitOf(point) ?? 'quarter';
  const size = third ? (THIRDS[of] ?? { months: 1 }) : half ? HALVES[of] : { [unit]: toNumber(count) ?? 1 };
  if (!size) return undefined;
  const nth = place.startsWith('mid') ? 2 : (toOrdinal(place) ?? 1);
  const isLast = ['end', 'late', 'last'].includes(place) || (half && nth === 2);
  const before = Duration.fromObject(size).mapUnits((length) => length * (nth - 1));
  const from = isLast ? parse(endDate).plus({ days: 1 }).minus(size) : parse(startDate).plus(before);
  const [first, last] = [format(from), format(from.plus(size).minus({ days: 1 }))];
  // A balance is that of one day.
  const day = isLast ? endDate : nth === 1 ? startDate : undefined;
  return first < startDate || last > endDate ? undefined : { startDate: first, endDate: last, day: third && day };
}

/** What is before "the end of" a month may still be on its last day. */
const dayBefore = ({ startDate, endDate, day }: Period) =>
  day === endDate && startDate !== endDate ? day : startDate && shiftDay(startDate, { days: -1 });
const dayAfter = ({ endDate }: Period) => endDate && shiftDay(endDate, { days: 1 });

/** "Until the 10th" begins with this month, what lies before that with its year, and what is still to come now. */
function reachUpTo(endDate: string | undefined, point: Period, { today, isAhead }: Clock): Period | undefined {
  if (!endDate) return undefined;
  const unit = unitOf(point);
  const isOfMonth = (!unit || unit === 'day' || unit === 'week') && endDate.slice(0, 7) === today.slice(0, 7);
  const begin = unit === 'year' ? undefined : format(parse(endDate).startOf(isOfMonth ? 'month' : 'year'));
  return { startDate: isAhead ? today : begin, endDate, isUpTo: true };
}

/** What a phrase before a point makes of it. */
const LEADS: [says: string, read: (point: Period, clock: Clock, said: Said) => Period | undefined][] = [
  [
    `(?:${COUNT} )?(?<unit>day|week|month)(?<several>s)? (?<side>before|after)`,
    (point, _, { count, several, unit = '', side }) => {
      const length = { [unit]: toNumber(count) ?? (several ? 3 : 1) };
      return side === 'before'
        ? { startDate: format(parse(point.startDate ?? '').minus(length)), endDate: dayBefore(point) }
        : { startDate: dayAfter(point), endDate: format(parse(point.endDate ?? '').plus(length)) };
    },
  ],
  [
    // "The weekend before Christmas", "the second Friday of March"
    `(?:(?<place>last|${ORDINAL}) (?!week ))?(?<name>${WEEKDAYS.join('|')}|weekend|week) (?<side>before|after|of|(?<=(?:last|${ORDINAL}) \\S+ )in)`,
    ({ startDate = '', endDate = '' }, _, { place = '', name = '', side }) => {
      const isLast = place === 'last';
      const day = isLast || side === 'after' ? endDate : shiftDay(startDate, { days: 7 * (toOrdinal(place) ?? 1) - 8 });
      return findPoint(['this', name], 0, { today: day, isAhead: side !== 'before' && !isLast })?.period;
    },
  ],
  // "Are we over this month?" is about the budget, and "within last week" isn't.
  [String.raw`(?<!\b(?:go|goes|went|gone|going|(?:am|are|is|was|were) i) )over|within`, (point) => point],
  [
    // "Since last year" a balance has changed from its end on, and "since March" with it.
    'since(?=(?<last> last)?)',
    ({ day, ...point }, { today }, { last }) => ({
      startDate: point.startDate,
      endDate: today,
      since: { ...point, day: last ? point.endDate : day },
    }),
  ],
  ['after', (point, { today }) => ({ startDate: dayAfter(point), endDate: today })],
  ['before', (point, clock) => reachUpTo(dayBefore(point), point, clock)],
  ['(?:up )?(?:until|till)|up to|through|by(?! this time)', (point, clock) => reachUpTo(point.endDate, point, clock)],
  [
    `(?<third>(?:start|beginning|middle|end)(?= (?:of|in))|early|mid|late)(?: (?:of|in))?|(?:(?<place>last|${ORDINAL})(?: (?:(?<half>half)|(?:${COUNT} )?${UNIT}s?))?) (?:of|in)`,
    (point, _, said) => cut(point, said),
  ],
];
const LEAD_PATTERNS = LEADS.map(([says, read]) => ({ pattern: phrase(`(?:the )?(?:${says})`), read }));

/** "Christmas", "since the end of May" */
function findOne(words: string[], index: number, clock: Clock): Found | undefined {
  for (const { pattern, read } of LEAD_PATTERNS) {
    const lead = matchWords(pattern, words, index);
    const point = lead && findOne(words, index + lead.length, clock);
    const period = point && read(point.period, clock, lead.said);
    if (period) return { period, length: lead.length + point.length };
  }
  return findPoint(words, index, clock);
}

/** Every word that may say when. */
export const PERIOD_WORDS = [
  ...[...MONTHS, ...WEEKDAYS, ...UNITS, ...UNITS.map((unit) => `${unit}s`), ...SEASONS.keys()],
  ...[...HOLIDAYS.keys()].flatMap((name) => name.split(' ')),
  ...`to until till through and last past previous current since between weekend yesterday today tomorrow recently
  lately this next`.split(/\s+/),
];

const DAY_ALONE = phrase(`(?:the )?${DAY}(?! (?:of )?${MONTH})`);

/** What a range reaches up to. "December 1 to 15" names the month once. */
function findSecond(first: Period, words: string[], index: number, clock: Clock): Found | undefined {
  const alone = (first.day ?? unitOf(first) === 'day') && matchWords(DAY_ALONE, words, index);
  if (!alone) return findOne(words, index, clock);
  const [start, day] = [parse(first.startDate ?? ''), Number(alone.said.day)];
  const date = start.plus({ months: day < start.day ? 1 : 0 }).set({ day });
  return date.isValid ? { period: whole(date, 'day'), length: alone.length } : undefined;
}

/** "From May to July", "between Christmas and today", or a single time */
function findRange(words: string[], index: number, clock: Clock): Found | undefined {
  const isBetween = words[index] === 'between';
  const from = index + (isBetween ? 1 : 0);
  const first = findOne(words, from, clock);
  if (!first) return undefined;
  const next = from + first.length;
  const joint = words[next] ?? '';
  // "Compare October to September" and "the difference between them" name two, "compare it from June to August" one.
  const isPair = isBetween || (joint === 'to' && words[index - 1] !== 'from');
  if (isPair && words.slice(0, index).some((word) => /^(?:compar|differ)/.test(word)))
    return { ...first, length: next - index };
  // "March and April" are two, unless "between" goes before them.
  const isRange = ['to', 'until', 'till', 'through', ...(isBetween ? ['and'] : [])].includes(joint);
  const second = isRange ? findSecond(first.period, words, next + 1, clock) : undefined;
  if (!second) return isBetween ? undefined : first;
  const { endDate = '', day = endDate } = second.period;
  const isBefore = ({ startDate = '' }: Period) => startDate <= day;
  // "March 1 to March 31, 2025" begins in 2025, while "from this year to last year" compares the two.
  const isOfSide = isBefore(first.period) || /^(?:this|last|now|today|yesterday)$/.test(words[from] ?? '');
  const start = isOfSide ? first.period : findOne(words, from, { today: day })?.period;
  if (!start || !isBefore(start)) return isBetween ? undefined : first;
  return {
    period: { startDate: start.startDate, endDate: day, ends: [start, second.period] },
    length: next + 1 + second.length - index,
  };
}

/** The period that begins at this word, if one does. */
export function findPeriod(words: string[], index: number, today: string): Found | undefined {
  const found = findRange(words, index, { today });
  const ahead = findRange(words, index, { today, isAhead: true });
  if (!found || !ahead) return found ?? ahead;
  const { startDate = '', endDate = '' } = ahead.period;
  const isOther = startDate !== found.period.startDate && startDate <= endDate && endDate >= today;
  return { ...found, period: { ...found.period, coming: isOther ? ahead.period : undefined } };
}
