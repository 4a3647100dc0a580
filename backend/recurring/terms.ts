import { shiftDay } from '../frame/dates.ts';
import { listOccurrences, type Schedule } from './occurrences.ts';

/** When a stream is due, and what it then comes to. */
export interface Terms extends Schedule {
  dayOfTheMonth: number | null;
  /** Signed. */
  cents: number | null;
  isApproximate: boolean;
}

/** What once held, up to and including its last day. */
export interface EarlierTerms extends Terms {
  lastDay: string;
}

/** Oldest first, and last those that hold now. */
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

/** Lays new terms over those of now, which stay for what was due until the given day. */
export function replaceTerms(stream: Termed, changes: Partial<Terms>, lastDay: string) {
  const { frequency, baseDate, dayOfTheMonth, cents, isApproximate, earlierTerms } = stream;
  const replacedOn = earlierTerms.at(-1)?.lastDay ?? '';
  const hasHeld = lastDay > replacedOn && lastDay >= baseDate;
  const ended = { frequency, baseDate, dayOfTheMonth, cents, isApproximate, lastDay };
  return { ...changes, earlierTerms: JSON.stringify(hasHeld ? [...earlierTerms, ended] : earlierTerms) };
}
