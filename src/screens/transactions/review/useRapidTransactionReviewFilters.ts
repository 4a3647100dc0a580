/*
 * Works out which filters the review list uses and lets the person change them. Stored filters and
 * the caller's are merged into form values, which feed the query, the filter modal and the count.
 * The caller's part lives in local state only, so it is never written to the store unless the
 * modal hands it back as applied.
 */
import { useMemo, useState } from 'react';
import { useExistingFilters } from '@/components/forms/filters/useExistingFilters';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch, useSelector } from '@/state/hooks';
import { getRapidTransactionReviewFilters, getRapidTransactionReviewOrderBy } from '@/state/persistentUi/selectors';
import { setRapidTransactionReviewFilters, setRapidTransactionReviewOrderBy } from '@/state/persistentUi/slice';
import { TransactionOrdering } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { getFiltersCount } from '@common/lib/transactionFilters/filtersCount';
import {
  INITIAL_RAPID_TRANSACTION_REVIEW_FILTERS as DEFAULTS,
  type TransactionFilterFormValues as FilterValues,
} from '@common/lib/transactionFilters/formValues';
import { convertFilterFormValuesToQueryInput } from '@common/lib/transactionFilters/queryInput';
import { FilterTransactionsScreenRoute } from '../routes';

/**
 * Later spreads win: the caller's filters over the stored ones, and those over the defaults. A
 * stored search survives unless the caller sets a search too.
 */
function getRapidReviewFilters(persisted: Maybe<FilterValues>, additional: Maybe<FilterValues>): FilterValues {
  return { ...DEFAULTS, ...persisted, ...additional };
}

/** The review's stored filters, with the caller's laid over them until the person applies their own. */
export function useRapidTransactionReviewFilters(additionalFilters?: FilterValues) {
  const dispatch = useDispatch();
  const { showModal } = useNavigation();
  const persisted = useSelector(getRapidTransactionReviewFilters);
  const orderBy = useSelector(getRapidTransactionReviewOrderBy);
  // Read on the first render only; a later change of the argument has no effect.
  const [additional, setAdditional] = useState(additionalFilters);

  const values = useExistingFilters(
    useMemo(() => getRapidReviewFilters(persisted, additional), [persisted, additional]),
  );
  // Whatever else is chosen, only what needs review belongs on the stack.
  const filters = useMemo(() => convertFilterFormValuesToQueryInput({ ...values, needsReview: true }), [values]);

  // Without an argument this stores the defaults. The caller's filters must go as well, or they
  // would still override what was just applied.
  function apply(applied?: Maybe<FilterValues>) {
    setAdditional(undefined);
    dispatch(setRapidTransactionReviewFilters(applied ?? DEFAULTS));
  }

  const openFilters = () =>
    showModal(FilterTransactionsScreenRoute, {
      allowClearingNeedsReview: false,
      filters: values,
      defaultFilters: DEFAULTS,
      orderBy: orderBy ?? TransactionOrdering.DATE,
      onChange: apply,
      // Drops just the caller's filters; the stored ones aren't touched here.
      onClear: () => setAdditional(undefined),
      setOrderBy: (ordering) => dispatch(setRapidTransactionReviewOrderBy(ordering)),
    });

  // What the caller asked for is no filter that the person could miss, or would want to clear.
  const filterCount = getFiltersCount(values, { ...DEFAULTS, ...additional });
  // `clearFilters` is wrapped so that an argument from a press handler can't reach `apply` and be
  // stored as filters.
  return { filters, filterCount, orderBy, openFilters, clearFilters: () => apply() };
}
