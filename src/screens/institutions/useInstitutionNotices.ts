/*
 * Reads the active notices through the GraphQL cache and hands them out with a lookup bound to
 * them.
 */
import { useCallback } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { Common_AllActiveInstitutionNoticesDocument } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { getNoticeForInstitution } from './notices';

export const ALL_ACTIVE_INSTITUTION_NOTICES_QUERY = Common_AllActiveInstitutionNoticesDocument;

/** The notices of all institutions, fetched once for all who ask. */
export function useInstitutionNotices() {
  const { data, isLoadingInitialData, error, refetch } = useQuery(ALL_ACTIVE_INSTITUTION_NOTICES_QUERY, {
    fetchPolicy: 'cache-first',
  });
  // Undefined until the first answer, during which the lookup gives null. The lookup keeps its
  // identity until the notices change, so it can stand in dependency lists.
  const notices = data?.activeInstitutionNotices;
  return {
    notices,
    isLoading: isLoadingInitialData,
    error,
    refetch,
    getNoticeForInstitution: useCallback(
      (institutionId: Maybe<string>, dataProvider?: Maybe<string>) =>
        getNoticeForInstitution(notices, institutionId, dataProvider),
      [notices],
    ),
  };
}
