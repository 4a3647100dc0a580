/*
 * Gives the nav bar the number of active filters and a way to open the filter screen. On the side
 * it keeps the stored filters in step with what useExistingFilters makes of them, by writing its
 * result back to the store.
 */
import { useCallback, useEffect } from 'react';
import { useExistingFilters } from '@/components/forms/filters/useExistingFilters';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch, useSelector } from '@/state/hooks';
import { getRecurringActiveFilterCount, getRecurringFilters } from '@/state/recurring/selectors';
import { setRecurringFilters } from '@/state/recurring/slice';
import { FilterRecurringScreenRoute } from '../routes';

export function useRecurringFilters() {
  const { showModal } = useNavigation();
  const dispatch = useDispatch();
  const stored = useSelector(getRecurringFilters);
  const existing = useExistingFilters(stored);
  useEffect(() => {
    // Compared by identity. Once both are the same object the effect rests. A result that was a
    // new object on each render would be dispatched again and again.
    if (existing !== stored) dispatch(setRecurringFilters(existing));
  }, [existing, stored, dispatch]);

  return {
    filterCount: useSelector(getRecurringActiveFilterCount),
    openFilters: useCallback(
      (props: { showGroupBy: boolean }) => showModal(FilterRecurringScreenRoute, props),
      [showModal],
    ),
  };
}
