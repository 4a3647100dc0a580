/*
 * Tells whether a linked bank has yet to deliver its full history, from a query over the
 * household's credentials that runs again when transactions change. Until there is an answer the
 * result is false.
 */
import type { Maybe } from '@common/lib/guards';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { isSyncDisabled } from '@/screens/institutions/credentials';

/**
 * The account ids are selected so that a credential can be matched to the accounts a caller asks
 * about.
 */
export const GET_UNFINISHED_HISTORIES = gql(`
  query Mobile_GetUnfinishedHistories {
    credentials {
      id
      isHistoricalUpdateCompleted
      updateRequired
      syncDisabledAt
      disconnectedFromDataProviderAt
      accounts {
        id
      }
    }
  }
`);

export const BANK_IS_SENDING = 'Your bank is still sending your transactions';

/** Whether transactions of these accounts are on their way from a bank that was linked a while ago. Without any, of all. */
export function useIsBankSending(accountIds?: Maybe<readonly Maybe<string>[]>) {
  const { data, refetch } = useQuery(GET_UNFINISHED_HISTORIES);
  useReloadOn(['transactions'], refetch);
  // Comparing with false leaves out a credential whose completion is unknown. One that needs an
  // update or has its sync disabled is left out too. A missing or empty list means any credential
  // counts, but a list holding just null has a length and matches none.
  return !!data?.credentials?.some(
    (credential) =>
      credential.isHistoricalUpdateCompleted === false &&
      !credential.updateRequired &&
      !isSyncDisabled(credential) &&
      (!accountIds?.length || credential.accounts?.some(({ id }) => accountIds.includes(id))),
  );
}
