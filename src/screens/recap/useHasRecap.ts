import { useEffect, useMemo } from 'react';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import { useToday } from '@/lib/hooks/useToday';
import { useReloadOn } from '@/navigation/useReloadOn';
import { getHasRecap, getRecapWeek } from '@/state/accounts/selectors';
import { setHasRecap } from '@/state/accounts/slice';
import { useDispatch, useSelector } from '@/state/hooks';
import { Mobile_HasWeeklyRecapDocument } from '@common/generated/graphql';
import { getLastWeek } from '@common/rules/periods';

/**
 * Whether anything is known of last week, as there isn't until the next file comes. A yes is remembered for that week, so
 * that later starts don't ask again. Until it is known, the last answer counts, and at first it is yes.
 */
export function useHasRecap({ skip }: { skip: boolean }) {
  const dispatch = useDispatch();
  const remembered = useSelector(getHasRecap);
  const rememberedWeek = useSelector(getRecapWeek);
  const today = useToday();
  const week = useMemo(() => getLastWeek(today), [today]);
  const isKnown = skip || (remembered === true && rememberedWeek === week.startDate);
  const { data, isDataAvailable, refetch } = useQueryWithCacheExpiration(Mobile_HasWeeklyRecapDocument, {
    variables: week,
    cacheExpiration: { minutes: 10 },
    skip: isKnown,
  });
  // A file or a new login may bring the week's last days.
  useReloadOn(['accounts', 'transactions'], () => isKnown || refetch());

  const answer = isDataAvailable ? data?.hasRecap : undefined;
  useEffect(() => {
    if (answer !== undefined) dispatch(setHasRecap({ hasRecap: answer, week: week.startDate }));
  }, [answer, week, dispatch]);

  return answer ?? remembered ?? true;
}
