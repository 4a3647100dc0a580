/*
 * Holds the chosen filters of the reports in screen state and offers the ways to change them. What
 * callers read has first gone through useExistingFilters, while changes are written to the chosen
 * values beneath it. Filters applied in the modal are tracked and then stored; clearing, or
 * setting them directly, stores without tracking.
 */
import { pick } from 'es-toolkit';
import { useExistingFilters } from '@/components/forms/filters/useExistingFilters';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { track } from '@/lib/analytics/analytics';
import { createScreenState } from '@/navigation/createScreenState';
import { useNavigation } from '@/navigation/useNavigation';
import { FILTERS_APPLIED } from '@common/constants/analytics';
import { getOptionValues } from '@common/lib/filterOptions';
import { getFiltersCount } from '@common/lib/transactionFilters/filtersCount';
import { ReportsFiltersScreenRoute } from '../routes';
import { INITIAL_REPORTS_FILTER_VALUES, type ReportsFilterValues } from './reportsFilterValues';

/**
 * Sent with their values, unlike the lists below, of which only the option values are sent.
 */
const TRACKED_AS_THEY_ARE = [
  'amounts',
  'isRecurring',
  'isSplit',
  'hasNotes',
  'hasAttachments',
  'syncedFromInstitution',
  'isInvestmentAccount',
  'isPending',
  'needsReview',
  'needsReviewByUser',
  'transactionVisibility',
] as const;

const TRACKED_LISTS = [
  'accounts',
  'categories',
  'merchants',
  'tags',
  'goals',
  'savingsGoals',
  'businessEntities',
] as const;

function trackFiltersApplied(values: ReportsFilterValues) {
  // A list that isn't set is tracked as an empty one. The ownershipSet goes through the same
  // conversion but is reported under the name owners.
  const idsOf = (key: (typeof TRACKED_LISTS)[number] | 'ownershipSet') => getOptionValues(values[key] ?? []);
  track(FILTERS_APPLIED, {
    page: 'reports',
    sections: {
      dateRange: pick(values, ['dateRangeShortcut', 'timeframePeriod']),
      ...Object.fromEntries(TRACKED_LISTS.map((key) => [key, idsOf(key)])),
      owners: idsOf('ownershipSet'),
      ...pick(values, TRACKED_AS_THEY_ARE),
    },
  });
}

const useValues = createScreenState<ReportsFilterValues>();

/** The filters that all tabs share, which last as long as the screen. */
export function useReportsFilters(initialFilters?: Partial<ReportsFilterValues>) {
  const { showModal } = useNavigation();
  // The given filters lie over the defaults, so a partial set, such as one with only
  // categoryGroups, still has the default date range.
  const [chosenFilters, setFilters] = useValues(() => ({ ...INITIAL_REPORTS_FILTER_VALUES, ...initialFilters }));
  const filters = useExistingFilters(chosenFilters);

  const openFilters = useStableCallback(() =>
    showModal(ReportsFiltersScreenRoute, {
      filters,
      defaultFilters: INITIAL_REPORTS_FILTER_VALUES,
      // Runs with the values that the modal applies, so closing it without applying neither tracks
      // nor changes anything here.
      onChange(applied) {
        trackFiltersApplied(applied);
        setFilters(applied);
      },
    }),
  );
  // Goes back to the defaults and not to initialFilters, so what the screen was opened with is
  // cleared too. The count is taken against the same defaults.
  const clearFilters = useStableCallback(() => setFilters(INITIAL_REPORTS_FILTER_VALUES));

  return {
    filters,
    filterCount: getFiltersCount(filters, INITIAL_REPORTS_FILTER_VALUES),
    openFilters,
    clearFilters,
    setFilters,
  };
}
