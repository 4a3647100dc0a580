/*
 * Holds the filter choice of the cash-flow screen and turns it into the input for its queries. The
 * choice starts from the filters the screen was opened with, and the filter modal replaces it as a
 * whole when applied. The query input, the badge count and the modal's starting values all come
 * from the same checked `values`, so they agree with each other.
 */
import { useMemo } from 'react';
import { useExistingFilters } from '@/components/forms/filters/useExistingFilters';
import { track } from '@/lib/analytics/analytics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { createScreenState } from '@/navigation/createScreenState';
import { useNavigation } from '@/navigation/useNavigation';
import { FILTERS_APPLIED } from '@common/constants/analytics';
import { getOptionValues } from '@common/lib/filterOptions';
import {
  convertFilterFormValuesToQueryInput,
  getFiltersCount,
  type CashFlowFilterFormValues,
} from '../cashFlowFilterValues';
import type { ReportsFilterValues } from '../filters/reportsFilterValues';
import { CashFlowFiltersScreenRoute } from '../routes';

/**
 * Reports the applied lists by section; `ownershipSet` goes out under the name `owners`.
 */
function trackFiltersApplied({ accounts, tags, ownershipSet, businessEntities }: CashFlowFilterFormValues) {
  track(FILTERS_APPLIED, {
    page: 'cash-flow',
    sections: {
      accounts: getOptionValues(accounts),
      tags: getOptionValues(tags),
      owners: getOptionValues(ownershipSet),
      businessEntities: getOptionValues(businessEntities),
    },
  });
}

/**
 * Takes over just the four lists of the form and fills the absent ones with empty arrays, so later
 * code can read each list without a check.
 */
const getFirstValues = (filters?: Partial<ReportsFilterValues>): CashFlowFilterFormValues => ({
  accounts: filters?.accounts ?? [],
  tags: filters?.tags ?? [],
  ownershipSet: filters?.ownershipSet ?? [],
  businessEntities: filters?.businessEntities ?? [],
});

const useValues = createScreenState<CashFlowFilterFormValues>();

/** The filters of the cash-flow screen, which last as long as it does. */
export function useCashFlowFilters(initialFilters?: Partial<ReportsFilterValues>) {
  const { showModal } = useNavigation();
  const [chosenValues, setValues] = useValues(() => getFirstValues(initialFilters));
  const values = useExistingFilters(chosenValues);
  // Memoized so that the query input keeps its identity until the values change.
  const filters = useMemo(() => convertFilterFormValuesToQueryInput(values), [values]);

  const openFilters = useStableCallback(() =>
    showModal(CashFlowFiltersScreenRoute, {
      filters: values,
      // Tracks `applied` and not `values`, which still holds the choice from before.
      onChange(applied) {
        trackFiltersApplied(applied);
        setValues(applied);
      },
    }),
  );

  return { filters, filterCount: getFiltersCount(values), openFilters };
}
