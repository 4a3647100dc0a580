import { useMutation } from '@/lib/graphQl/useMutation';
import { useQuery } from '@/lib/graphQl/useQuery';
import {
  Common_GetBusinessSetupPriorTrackingDocument,
  Common_UpdateBusinessTrackingSetupIntentDocument,
} from '@common/generated/graphql';

/** The member's answer to whether they tracked a business before setting one up. */
export function useBusinessTrackingSetupIntent() {
  const { data } = useQuery(Common_GetBusinessSetupPriorTrackingDocument);
  const [update, { loading }] = useMutation(Common_UpdateBusinessTrackingSetupIntentDocument);

  return {
    serverPriorTracking: data?.me.profile.businessSetupPriorTracking ?? undefined,
    persistIntent: (value: boolean) => update({ variables: { input: { businessSetupPriorTracking: value } } }),
    isSaving: loading,
  };
}
