import { useMemo } from 'react';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { useBusinessEntities } from '@/screens/businessEntities/shared/useBusinessEntities';
import { ReportsGroupByEntity } from '@common/generated/graphql';
import { DISPLAY_OPTIONS } from '../saved/viewState';

const OPTIONS = DISPLAY_OPTIONS.map((option, index) => ({ ...option, index }));

/** The groupings that the household can use. Income is neither fixed nor flexible. */
export function useReportsDisplayOptions(tab: 'spending' | 'income') {
  const areBusinessesOn = useAreBusinessesOn();
  const { businessEntities, isLoadingInitialData } = useBusinessEntities({ skip: !areBusinessesOn });
  // A saved report by business must not change its grouping while the businesses load.
  const hasBusinesses = areBusinessesOn && (isLoadingInitialData || businessEntities.length > 0);

  return useMemo(
    () =>
      OPTIONS.filter(
        ({ groupBy }) =>
          (hasBusinesses || groupBy !== ReportsGroupByEntity.BUSINESS_ENTITY) &&
          (tab === 'spending' || groupBy !== ReportsGroupByEntity.BUDGET_VARIABILITY),
      ),
    [hasBusinesses, tab],
  );
}
