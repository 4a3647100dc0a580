import { useCallback } from 'react';
import { useForgetGone } from '@/components/forms/filters/useExistingFilters';
import { useNavigation } from '@/navigation/useNavigation';
import { useSelector } from '@/state/hooks';
import { getRecurringActiveFilterCount, getRecurringFilters } from '@/state/recurring/selectors';
import { setRecurringFilters } from '@/state/recurring/slice';
import { FilterRecurringScreenRoute } from '../routes';

export function useRecurringFilters() {
  const { showModal } = useNavigation();
  useForgetGone(getRecurringFilters, setRecurringFilters);
  return {
    filterCount: useSelector(getRecurringActiveFilterCount),
    openFilters: useCallback(
      (props: { showGroupBy: boolean }) => showModal(FilterRecurringScreenRoute, props),
      [showModal],
    ),
  };
}
