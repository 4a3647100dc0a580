import { Duration } from 'luxon';
import { shiftDay } from '../../frame/dates.ts';
import { MONTHS, toOrdinal, UNITS, WEEKDAYS } from './calendarWords.ts';
import { COUNT, findPoint, HOLIDAY, ORDINAL, UNIT, type Clock, type Found } from './findPoint.ts';
import { HOLIDAYS, SEASONS } from './holidays.ts';
import { matchWords, phrase, type Said } from './matchWords.ts';
import { divide, format, parse, toPeriod, unitOf, whole, type Period } from './periods.ts';
import { toNumber } from './tokens.ts';

/** "The first 2 weeks of" a period, "the end of" it, "the second Friday of" it, or "the 3 days before" it */
function takePart(period: Period, { third, place = third ?? '', half, count, unit, several, name, side }: Said) {
  const { startDate = '', endDate = '' } = period;
  const nth = place.startsWith('mid') ? 2 : (toOrdinal(place) ?? 1);
  const isLast = ['end', 'late', 'last'].includes(place) || (half && nth === 2);
  const number = toNumber(count) ?? (several ? 3 : 1);
  const size = Duration.fromObject(
    third ? divide(period, 3) : half ? divide(period, 2) : name ? { weeks: 1 } : { [unit ?? 'day']: number },
  );
  const edge = isLast || side === 'after' ? parse(endDate).plus({ days: 1 }) : parse(startDate);
  const from =
    isLast || side === 'before' ? edge.minus(size) : edge.plus(size.mapUnits((length) => length * (nth - 1)));
  const part = toPeriod(from, from.plus(size).minus({ days: 1 }));
  // In each 7 days there is one Friday.
  if (name) return findPoint(['this', name], 0, { today: part.endDate })?.period;
  if (!side && part.endDate > endDate) return undefined;
  // A balance is that of one day.
  return { ...part, day: third && (isLast ? endDate : part.startDate) };
}

/** "Until the 10th" begins with this month, what lies before that with its year, and what is still to come now. */
function reachUpTo(endDate: string, point: Period, { today, isAhead }: Clock): Period {
  const unit = unitOf(point);
  const isOfMonth = unit !== 'month' && endDate.slice(0, 7) === today.slice(0, 7);
  const begin = unit === 'year' ? undefined : format(parse(endDate).startOf(isOfMonth ? 'month' : 'year'));
  return { startDate: isAhead ? today : begin, endDate, isUpTo: true };
}

const NAMED_DAYS = `(?<name>${WEEKDAYS.join('|')}|weekend)`;

/** What a phrase before a point makes of it. */
const LEADS: [says: string, read: (point: Period, clock: Clock, said: Said) => Period | undefined][] = [
  ['week of|around', ({ startDate = '' }) => whole(parse(startDate), 'week')],
  [
    `(?:(?:${COUNT} )?${UNIT}(?<several>s)?|${NAMED_DAYS}) (?<side>before|after)`,
    (point, _, said) => takePart(point, said),
  ],
  [
    `(?<third>(?:start|beginning|middle|end)(?= (?:of|in))|early|mid|late)(?: (?:of|in))?|(?<place>last|${ORDINAL})(?: (?:(?<half>half)|(?:${COUNT} )?${UNIT}s?|${NAMED_DAYS}))? (?:of|in)`,
    (point, _, said) => takePart(point, said),
  ],
  // "Are we over this month?" is about the budget.
  [`within|over(?= the | (?:${HOLIDAY}))`, (point) => point],
  [
    // "Since last year" a balance has changed from its end on, and "since March" with it.
    'since(?=(?<last> last)?)',
    ({ day, ...point }, { today }, { last }) => ({
      startDate: point.startDate,
      endDate: today,
      since: { ...point, day: last ? point.endDate : day },
    }),
  ],
  ['after', ({ endDate = '' }, { today }) => ({ startDate: shiftDay(endDate, { days: 1 }), endDate: today })],
  [
    '(?:up )?(?:until|till)|up to|through|by(?! this time)|before(?= (?:the )?end of)',
    (point, clock) => reachUpTo(point.endDate ?? clock.today, point, clock),
  ],
  ['before', (point, clock) => reachUpTo(shiftDay(point.startDate ?? clock.today, { days: -1 }), point, clock)],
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

/** "From May to July", "between Christmas and today", or a single time */
function findRange(words: string[], index: number, clock: Clock): Found | undefined {
  const isBetween = words[index] === 'between';
  const from = index + Number(isBetween);
  const first = findOne(words, from, clock);
  if (!first) return undefined;
  const next = from + first.length;
  // "Compare October to September" and "the difference between them" name two, "compare it from June to August" one.
  if (words.slice(0, index).some((word) => /^(?:compar|differ)/.test(word))) return { ...first, length: next - index };
  // "March and April" are two, unless "between" goes before them.
  const isRange = ['to', 'until', 'till', 'through', ...(isBetween ? ['and'] : [])].includes(words[next] ?? '');
  const second = isRange ? findOne(words, next + 1, clock) : undefined;
  const single = isBetween ? undefined : first;
  if (!second) return single;
  /** One end may tell of which month or year the other is, unless that says so: "from this year to last year" is no time. */
  const findOther = (at: number, { period }: Found, other: Clock) =>
    /^(?:this|last|next|now|to\w+|yesterday)$/.test(words[at] ?? '')
      ? period
      : (findOne(words, at, other)?.period ?? period);
  const isShorter = UNITS.indexOf(second.period.cycle ?? 'year') < UNITS.indexOf(first.period.cycle ?? 'day');
  const last = isShorter
    ? findOther(next + 1, second, { today: first.period.startDate ?? '', isAhead: true })
    : second.period;
  const { endDate = '', day = endDate } = last;
  const isBefore = ({ startDate = '' }: Period) => startDate <= day;
  const start = isBefore(first.period) ? first.period : findOther(from, first, { today: day });
  if (!isBefore(start)) return single;
  return {
    period: { startDate: start.startDate, endDate: day, since: start, until: last },
    length: next + 1 + second.length - index,
  };
}

/** The period that begins at this word, if one does. */
export function findPeriod(words: string[], index: number, today: string): Found | undefined {
  const found = findRange(words, index, { today });
  const ahead = findRange(words, index, { today, isAhead: true });
  if (!found || !ahead) return found ?? ahead;
  const { startDate = '', endDate = '' } = ahead.period;
  return { ...found, period: { ...found.period, coming: startDate <= endDate ? ahead.period : undefined } };
}
