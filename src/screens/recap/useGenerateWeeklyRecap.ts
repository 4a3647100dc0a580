import { useEffect, useState } from 'react';
import { useDispatch, useSelector } from '@/state/hooks';
import { getRecapData } from '@/state/recap/selectors';
import { startRecapGeneration } from '@/state/recap/slice';
import { calculateRecapDateRange, shouldGenerateRecap } from './recapWeek';

/** Asks for last week's recap unless it is at hand, but never without the member's consent. The poll then fetches it. */
export function useGenerateWeeklyRecap(hasOptedIn: boolean) {
  const dispatch = useDispatch();
  const data = useSelector(getRecapData);
  const [{ startDate, endDate }] = useState(calculateRecapDateRange);
  // Another week may have ended while the question of consent was open. The poll asks for the one that is last by then.
  const isNewer = (data?.dateRangeStart ?? '') > startDate;
  const isMissing = !isNewer && shouldGenerateRecap({ data, potentialStartDate: startDate, potentialEndDate: endDate });

  useEffect(() => {
    if (hasOptedIn && isMissing) dispatch(startRecapGeneration({ startDate, endDate }));
  }, [hasOptedIn, isMissing, startDate, endDate, dispatch]);

  return {
    /** Last week's, and no older one. */
    recap: isMissing ? null : data,
    retry: () => dispatch(startRecapGeneration({ startDate, endDate })),
  };
}
