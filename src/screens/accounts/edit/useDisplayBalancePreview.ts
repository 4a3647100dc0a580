import { useQuery } from '@/lib/graphQl/useQuery';
import { GET_DISPLAY_BALANCE_PREVIEW } from '../shared/documents';

interface BalanceSettings {
  invertSyncedBalance?: boolean;
  useAvailableBalance?: boolean;
}

/** The balance that an account would show with these settings, before they are saved. */
export function useDisplayBalancePreview(accountId: string | undefined, settings: BalanceSettings = {}) {
  const { data, isDataAvailable, isNetworkRequestInFlight, error } = useQuery(GET_DISPLAY_BALANCE_PREVIEW, {
    variables: { accountId: accountId ?? '', ...settings },
    skip: !accountId,
  });
  return {
    displayBalancePreview: isDataAvailable ? data?.account?.displayBalancePreview : undefined,
    isLoading: isNetworkRequestInFlight,
    error,
  };
}
