/** How often something recurs. */
export type RecurringFrequency =
  | 'weekly'
  | 'biweekly'
  | 'four_weekly'
  | 'semimonthly_start_mid'
  | 'semimonthly_mid_end'
  | 'monthly'
  | 'bimonthly'
  | 'quarterly'
  | 'four_month'
  | 'semiyearly'
  | 'yearly';

/** The due day that follows the bill's latest statement. Any other due day is "1" to "31". */
export const USE_STATEMENT_DUE_DATE_VALUE = 'statement';
