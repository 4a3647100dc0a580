/*
 * Puts the sort row inside the transaction filter page and gives both to a form screen. The two
 * parts report differently: edits to the filters are held by the form and reach onChange when
 * applied, while a new order goes straight to setOrderBy and does not wait for Apply.
 */
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { FilterScreen } from '@/components/pages/FilterScreen';
import type { TransactionOrdering } from '@common/generated/graphql';
import {
  INITIAL_FILTER_FORM_VALUES,
  type TransactionFilterFormValues,
} from '@common/lib/transactionFilters/formValues';
import { TransactionFilterPage } from '../components/TransactionFilterPage';
import { SortByRow } from './SortByRow';

type FilterTransactionsScreenProps = {
  /**
   * The values that the form starts with.
   */
  filters: TransactionFilterFormValues;
  orderBy: TransactionOrdering;
  /** Told at once: the order is no part of the form. */
  setOrderBy: (orderBy: TransactionOrdering) => void;
  /** What "Clear all" restores. */
  defaultFilters?: TransactionFilterFormValues;
  /**
   * Passed on as it is, so leaving it out leaves the default to the components below.
   */
  allowClearingNeedsReview?: boolean;
  onChange: (values: TransactionFilterFormValues) => void;
  onClear?: () => void;
};

export function FilterTransactionsScreen({
  filters,
  orderBy,
  setOrderBy,
  defaultFilters = INITIAL_FILTER_FORM_VALUES,
  allowClearingNeedsReview,
  onChange,
  onClear,
}: FilterTransactionsScreenProps) {
  return (
    <FilterScreen initialValues={filters} onApply={onChange}>
      <TransactionFilterPage
        defaultFilters={defaultFilters}
        allowClearingNeedsReview={allowClearingNeedsReview}
        onClear={onClear}
      >
        <FilterSectionHeader title="Sort By" />
        <SortByRow value={orderBy} onChange={setOrderBy} />
      </TransactionFilterPage>
    </FilterScreen>
  );
}
