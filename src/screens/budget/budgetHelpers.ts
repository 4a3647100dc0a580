/*
 * Gives the budget screens the dates of a month and the text for a budget that is still empty.
 */
import type { DateTime } from 'luxon';
import { toISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';

/** From the first day of a month, the whole month. */
export const getDateRangeForBudgetStartDate = (start: DateTime) => ({
  startDate: toISODate(start),
  endDate: toISODate(start.plus({ months: 1 }).minus({ days: 1 })),
});

/**
 * A missing status, and a flag that is null or false, give the second text.
 */
export const getEmptyStateCopy = (status: Maybe<{ willCreateBudgetFromEmptyDefaultCategories?: Maybe<boolean> }>) =>
  status?.willCreateBudgetFromEmptyDefaultCategories
    ? "We'll create a sample plan to get you started, and you can fully customize it from there."
    : "We'll create one for you based on your spending history, and you can fully customize it from there.";
