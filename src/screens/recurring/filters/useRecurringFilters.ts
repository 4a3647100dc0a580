import { useCallback } from 'react';
import { useNavigation } from '@/navigation/useNavigation';
import { useSelector } from '@/state/hooks';
import { getRecurringActiveFilterCount } from '@/state/recurring/selectors';
import { FilterRecurringScreenRoute } from '../routes';

export function useRecurringFilters() {
  const { showModal } = useNavigation();
  return {
    filterCount: useSelector(getRecurringActiveFilterCount),
    openFilters: useCallback(
      (props: { showGroupBy: boolean }) => showModal(FilterRecurringScreenRoute, props),
      [showModal],
    ),
  };
}
