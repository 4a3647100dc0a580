/*
 * Looks up the resolutions for a reason and an optional credential, and can fetch them ahead of
 * time. The prefetch writes to the same Apollo cache that the query reads, so a choice that was
 * prefetched can be answered from there. The cached field is evicted when the hook unmounts.
 */
import { useApolloClient } from '@apollo/client/react';
import { debounce, noop, omit } from 'es-toolkit';
import { useEffect, useMemo } from 'react';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';
import {
  GetContactSupportFormRecommendedResolutionDocument as GET_RESOLUTION,
  type ContactSupportReason,
} from '@common/generated/graphql';

type Subject = { reason?: ContactSupportReason; credentialId?: string };

const PREFETCH_DELAY_MS = 300;

/**
 * Shared by the query and the prefetch, so that both ask with equal variables. An empty string
 * becomes `undefined`, or it would count as a different request.
 */
const toVariables = ({ reason, credentialId }: Subject) => ({
  reason: reason || undefined,
  credentialId: credentialId || undefined,
});

/** What the member can do about a problem without waiting for an answer. */
export function useRecommendedResolution({ reason, credentialId }: Subject) {
  const client = useApolloClient();
  const { data, isDataAvailable, isLoadingInitialData } = useQueryWithCacheExpiration(GET_RESOLUTION, {
    variables: toVariables({ reason, credentialId }),
    cacheExpiration: { minutes: 10 },
    skip: !reason,
  });
  // Without a reason there is no result, whatever `data` still holds.
  const found = reason && isDataAvailable ? data?.recommendedResolutionLinks : undefined;

  // A connection that has been mended since must not be called broken when the form opens again.
  useEffect(() => () => void client.cache.evict({ fieldName: 'recommendedResolutionLinks' }), [client]);

  // Memoized because a debounce only works if its timer survives the renders between two calls.
  const prefetchRecommendedResolution = useMemo(() => {
    const fetch = debounce((subject: Subject) => {
      client.query({ query: GET_RESOLUTION, variables: toVariables(subject) }).catch(noop);
    }, PREFETCH_DELAY_MS);
    return (subject: Subject) => {
      if (subject.reason || subject.credentialId) {
        // A half that the caller leaves out is filled from the present choice: `{ credentialId }`
        // alone is fetched with the current `reason`.
        fetch({ reason: subject.reason || reason, credentialId: subject.credentialId || credentialId });
      }
    };
  }, [client, reason, credentialId]);

  return {
    hasResults: found?.hasResults,
    resolutionBlocks: found ? omit(found, ['hasResults']) : undefined,
    prefetchRecommendedResolution,
    isLoadingRecommendedResolution: isLoadingInitialData,
  };
}
