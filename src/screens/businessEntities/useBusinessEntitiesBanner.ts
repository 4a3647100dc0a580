import { useCallback, useRef } from 'react';
import { captureGraphQlMutationError } from '@/lib/errors/reporting';
import { useMutation } from '@/lib/graphQl/useMutation';
import { useQuery } from '@/lib/graphQl/useQuery';
import {
  Common_DismissBusinessEntitiesBannerDocument,
  Common_GetBusinessEntitiesBannerProfileDocument,
  Common_RecordBusinessEntitiesBannerImpressionDocument,
} from '@common/generated/graphql';

export function useBusinessEntitiesBanner() {
  const { data, isLoadingInitialData } = useQuery(Common_GetBusinessEntitiesBannerProfileDocument, {
    fetchPolicy: 'cache-first',
  });
  const [sendImpression] = useMutation(Common_RecordBusinessEntitiesBannerImpressionDocument);
  const [sendDismissal] = useMutation(Common_DismissBusinessEntitiesBannerDocument);
  const profile = data?.me.profile;
  const count = profile?.businessEntitiesBannerCount;

  // Its identity changes when the count arrives, so an effect that called it too early runs again.
  const hasRecorded = useRef(false);
  const recordImpression = useCallback(() => {
    if (count === undefined || hasRecorded.current) return;
    hasRecorded.current = true;
    sendImpression({ variables: { currentBusinessEntitiesBannerCount: count } }).catch(captureGraphQlMutationError);
  }, [count, sendImpression]);

  const dismiss = useCallback(() => {
    sendDismissal({ refetchQueries: [Common_GetBusinessEntitiesBannerProfileDocument] }).catch(
      captureGraphQlMutationError,
    );
  }, [sendDismissal]);

  return {
    shouldShow: profile?.shouldShowBusinessEntitiesBanner ?? false,
    isLoading: isLoadingInitialData,
    businessEntitiesBannerCount: count ?? 0,
    recordImpression,
    dismiss,
  };
}
