/*
 * Tells whether to show the businesses banner, and records that it was seen or dismissed. The
 * profile query supplies both the flag and the count that an impression is sent with.
 */
import { useCallback, useRef } from 'react';
import { captureGraphQlMutationError } from '@/lib/errors/reporting';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import {
  Common_DismissBusinessEntitiesBannerDocument,
  Common_GetBusinessEntitiesBannerProfileDocument,
  Common_RecordBusinessEntitiesBannerImpressionDocument,
} from '@common/generated/graphql';

export function useBusinessEntitiesBanner() {
  const { data, isLoadingInitialData } = useQuery(Common_GetBusinessEntitiesBannerProfileDocument, {
    fetchPolicy: 'cache-first',
  });
  const sendImpression = useWrite(Common_RecordBusinessEntitiesBannerImpressionDocument);
  // The refetched profile is what updates `shouldShow`; `dismiss` sets no local state to hide the
  // banner.
  const sendDismissal = useWrite(Common_DismissBusinessEntitiesBannerDocument, {
    refetchQueries: [Common_GetBusinessEntitiesBannerProfileDocument],
  });
  const profile = data?.me.profile;
  const count = profile?.businessEntitiesBannerCount;

  // Its identity changes when the count arrives, so an effect that called it too early runs again.
  const hasRecorded = useRef(false);
  const recordImpression = useCallback(() => {
    if (count === undefined || hasRecorded.current) return;
    // Set before the request is sent, so a second call in the meantime sends nothing. It isn't
    // reset on failure: one mount makes one attempt.
    hasRecorded.current = true;
    sendImpression({ currentBusinessEntitiesBannerCount: count }).catch(captureGraphQlMutationError);
  }, [count, sendImpression]);

  const dismiss = useCallback(() => {
    sendDismissal({}).catch(captureGraphQlMutationError);
  }, [sendDismissal]);

  // Both values have fallbacks until the profile arrives. `recordImpression` uses the raw `count`,
  // because the 0 returned here could also mean "not known yet".
  return {
    shouldShow: profile?.shouldShowBusinessEntitiesBanner ?? false,
    isLoading: isLoadingInitialData,
    businessEntitiesBannerCount: count ?? 0,
    recordImpression,
    dismiss,
  };
}
