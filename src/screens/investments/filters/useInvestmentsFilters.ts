/*
 * Gives screens the active investment filters, their count, and ways to open the filter modal or
 * change some filters directly.
 */
import { useCallback } from 'react';
import { useNavigation } from '@/navigation/useNavigation';
import { useSelector, useStore } from '@/state/hooks';
import { getInvestmentActiveFilterCount, getInvestmentFilters } from '@/state/investments/selectors';
import { setInvestmentsFilterValue } from '@/state/investments/slice';
import type { InvestmentFilters } from '@common/lib/investments/filters';
import type { Benchmark } from '../benchmarks';
import { FilterInvestmentsScreenRoute } from '../routes';

export function useInvestmentsFilters() {
  const store = useStore();
  const { showModal } = useNavigation();
  return {
    activeFilters: useSelector(getInvestmentFilters),
    filterCount: useSelector(getInvestmentActiveFilterCount),
    openFilters: useCallback(
      (props: { benchmarks: readonly Benchmark[] }) => showModal(FilterInvestmentsScreenRoute, props),
      [showModal],
    ),
    partialUpdateFilters: useCallback(
      (patch: Partial<InvestmentFilters>) => {
        // Reads the state at the time of the call, not of the last render. Two patches in a row,
        // first accounts and then a benchmark, are therefore both kept.
        store.dispatch(setInvestmentsFilterValue({ ...getInvestmentFilters(store.getState()), ...patch }));
      },
      [store],
    ),
  };
}
