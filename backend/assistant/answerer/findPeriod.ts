import { shiftDay } from '../../frame/dates.ts';
import { MONTHS, toOrdinal, UNITS, WEEKDAYS } from './calendarWords.ts';
import { COUNT, DAY, findPoint, MONTH, ORDINAL, UNIT, type Found } from './findPoint.ts';
import { HOLIDAYS, SEASONS } from './holidays.ts';
import { matchWords, phrase, type Said } from './matchWords.ts';
import { format, parse, unitOf, whole, type Period, type Unit } from './periods.ts';
import { toNumber } from './tokens.ts';

type Size = [count: number, unit: Unit];

/** What "the end of" a month is, or of something else. */
const ENDS: Record<Unit, Size> = {
  day: [1, 'day'],
  week: [2, 'day'],
  month: [10, 'day'],
  quarter: [1, 'month'],
  year: [1, 'month'],
};
const HALVES: Partial<Record<Unit, Size>> = { month: [15, 'day'], year: [6, 'month'] };

/** "The first week of", "the last 10 days of", "the second half of", "the end of" some period */
function cut(period: Period, { end, place, half, count, unit }: Said): Period | undefined {
  const of = unitOf(period);
  const { startDate, endDate, coming } = period;
  const [steps, step] =
    (of && (half ? HALVES[of] : end ? ENDS[of] : [toNumber(count) ?? 1, (unit as Unit | undefined) ?? 'day'])) ?? [];
  if (!steps || !step || !startDate || !endDate) return undefined;
  const isLast = end === 'end' || place === 'last' || (half && toOrdinal(place) === 2);
  const before = steps * ((toOrdinal(place) ?? 1) - 1);
  const after = parse(endDate).plus({ days: 1 });
  const from = isLast ? after.minus({ [step]: steps }) : parse(startDate).plus({ [step]: before });
  const to = isLast ? after : parse(startDate).plus({ [step]: before + steps });
  if (format(from) < startDate || to > after) return undefined;
  // A balance is that of one day.
  const day = end && (isLast ? endDate : startDate);
  const next = coming && cut(coming, { end, place, half, count, unit });
  return { startDate: format(from), endDate: format(to.minus({ days: 1 })), day, coming: next };
}

/** "Until the 10th" begins with this month, and what lies before that with the year. */
function reachUpTo(point: Period, endOf: (point: Period) => string | undefined, today: string): Period {
  const endDate = endOf(point);
  if (!endDate) return point;
  const unit = unitOf(point);
  const isOfMonth = (unit === 'day' || unit === 'week') && endDate.slice(0, 7) === today.slice(0, 7);
  const nextEnd = endOf(point.coming ?? point);
  return {
    startDate: unit === 'year' ? undefined : format(parse(endDate).startOf(isOfMonth ? 'month' : 'year')),
    endDate,
    isUpTo: true,
    coming: nextEnd && nextEnd >= today ? { startDate: today, endDate: nextEnd } : undefined,
  };
}

/** What is before "the end of" a month may still be on its last day. */
const dayBefore = ({ startDate, endDate, day }: Period) =>
  day === endDate && startDate !== endDate ? day : startDate && shiftDay(startDate, { days: -1 });
const dayAfter = ({ endDate }: Period) => endDate && shiftDay(endDate, { days: 1 });

/** What a phrase before a point makes of it. */
const LEADS: [says: string, read: (point: Period, today: string, said: Said) => Period | undefined][] = [
  [
    // What there was of it by then
    '(?:(?:by|at|until) )?this (?:time|day|point)',
    (point, today) => {
      const unit = unitOf(point);
      return unit && { ...point, endDate: format(parse(today).minus({ [unit]: 1 })), since: point };
    },
  ],
  ['week of', ({ startDate }, today) => whole(parse(startDate ?? today), 'week')],
  [
    '(?<unit>day|week|month) (?<side>before|after)',
    (point, today, { unit = '', side }) =>
      side === 'before'
        ? { startDate: format(parse(point.startDate ?? today).minus({ [unit]: 1 })), endDate: dayBefore(point) }
        : { startDate: dayAfter(point), endDate: format(parse(point.endDate ?? today).plus({ [unit]: 1 })) },
  ],
  [
    // A weekend is found by its Sunday.
    `(?:(?<weekday>${WEEKDAYS.join('|')})|weekend) (?<side>before|after)`,
    ({ startDate, endDate }, today, { weekday, side }) => {
      const [from = today, way] = side === 'before' ? [startDate, -1] : [endDate, 1];
      const distance = way * (WEEKDAYS.indexOf(weekday ?? 'sunday') + 1 - parse(from).weekday);
      const day = parse(from).plus({ days: way * (((distance + 6) % 7) + 1) });
      return { startDate: format(weekday ? day : day.minus({ days: 1 })), endDate: format(day) };
    },
  ],
  // "Are we over this month?" is about the budget.
  [String.raw`(?<!\b(?:go|goes|went|gone|going|(?:am|are|is|was|were) i) )over`, (point) => point],
  ['since', (point, today) => ({ startDate: point.startDate, endDate: today, since: point })],
  ['after', (point, today) => ({ startDate: dayAfter(point), endDate: today })],
  // Nobody means New Year's Day by "until New Year".
  [String.raw`before|(?:by|until)(?= new years?\b(?! eve))`, (point, today) => reachUpTo(point, dayBefore, today)],
  ['until|till|through|by|up to', (point, today) => reachUpTo(point, ({ endDate }) => endDate, today)],
  [
    `(?:(?<end>start|beginning|end)|first(?= of)|(?<place>last|${ORDINAL}) (?:(?<half>half)|(?:${COUNT} )?${UNIT}s?)) (?:of|in)`,
    (point, _, said) => cut(point, said),
  ],
];
const LEAD_PATTERNS = LEADS.map(([says, read]) => ({ pattern: phrase(`(?:the )?(?:${says})`), read }));

/** "Since the end of May" */
function findLed(words: string[], index: number, today: string): Found | undefined {
  for (const { pattern, read } of LEAD_PATTERNS) {
    const lead = matchWords(pattern, words, index);
    const next = index + (lead?.length ?? 0);
    const point = lead && (findLed(words, next, today) ?? findPoint(words, next, today));
    const period = point && read(point.period, today, lead.said);
    if (period) return { period, length: lead.length + point.length };
  }
  return undefined;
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
function findSecond(first: Period, words: string[], index: number, today: string): Found | undefined {
  if (['now', 'date'].includes(words[index] ?? '')) return { period: { startDate: today, endDate: today }, length: 1 };
  const alone = unitOf(first) === 'day' && matchWords(DAY_ALONE, words, index);
  if (!alone) return findPoint(words, index, today);
  const date = parse(first.startDate ?? today).set({ day: Number(alone.said.day) });
  return date.isValid ? { period: whole(date, 'day'), length: alone.length } : undefined;
}

/** "March 1 to March 31, 2025" begins in 2025. */
function startBefore({ period: { startDate = '' }, cycle }: Found, end: string) {
  let start = startDate;
  while (cycle && start > end) start = format(parse(start).minus({ [cycle]: 1 }));
  return start;
}

/** The period that begins at this word, if one does. */
export function findPeriod(words: string[], index: number, today: string): Found | undefined {
  const led = findLed(words, index, today);
  if (led) return led;
  const isBetween = words[index] === 'between';
  const from = index + (isBetween ? 1 : 0);
  const first = findPoint(words, from, today);
  if (!first) return undefined;
  const next = from + first.length;
  const joint = words[next] ?? '';
  // "Compare October to September" and "the difference between them" name two, "compare it from June to August" one.
  const isPair = isBetween || (joint === 'to' && words[index - 1] !== 'from');
  if (isPair && words.slice(0, index).some((word) => /^(?:compar|differ)/.test(word)))
    return { ...first, length: next - index };
  // "March and April" are two, unless "between" goes before them.
  const isRange = ['to', 'until', 'till', 'through', ...(isBetween ? ['and'] : [])].includes(joint);
  const second = isRange ? findSecond(first.period, words, next + 1, today) : undefined;
  // "Between Christmas and New Year's last year" begins in that year.
  const isOfStart = first.cycle === 'year' && second && words[next + second.length] === 'year';
  const endDate = isOfStart
    ? second.period.endDate && format(parse(second.period.endDate).plus({ years: 1 }))
    : (second?.period.day ?? second?.period.endDate);
  const startDate = endDate && startBefore(first, endDate);
  // "From this year to last year" compares the two.
  if (!second || !startDate || startDate > endDate) return isBetween ? undefined : first;
  const [start, end] = [first.period.coming?.startDate, second.period.coming?.endDate];
  const coming = start && end && start <= end ? { startDate: start, endDate: end } : undefined;
  return {
    period: { startDate, endDate, coming, ends: [first.period, second.period] },
    length: next + 1 + second.length - index,
  };
}
