import { DateTime } from 'luxon';
import { isNil } from 'es-toolkit';
import { isoDateToMonthAndYear, toISODate } from '../dates';
import type { BudgetAmounts } from './amounts';

const isOver = (month: DateTime) => month.endOf('month') < DateTime.now();

/**
 * Whether an amount planned for a month holds for the later ones too, until somebody chooses. What is set right in a month
 * that is over changes none since, and neither does what was planned for this month alone.
 */
export const appliesToFutureAtFirst = (
  month: DateTime,
  householdDefault: boolean,
  { budgeted, nextBudgeted }: BudgetAmounts = {},
) => !isOver(month) && householdDefault && (isNil(nextBudgeted) || nextBudgeted === (budgeted ?? 0));

/** What the choice reads. After a month that is over, "future" would hide those that have begun since. */
export const getApplyToFutureTitle = (month: DateTime, title = 'Apply to all future months') =>
  isOver(month)
    ? `Apply to ${isoDateToMonthAndYear(toISODate(month.startOf('month').plus({ months: 1 })))} and all later months`
    : title;
