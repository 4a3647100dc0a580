/*
 * Keeps the filters chosen for a screen's accounts and derives ids, inputs and a count from them.
 * The chosen values live in screen state, pass through useExistingFilters, and lose their
 * businesses while that feature is off. The derived results are built from what remains, so they
 * agree with each other. The filter modal starts from the same remaining values and reports back
 * through apply, which stores the choice and tracks it.
 */
import { FILTERS_APPLIED } from '@common/constants/analytics';
import { convertBusinessEntitySetArrayToInput } from '@common/lib/businessEntitySet';
import { getOptionValues } from '@common/lib/filterOptions';
import { convertOwnershipSetArrayToInput } from '@common/lib/ownershipSet';
import { useExistingFilters } from '@/components/forms/filters/useExistingFilters';
import { track } from '@/lib/analytics/analytics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { createScreenState } from '@/navigation/createScreenState';
import { useNavigation } from '@/navigation/useNavigation';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { useBusinessEntityOptions } from '@/screens/businessEntities/shared/useBusinessEntityOptions';
import { FilterAccountsScreenRoute } from '../routes';
import { INITIAL_ACCOUNT_FILTER_FORM_VALUES, type AccountFilterFormValues } from './accountFilterValues';

interface Options {
  showOwnershipFilter: boolean;
  initialFilters?: Partial<AccountFilterFormValues>;
}

const useValues = createScreenState<AccountFilterFormValues>();

/** The owners and businesses that a screen's accounts are narrowed to. They last as long as the screen. */
export function useAccountFilters({ showOwnershipFilter, initialFilters }: Options) {
  const { showModal } = useNavigation();
  const areBusinessesOn = useAreBusinessesOn();
  const { options: businesses } = useBusinessEntityOptions({ includeNoneOption: false, skip: !areBusinessesOn });
  // The given filters are spread last, so a list among them replaces the empty default, and one
  // that is left out stays [].
  const [chosenValues, setValues] = useValues(() => ({ ...INITIAL_ACCOUNT_FILTER_FORM_VALUES, ...initialFilters }));
  const values = useExistingFilters(chosenValues);

  // Businesses in the state are set aside here instead of being erased, so they neither filter nor
  // count while the feature is off.
  const filters = areBusinessesOn ? values : { ...values, businessEntities: [] };
  const ownershipFilterIds = getOptionValues(filters.ownershipSet);
  const businessIds = getOptionValues(filters.businessEntities);
  // Counts options, not kinds of filter: two owners and one business give 3.
  const filterCount = ownershipFilterIds.length + businessIds.length;
  const hasBusinessEntities = areBusinessesOn && businesses.length > 0;

  const apply = (chosen: AccountFilterFormValues) => {
    setValues(chosen);
    track(FILTERS_APPLIED, {
      page: 'accounts',
      sections: {
        owners: getOptionValues(chosen.ownershipSet),
        businessEntities: getOptionValues(chosen.businessEntities),
      },
    });
  };
  // Wrapped to keep one identity between renders, which AccountsNavBar asks of its handlers.
  const openFilters = useStableCallback(() => showModal(FilterAccountsScreenRoute, { filters, onChange: apply }));

  return {
    ownershipFilterIds,
    ownershipSet: convertOwnershipSetArrayToInput(ownershipFilterIds),
    businessEntitySet: convertBusinessEntitySetArrayToInput(businessIds),
    filterCount,
    hasBusinessEntities,
    /** Whether there is anything to filter by. */
    hasFilters: showOwnershipFilter || hasBusinessEntities || filterCount > 0,
    openFilters,
  };
}
