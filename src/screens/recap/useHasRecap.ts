import { useEffect, useState } from 'react';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import { useReloadOn } from '@/navigation/useReloadOn';
import { getHasRecap } from '@/state/accounts/selectors';
import { setHasRecap } from '@/state/accounts/slice';
import { useDispatch, useSelector } from '@/state/hooks';
import { Mobile_HasWeeklyRecapDocument } from '@common/generated/graphql';
import { calculateRecapDateRange } from './recapWeek';

/**
 * Whether there is anything to tell of last week, as in a household that has just begun there isn't. Yes until known. A
 * yes is remembered, so that later starts don't ask again.
 */
export function useHasRecap({ skip }: { skip: boolean }) {
  const dispatch = useDispatch();
  const remembered = useSelector(getHasRecap);
  const [week] = useState(calculateRecapDateRange);
  const isKnown = skip || remembered === true;
  const { data, refetch } = useQueryWithCacheExpiration(Mobile_HasWeeklyRecapDocument, {
    variables: week,
    cacheExpiration: { minutes: 10 },
    skip: isKnown,
  });
  useReloadOn(['accounts'], () => isKnown || refetch());

  const isConfirmed = data?.hasRecap === true;
  useEffect(() => {
    if (isConfirmed) dispatch(setHasRecap(true));
  }, [isConfirmed, dispatch]);

  return remembered ?? data?.hasRecap ?? true;
}
