import { sortBy, sumBy } from 'es-toolkit';
import { toDayNumber } from '../accounts/days.ts';
import { shiftDay } from '../frame/dates.ts';
import { startOfMonth } from '../frame/months.ts';
import type { AccountSum } from './accountSums.ts';
import type { Coverage } from './coverage.ts';

/** The part of a sum that may come from accounts of which not all is known. A wallet hardly ever has more. */
const MAX_UNKNOWN = 1 / 20;

export interface Time {
  startDate: string;
  endDate: string;
}

/** The time for which something is known. */
export type Known = Pick<Coverage, 'from' | 'until'>;

/**
 * How many days at either end of a time may be without a transaction, since few accounts are used each day: 1 of a week, 7 of a
 * month, 18 of a year.
 */
function countQuietDays({ startDate, endDate }: Time) {
  const days = toDayNumber(endDate) - toDayNumber(startDate) + 1;
  return days > 7 ? Math.max(7, Math.floor(days / 20)) : 1;
}

/** Whether a time is known as a whole. */
export function isKnownIn({ from, until }: Known, time: Time) {
  const days = countQuietDays(time);
  return shiftDay(from, { days: -days }) <= time.startDate && shiftDay(until, { days }) >= time.endDate;
}

const addUp = (sums: readonly AccountSum[]) => sumBy(sums, ({ cents }) => cents);

/** Each account once, the one with the most money first. */
export function listAccountsOf(sums: readonly AccountSum[]) {
  const accounts = [...Map.groupBy(sums, ({ accountId }) => accountId).values()];
  return sortBy(accounts, [(own) => -addUp(own)]).flatMap(([first]) => first ?? []);
}

/**
 * Finds what keeps two times from being compared: the accounts that aren't known for the whole of both, if more than a little
 * comes from them. The sums are those of both times.
 */
export function findUnknown(sums: readonly AccountSum[], times: readonly Time[]) {
  const unknown = sums.filter((sum) => !times.every((time) => isKnownIn(sum, time)));
  return addUp(unknown) > MAX_UNKNOWN * addUp(sums) ? listAccountsOf(unknown) : [];
}

/**
 * Finds the time that an average can take: it begins with the last account that makes up more than a little of it since, and
 * ends with the first one that awaits its news.
 */
export function findKnownTime(sums: readonly AccountSum[]): Known | undefined {
  const accounts = listAccountsOf(sums);
  const isLarge = (id: string, all: readonly AccountSum[]) =>
    addUp(all.filter(({ accountId }) => accountId === id)) > MAX_UNKNOWN * addUp(all);
  const since = (day: string) => sums.filter(({ month }) => month >= startOfMonth(day));
  const last = sortBy(accounts, ['from']).findLast(({ accountId, from }) => isLarge(accountId, since(from)));
  if (!last) return undefined;
  const known = since(last.from);
  const first = sortBy(accounts, ['until']).find(({ accountId, until }) =>
    isLarge(
      accountId,
      known.filter(({ month }) => month <= until),
    ),
  );
  return { from: last.from, until: first?.until ?? last.until };
}
