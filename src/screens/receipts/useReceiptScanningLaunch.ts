import { noop } from 'es-toolkit';
import { DateTime } from 'luxon';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useDemoHousehold } from '@/lib/privacy/useDemoHousehold';
import { RECEIPT_SCANNING_LAUNCH_QUERY, UPDATE_RECEIPT_SCANNING_LAUNCH_DISMISSAL } from './documents';

/** Whether the member has yet to hear that receipts can be forwarded by mail. */
export function useReceiptScanningLaunch({ skip }: { skip: boolean }) {
  const { data } = useQuery(RECEIPT_SCANNING_LAUNCH_QUERY, { skip });
  const update = useWrite(UPDATE_RECEIPT_SCANNING_LAUNCH_DISMISSAL);
  const { isDemoHousehold } = useDemoHousehold();
  const profile = data?.userProfile;

  const dismiss = useStableCallback(() => {
    // Nothing can be changed there, and nobody has asked to.
    if (isDemoHousehold) return;
    const dismissedReceiptScanningLaunchBannerAt = DateTime.now().toISO();
    const optimisticResponse = profile && {
      __typename: 'Mutation' as const,
      updateUserProfile: {
        __typename: 'UpdateUserProfile' as const,
        userProfile: { ...profile, dismissedReceiptScanningLaunchBannerAt },
        errors: null,
      },
    };
    // A failure brings the banner back, which is all there is to tell.
    void update({ dismissedReceiptScanningLaunchBannerAt }, { optimisticResponse }).catch(noop);
  });

  const shouldPromote = !skip && !!data?.receivesForwardedReceipts && !profile?.dismissedReceiptScanningLaunchBannerAt;
  return { shouldPromote, dismiss };
}
