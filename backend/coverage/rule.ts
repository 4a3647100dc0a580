import { sortBy, sumBy } from 'es-toolkit';
import { toDayNumber } from '../accounts/days.ts';
import { shiftDay } from '../frame/dates.ts';
import { addMonths, endOfMonth, startOfMonth } from '../frame/months.ts';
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
 * How many days at either end of a time may be without a transaction, since few accounts are used each day, and one day matters
 * less in a longer time: 2 of a week, 5 of a month, 19 of a year.
 */
const countQuietDays = ({ startDate, endDate }: Time) =>
  Math.floor(Math.sqrt(toDayNumber(endDate) - toDayNumber(startDate) + 1));

/** Whether a time is known as a whole. */
export function isKnownIn({ from, until }: Known, time: Time) {
  const days = countQuietDays(time);
  return shiftDay(from, { days: -days }) <= time.startDate && shiftDay(until, { days }) >= time.endDate;
}

/**
 * Whether a time begins more than a day before the household's first transaction, so that nothing is compared with it. One account may
 * rest for some days, but a whole household never does: what is missing may be the rent.
 */
export const isBeforeRecords = ({ startDate }: Time, firstDay: string) => shiftDay(startDate, { days: 1 }) < firstDay;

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
 * ends with the first one that awaits its news. One that had ended before, as an old card, may have been replaced.
 */
export function findKnownTime(sums: readonly AccountSum[]): Known | undefined {
  const accounts = listAccountsOf(sums);
  const isLarge = (id: string, all: readonly AccountSum[]) =>
    addUp(all.filter(({ accountId }) => accountId === id)) > MAX_UNKNOWN * addUp(all);
  const since = (day: string) => sums.filter(({ month }) => month >= startOfMonth(day));
  const last = sortBy(accounts, ['from']).findLast(({ accountId, from }) => isLarge(accountId, since(from)));
  if (!last) return undefined;
  const known = since(last.from);
  const first = sortBy(accounts, ['until']).find(
    ({ accountId, until }) =>
      until > last.from &&
      isLarge(
        accountId,
        known.filter(({ month }) => month <= until),
      ),
  );
  return { from: last.from, until: first?.until ?? last.until };
}

/** Lists the times that are known as a whole. One that lacks its first days may lack the rent, so it counts only if there is no other. */
export function listWhole<Whole extends Time>(known: Known, times: readonly Whole[]) {
  const whole = times.filter((time) => isKnownIn(known, time));
  const exact = whole.filter(({ startDate }) => startDate >= known.from);
  return exact.length > 0 ? exact : whole;
}

/** The last month that is known up to its end. */
export function findLastMonth(until: string) {
  const month = startOfMonth(until);
  const isWhole = isKnownIn({ from: month, until }, { startDate: month, endDate: endOfMonth(month) });
  return isWhole ? month : addMonths(month, -1);
}

/** Lists those of these months that are known as a whole, for a plan or an average. */
export function listKnownMonths({ from, until }: Known, months: readonly string[]) {
  const last = findLastMonth(until);
  return months.filter((month) => month >= from && month <= last);
}
