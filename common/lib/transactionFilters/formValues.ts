import type { TimeframePeriodInput, TransactionVisibility } from '@common/generated/graphql';

import type { FilterOption } from '../filterOptions';
import type { AmountFilterValue } from './amountFilter';
import { ALL_TIME_INDEX, LAST_60_DAYS_INDEX } from './dateRangeShortcuts';

export const OPTION_LIST_KEYS = [
  'accounts',
  'categories',
  'merchants',
  'tags',
  'goals',
  'savingsGoals',
  'ownershipSet',
  'businessEntities',
] as const;

export const BOOLEAN_KEYS = [
  'creditsOnly',
  'debitsOnly',
  'needsReview',
  'isRecurring',
  'isSplit',
  'hasNotes',
  'hasAttachments',
  'syncedFromInstitution',
  'isInvestmentAccount',
  'isPending',
] as const;

export const DATE_RANGE_KEYS = ['dateRangeShortcut', 'timeframePeriod', 'startDate', 'endDate'] as const;

export interface DateRangePatch {
  /** A position in `getDefaultShortcuts()`. A shortcut with dates wins over the three keys below. */
  dateRangeShortcut?: number | null;
  /** Wins over the custom dates. */
  timeframePeriod?: TimeframePeriodInput | null;
  startDate?: string | null;
  endDate?: string | null;
}

type OptionLists = { [Key in (typeof OPTION_LIST_KEYS)[number]]?: FilterOption[] | null };
type Booleans = { [Key in (typeof BOOLEAN_KEYS)[number]]?: boolean | null };

/** What the filter screens edit and the lists keep. An absent key means no filter. */
export interface TransactionFilterFormValues extends DateRangePatch, OptionLists, Booleans {
  amounts?: AmountFilterValue | null;
  /** A member's id, or `ANYONE_VALUE`. */
  needsReviewByUser?: string | null;
  /** Absent leaves hidden transactions out. */
  transactionVisibility?: TransactionVisibility | null;
  search?: string | null;
}

export const INITIAL_FILTER_FORM_VALUES: TransactionFilterFormValues = { dateRangeShortcut: ALL_TIME_INDEX };

export const INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS: TransactionFilterFormValues = {
  dateRangeShortcut: LAST_60_DAYS_INDEX,
  needsReview: true,
};
