import { isEqual, isNil, omit, sumBy } from 'es-toolkit';

import { ALL_TIME_INDEX } from './dateRangeShortcuts';
import { INITIAL_FILTER_FORM_VALUES, type DateRangePatch, type TransactionFilterFormValues } from './formValues';

const NOT_COUNTED_ALONE = ['needsReview', 'dateRangeShortcut', 'timeframePeriod', 'startDate', 'endDate'] as const;

/** Null and absent mean the same, and no shortcut means all time. */
const describeDateRange = (values: DateRangePatch) => [
  values.dateRangeShortcut ?? ALL_TIME_INDEX,
  values.timeframePeriod ?? null,
  values.startDate ?? null,
  values.endDate ?? null,
];

export function getDateRangeFilterCount(values: DateRangePatch, defaults: DateRangePatch): 0 | 1 {
  return isEqual(describeDateRange(values), describeDateRange(defaults)) ? 0 : 1;
}

/** The number on a filter button: one for each chosen option and other choice that differs from `defaults`. */
export function getFiltersCount(
  values: TransactionFilterFormValues,
  defaults: TransactionFilterFormValues = INITIAL_FILTER_FORM_VALUES,
): number {
  const defaultByKey = new Map<string, unknown>(Object.entries(defaults));
  const choices = sumBy(Object.entries(omit(values, NOT_COUNTED_ALONE)), ([key, value]) => {
    if (isNil(value) || isEqual(value, defaultByKey.get(key))) return 0;
    return Array.isArray(value) ? value.length : 1;
  });
  return choices + getDateRangeFilterCount(values, defaults);
}
