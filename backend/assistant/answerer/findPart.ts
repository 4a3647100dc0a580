import { toOrdinal, toUnit } from './calendarWords.ts';
import { findPoint, type Found } from './findPoint.ts';
import { format, parse, unitOf, whole, type Period, type Unit } from './periods.ts';
import { toNumber } from './tokens.ts';

interface Size {
  unit: Unit;
  count: number;
}

/** A piece of a longer period: its first two weeks, its second half, or without a size roughly its end. */
interface Part {
  place: number | 'last';
  size?: Size | 'half';
}

const ENDS: Record<string, 1 | 'last'> = { start: 1, beginning: 1, end: 'last' };

/** What "the end of the month" is. */
const ROUGH_SIZES: Record<Unit, Size> = {
  day: { unit: 'day', count: 1 },
  week: { unit: 'day', count: 2 },
  month: { unit: 'day', count: 10 },
  quarter: { unit: 'month', count: 1 },
  year: { unit: 'month', count: 1 },
};

const HALVES: Partial<Record<Unit, Size>> = {
  month: { unit: 'day', count: 15 },
  year: { unit: 'month', count: 6 },
};

function cut(period: Period, { place, size }: Part): Period | undefined {
  const unit = unitOf(period);
  const { startDate, endDate } = period;
  const step = unit && (size === 'half' ? HALVES[unit] : (size ?? ROUGH_SIZES[unit]));
  if (!step || !startDate || !endDate) return undefined;
  const [first, end] = [parse(startDate), parse(endDate).plus({ days: 1 })];
  const steps = (count: number) => ({ [step.unit]: step.count * count });
  const from = place === 'last' ? end.minus(steps(1)) : first.plus(steps(place - 1));
  const isRest = place === 'last' || (size === 'half' && place === 2);
  const to = isRest ? end : first.plus(steps(place));
  if (from < first || to > end) return undefined;
  // A balance is that of one day.
  const day = size ? {} : { day: place === 'last' ? endDate : startDate };
  return { startDate: format(from), endDate: format(to.minus({ days: 1 })), ...day };
}

/** "The first week of", "the last 10 days of", "the second half of", "the end of" */
function readPart(words: string[], index: number): { part: Part; length: number } | undefined {
  const word = words[index] ?? '';
  if (Object.hasOwn(ENDS, word)) return { part: { place: ENDS[word] ?? 1 }, length: 1 };
  // "The first of the month"
  if (word === 'first' && words[index + 1] === 'of')
    return { part: { place: 1, size: { unit: 'day', count: 1 } }, length: 1 };
  const place = word === 'last' ? 'last' : toOrdinal(word);
  const count = toNumber(words[index + 1]);
  const length = count === undefined ? 2 : 3;
  const unit = toUnit(words[index + length - 1]);
  const size = words[index + 1] === 'half' ? 'half' : unit && { unit, count: count ?? 1 };
  return place && size ? { part: { place, size }, length } : undefined;
}

/** "The month" of which something is the end is this one. */
function findWhole(words: string[], index: number, today: string): Found | undefined {
  const unit = words[index] === 'the' ? toUnit(words[index + 1]) : undefined;
  return unit ? { period: whole(parse(today), unit), length: 2 } : findPoint(words, index, today);
}

/** A part of a period, with the period that it is of. */
export function findPart(words: string[], start: number, today: string): Found | undefined {
  const index = words[start] === 'the' ? start + 1 : start;
  const read = readPart(words, index);
  const of = index + (read?.length ?? 0);
  if (!read || !['of', 'in'].includes(words[of] ?? '')) return undefined;
  const found = findWhole(words, of + 1, today);
  const period = found && cut(found.period, read.part);
  if (!period) return undefined;
  const { coming } = found.period;
  return { period: { ...period, coming: coming && cut(coming, read.part) }, length: of + 1 + found.length - start };
}
