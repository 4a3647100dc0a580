import { sortBy } from 'es-toolkit';
import { shiftDay } from '../frame/dates.ts';
import { listOccurrences, moveBack, type Schedule } from './occurrences.ts';

/** When a stream is due, and what it then comes to. */
export interface Terms extends Schedule {
  dayOfTheMonth: number | null;
  /** Signed. */
  cents: number | null;
  isApproximate: boolean;
}

/** Terms that held earlier, up to and including their last day. */
export interface EarlierTerms extends Terms {
  lastDay: string;
}

/** The terms of a stream: those that hold now, and the earlier ones, oldest first. */
export type Termed = Terms & { earlierTerms: EarlierTerms[] };

/** What falls due in these days, each by the terms that held then, so that new ones never change an earlier month. */
export function listExpected(stream: Termed, firstDay: string, lastDay: string) {
  let start = firstDay;
  return [...stream.earlierTerms, { ...stream, lastDay }].flatMap((terms) => {
    const end = terms.lastDay < lastDay ? terms.lastDay : lastDay;
    const dates = listOccurrences(terms, start, end);
    if (terms.lastDay >= start) start = shiftDay(terms.lastDay, { days: 1 });
    return dates.map((date) => ({ date, terms }));
  });
}

/** The same stream as if it had always been due. */
export function withoutBeginning(stream: Termed): Termed {
  const [first, ...others] = stream.earlierTerms;
  if (first) return { ...stream, earlierTerms: [{ ...first, ...moveBack(first) }, ...others] };
  return { ...stream, ...moveBack(stream) };
}

/** All terms of a stream, those of now as they held until the given day. */
function endTerms({ frequency, baseDate, dayOfTheMonth, cents, isApproximate, earlierTerms }: Termed, lastDay: string) {
  const replacedOn = earlierTerms.at(-1)?.lastDay ?? '';
  const hasHeld = lastDay > replacedOn && lastDay >= baseDate;
  const ended = { frequency, baseDate, dayOfTheMonth, cents, isApproximate, lastDay };
  return hasHeld ? [...earlierTerms, ended] : earlierTerms;
}

/** Lays new terms over those of now, which stay for what was due until the given day. */
export const replaceTerms = (stream: Termed, changes: Partial<Terms>, lastDay: string) => ({
  ...changes,
  earlierTerms: JSON.stringify(endTerms(stream, lastDay)),
});

/** The past of a stream that takes the place of another, which ended: where both had terms, its own stay. */
export function joinTerms(stream: Termed, ended: Termed, lastDay: string) {
  const isFree = (terms: EarlierTerms) =>
    terms.lastDay < stream.baseDate &&
    stream.earlierTerms.every((own) => terms.lastDay < own.baseDate || own.lastDay < terms.baseDate);
  return sortBy([...stream.earlierTerms, ...endTerms(ended, lastDay).filter(isFree)], ['lastDay']);
}
