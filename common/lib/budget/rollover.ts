import { pickBy, range } from 'es-toolkit';
import { DateTime } from 'luxon';
import { BudgetRolloverFrequency } from '@common/generated/graphql';
import { isWithinRollover } from '../../rules/rollovers';
import type { Maybe } from '../guards';
import { isoDateToMonthAndYear, toISODate } from '../dates';

export const BudgetRolloverPeriodType = {
  Monthly: 'monthly',
  NonMonthly: 'non_monthly',
  OneTime: 'one_time',
} as const;

const START_MONTH_COUNT = 60;
const EVERY_FEW_MONTHS = /^every_(\d+)_months?$/;

/** How many months lie between two due dates; 0 when nobody can say. */
export function getRolloverMonthsFromFrequency(frequency: string): number {
  if (frequency === BudgetRolloverFrequency.MONTHLY) return 1;
  return Number(EVERY_FEW_MONTHS.exec(frequency)?.[1] ?? 0);
}

/** The whole dollars to set aside each month so that the target is there when it falls due. */
export function getRolloverSuggestedBudgetAmount(
  frequency: string,
  targetAmount: number,
  startingBalance: Maybe<number> = 0,
): number | undefined {
  const months = getRolloverMonthsFromFrequency(frequency);
  return months > 0 ? Math.round((targetAmount - (startingBalance ?? 0)) / months) : undefined;
}

/** This month and those of the last five years, the newest first. */
export function getRolloverStartMonthOptions() {
  const currentMonth = DateTime.now().startOf('month');
  return range(START_MONTH_COUNT).map((months) => {
    const value = toISODate(currentMonth.minus({ months }));
    return { value, label: isoDateToMonthAndYear(value) };
  });
}

const START = ['rolloverStartMonth', 'rolloverStartingBalance'];

interface RolloverFields {
  rolloverEnabled?: Maybe<boolean>;
  rolloverStartMonth?: Maybe<string>;
  rolloverStartingBalance?: Maybe<number>;
}

/**
 * Adds to the changes of an input what they need to go with. A rollover that begins is defined as a whole, and a new
 * start month without a balance would keep the old one.
 */
export function completeRolloverChanges<Input extends RolloverFields, Changes extends Partial<RolloverFields>>(
  input: Input,
  changes: Changes,
): Changes & Partial<Input> {
  const isNeeded = (field: string) => {
    if (changes.rolloverEnabled) return field.startsWith('rollover');
    return START.includes(field) && START.some((other) => other in changes);
  };
  return { ...changes, ...(pickBy(input as Record<string, unknown>, (_, field) => isNeeded(field)) as Partial<Input>) };
}

export const isDateWithinRolloverPeriod = (
  date: DateTime,
  { startMonth, endMonth }: { startMonth?: Maybe<string>; endMonth?: Maybe<string> },
) => !!startMonth && isWithinRollover({ startMonth, endMonth }, toISODate(date));
