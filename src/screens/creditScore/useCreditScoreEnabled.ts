import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { useQuery } from '@/lib/graphQl/useQuery';
import { Common_GetMyHouseholdDocument } from '@common/generated/graphql';

/** Credit scores are an American matter. A household that names no country may have them too. */
export function useCreditScoreEnabled() {
  const isOn = useIsFeatureFlagOn('feat-dashboard-credit_scores-web', 'on');
  const { data } = useQuery(Common_GetMyHouseholdDocument, { fetchPolicy: 'cache-first', skip: !isOn });
  return isOn && !!data && (data.myHousehold.country || 'US') === 'US';
}
