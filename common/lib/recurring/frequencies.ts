/*
 * Names the frequencies of recurring streams and steps back from a due date by whole periods. The
 * keys of the label table also decide which strings count as known frequencies, so labels, choices
 * and the check stay in agreement.
 */
import { upperFirst } from 'es-toolkit';
import type { RecurringFrequency } from '../../rules/recurring';
import { parseISODate, toISODate } from '../dates';
import type { Maybe } from '../guards';

/** What a stream's `frequency` can be, in the order in which the choices are offered. */
export const RECURRING_TRANSACTIONS_FREQUENCIES_INFO = {
  weekly: 'Every week',
  biweekly: 'Every 2 weeks',
  four_weekly: 'Every 4 weeks',
  semimonthly_start_mid: 'Twice a month (1st & 15th)',
  semimonthly_mid_end: 'Twice a month (15th & last day)',
  monthly: 'Every month',
  bimonthly: 'Every 2 months',
  quarterly: 'Every 3 months',
  four_month: 'Every 4 months',
  semiyearly: 'Every 6 months',
  yearly: 'Every year',
} as const satisfies Record<RecurringFrequency, string>;

/**
 * Frequencies missing here are stepped by one month in `getLastDueDay`, weekly ones included.
 */
const MONTHS_BETWEEN: Partial<Record<RecurringFrequency, number>> = {
  bimonthly: 2,
  quarterly: 3,
  four_month: 4,
  semiyearly: 6,
  yearly: 12,
};

/**
 * `Object.hasOwn` keeps inherited names such as "toString" from passing as a frequency.
 */
const isRecurringFrequency = (value: unknown): value is RecurringFrequency =>
  typeof value === 'string' && Object.hasOwn(RECURRING_TRANSACTIONS_FREQUENCIES_INFO, value);

export const getFrequencyOptions = () =>
  Object.entries(RECURRING_TRANSACTIONS_FREQUENCIES_INFO).map(([value, label]) => ({ value, label }));

export function getFrequencyLabel(frequency: Maybe<string>): string {
  return isRecurringFrequency(frequency)
    ? RECURRING_TRANSACTIONS_FREQUENCIES_INFO[frequency]
    : upperFirst(frequency ?? '');
}

/** A day of the last month before a due date in which the same was due, up to today. */
export function getLastDueDay(date: string, frequency: Maybe<string>): string {
  const months = (isRecurringFrequency(frequency) && MONTHS_BETWEEN[frequency]) || 1;
  // A date already past counts as 0 months ahead, which still steps back one period below.
  const ahead = Math.max(0, parseISODate(date).diffNow('months').months);
  // Quarterly, due August 5, seen on March 5: about 5 months ahead, 5 / 3 rounds up to 2 periods,
  // so 6 months back gives February 5. One subtraction of all the months avoids losing the 31st in
  // a shorter month on the way.
  return toISODate(parseISODate(date).minus({ months: months * Math.max(1, Math.ceil(ahead / months)) }));
}
