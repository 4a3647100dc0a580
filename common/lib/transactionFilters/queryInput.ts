/*
 * Turns the filter form's values into the input of the transactions query. The date range is
 * reduced to one form, option lists become ids, amounts become bounds, and the reviewer becomes
 * either an id or a flag. The parts are merged into one object, and nil entries are dropped last.
 */
import { isNil, omitBy } from 'es-toolkit';

import { TransactionVisibility, type TransactionFilterInput } from '@common/generated/graphql';

import { convertBusinessEntitySetArrayToInput } from '../businessEntitySet';
import { getOptionValues, type FilterOption } from '../filterOptions';
import { convertOwnershipSetArrayToInput } from '../ownershipSet';
import { convertAmountFormValuesToQueryInput } from './amountFilter';
import { ALL_TIME_INDEX, getDateRangeForShortcut } from './dateRangeShortcuts';
import type { DateRangePatch, TransactionFilterFormValues } from './formValues';
import { ANYONE_VALUE } from './reviewStatus';

/**
 * Undefined stays undefined and is dropped later, while null becomes an empty list that is sent:
 * `goals: null` gives `goals: []`.
 */
const toIds = (options: FilterOption[] | null | undefined) =>
  options === undefined ? undefined : getOptionValues(options ?? []);

/** A range reaches the server in one form only: a shortcut's dates, else the timeframe, else the custom dates. */
function toDateRangeInput({ dateRangeShortcut, timeframePeriod, startDate, endDate }: DateRangePatch) {
  const shortcutRange = getDateRangeForShortcut(dateRangeShortcut ?? ALL_TIME_INDEX);
  // The start date is enough to test, because a shortcut has either both dates or neither.
  if (shortcutRange.startDate) return shortcutRange;
  return timeframePeriod ? { timeframePeriod } : { startDate, endDate };
}

/** Unset keys are left out; keys that need no conversion, a caller's own included, are sent as they are. */
export function convertFilterFormValuesToQueryInput({
  dateRangeShortcut,
  timeframePeriod,
  startDate,
  endDate,
  accounts,
  categories,
  merchants,
  tags,
  goals,
  savingsGoals,
  ownershipSet,
  businessEntities,
  amounts,
  needsReviewByUser,
  transactionVisibility,
  ...unchanged
}: TransactionFilterFormValues): TransactionFilterInput {
  // `ANYONE_VALUE` is no member's id, so it must not be sent as one. It turns into
  // `needsReviewUnassigned`, and only when `needsReview` is on; otherwise it adds nothing.
  const isReviewByAnyone = needsReviewByUser === ANYONE_VALUE;

  const input: TransactionFilterInput = {
    ...unchanged,
    ...toDateRangeInput({ dateRangeShortcut, timeframePeriod, startDate, endDate }),
    ...(amounts && convertAmountFormValuesToQueryInput(amounts)),
    ...(isReviewByAnyone && unchanged.needsReview && { needsReviewUnassigned: true }),
    ...(!isReviewByAnyone && needsReviewByUser && { needsReviewByUser }),
    accounts: toIds(accounts),
    categories: toIds(categories),
    merchants: toIds(merchants),
    tags: toIds(tags),
    goals: toIds(goals),
    savingsGoals: toIds(savingsGoals),
    ownershipSet: convertOwnershipSetArrayToInput(toIds(ownershipSet)),
    businessEntitySet: convertBusinessEntitySetArrayToInput(toIds(businessEntities)),
    transactionVisibility: transactionVisibility ?? TransactionVisibility.NON_HIDDEN_TRANSACTIONS_ONLY,
  };
  // Only null and undefined go. False, 0 and empty lists are real choices and stay.
  return omitBy(input, isNil);
}
