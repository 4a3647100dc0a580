/*
 * Reads how the user's devices have been used, which stays undefined until the query has answered.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { Common_UserDevicesUsageDocument } from '@common/generated/graphql';

export function useUserDevicesUsage() {
  const { data, isLoadingInitialData } = useQuery(Common_UserDevicesUsageDocument);
  return { isLoading: isLoadingInitialData, userDevicesUsage: data?.me.userDevicesUsage };
}
