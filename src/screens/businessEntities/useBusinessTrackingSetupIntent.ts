/*
 * Reads the saved answer from the profile and offers a function that saves a new one.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import {
  Common_GetBusinessSetupPriorTrackingDocument,
  Common_UpdateBusinessTrackingSetupIntentDocument,
} from '@common/generated/graphql';

/** The member's answer to whether they tracked a business before setting one up. */
export function useBusinessTrackingSetupIntent() {
  const { data } = useQuery(Common_GetBusinessSetupPriorTrackingDocument);
  const [isSaving, update] = useLoading(useWrite(Common_UpdateBusinessTrackingSetupIntentDocument));

  // Null from the server and an answer not yet loaded both become undefined, so false is left to
  // mean a real no.
  return {
    serverPriorTracking: data?.me.profile.businessSetupPriorTracking ?? undefined,
    persistIntent: (value: boolean) => update({ input: { businessSetupPriorTracking: value } }),
    isSaving,
  };
}
