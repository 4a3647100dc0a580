/*
 * Gathers what the chat page is told about the member: a signed identity, the email and name from
 * the store, and the list of institutions. One of two queries supplies that list, depending on the
 * integration flag, and both results leave under the same name. The token and the list are
 * memoized, because the chat screen posts everything again when either changes identity.
 */
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useSelector } from '@/state/hooks';
import { getUserEmail, getUserName } from '@/state/user/selectors';
import {
  Common_GetDecagonInstitutionsStatusDocument,
  Common_GetDecagonLinkedCredentialsDocument,
  Common_GetDecagonTokenDocument as GET_DECAGON_TOKEN,
} from '@common/generated/graphql';

type Options = {
  isChatOpen: boolean;
  /** Tells the chat how the institutions' connections are doing, too. */
  isIssIntegrationEnabled: boolean;
};

/** What the chat is told about the member. */
export function useDecagon({ isChatOpen, isIssIntegrationEnabled }: Options) {
  // Each chat gets an identity of its own, which is kept nowhere.
  const { data } = useQuery(GET_DECAGON_TOKEN, { fetchPolicy: 'no-cache', skip: !isChatOpen });
  const { userId, signature, epoch } = data?.decagonToken ?? {};
  // The token is passed on whole or not at all: if one of its three parts is missing, empty or
  // zero, the result is undefined and the chat waits.
  const decagonToken = useMemo(
    () => (userId && signature && epoch ? { userId, signature, epoch } : undefined),
    [userId, signature, epoch],
  );

  // The two skip conditions exclude each other, so an open chat runs one of these queries and a
  // closed one runs neither.
  const linked = useQuery(Common_GetDecagonLinkedCredentialsDocument, { skip: !isChatOpen || isIssIntegrationEnabled });
  const status = useQuery(Common_GetDecagonInstitutionsStatusDocument, {
    skip: !isChatOpen || !isIssIntegrationEnabled,
  });
  const credentials = linked.data?.credentials;
  const statuses = status.data?.institutionsStatus;
  // Without the memo, the empty fallback and the mapped list would be new arrays on each render.
  const institutions = useMemo(
    () =>
      isIssIntegrationEnabled
        ? (statuses ?? [])
        : (credentials ?? []).map(({ id, institution }) => ({
            credentialId: id,
            institutionId: institution?.id,
            name: institution?.name,
          })),
    [isIssIntegrationEnabled, statuses, credentials],
  );

  return {
    decagonToken,
    userEmail: useSelector(getUserEmail),
    userFullName: useSelector(getUserName),
    institutions,
    institutionsLoading: (isIssIntegrationEnabled ? status : linked).isLoadingInitialData,
  };
}
