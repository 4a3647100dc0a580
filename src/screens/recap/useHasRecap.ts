import { useState } from 'react';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import { useReloadOn } from '@/navigation/useReloadOn';
import { Mobile_HasWeeklyRecapDocument } from '@common/generated/graphql';
import { calculateRecapDateRange } from './recapWeek';

/** Whether there is anything to tell of last week, as in a household that has just begun there isn't. Yes until known. */
export function useHasRecap({ skip }: { skip: boolean }) {
  const [week] = useState(calculateRecapDateRange);
  const { data, refetch } = useQueryWithCacheExpiration(Mobile_HasWeeklyRecapDocument, {
    variables: week,
    cacheExpiration: { minutes: 10 },
    skip,
  });
  useReloadOn(['accounts'], () => skip || refetch());
  return data?.hasRecap ?? true;
}
