/*
 * Puts a goal's target amount and date into one line, with a text in place of whichever is
 * missing.
 */
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { isoDateToAbbreviatedMonthAndFullYear } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';

export function getTargetSummary({
  targetAmount,
  targetDate,
}: {
  targetAmount?: Maybe<number>;
  targetDate?: Maybe<string>;
}) {
  // An amount of 0 counts as none: 0 without a date ends here, and 0 with a date gives 'No target
  // amount | ' and the month.
  if (!targetAmount && !targetDate) return 'No targets set';
  const amount = targetAmount ? formatCurrency(targetAmount) : 'No target amount';
  return `${amount} | ${targetDate ? isoDateToAbbreviatedMonthAndFullYear(targetDate) : 'No target date'}`;
}
