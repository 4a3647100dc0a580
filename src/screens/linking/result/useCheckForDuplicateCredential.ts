import type { TypedDocumentNode } from '@apollo/client';
import { sumBy } from 'es-toolkit';
import { useEffect, useEffectEvent, useState } from 'react';
import {
  DataProviderLegacy,
  Mobile_GetDuplicatesOfNewConnectionDocument,
  type Mobile_GetDuplicateCredentialsQuery,
  type Mobile_GetDuplicateCredentialsQueryVariables,
} from '@common/generated/graphql';
import { pluralize } from '@common/lib/pluralize';
import { useQuery } from '@/lib/graphQl/useQuery';
import { isSyncDisabled } from '@/screens/institutions/credentials';
import type { PlaidMetadata } from '../plaid/plaidMetadata';

type Credentials = NonNullable<Mobile_GetDuplicateCredentialsQuery['credentials']>;

interface Options {
  dataProvider: DataProviderLegacy;
  plaidLinkMetadata?: PlaidMetadata;
  query: TypedDocumentNode<Mobile_GetDuplicateCredentialsQuery, Mobile_GetDuplicateCredentialsQueryVariables>;
  /** There is nothing to warn of. Called at most once. */
  onSkip: () => void;
}

/**
 * Whether the household already has accounts at the institution that was just connected. Those of ended connections are no
 * duplicates: the new one goes on with them.
 */
export function useCheckForDuplicateCredential({ dataProvider, plaidLinkMetadata, query, onSkip }: Options) {
  const isPlaid = dataProvider === DataProviderLegacy.PLAID;
  const { institution_id: plaidInstitutionId = '', name: plaidName } = plaidLinkMetadata?.institution ?? {};
  const atPlaid = useQuery(query, {
    variables: { filters: { plaidInstitutionId } },
    fetchPolicy: 'network-only',
    skip: !isPlaid,
  });
  // Other providers don't tell the app which institution it was.
  const elsewhere = useQuery(Mobile_GetDuplicatesOfNewConnectionDocument, {
    variables: { dataProvider },
    fetchPolicy: 'network-only',
    skip: isPlaid,
  });
  const { data, error, isNetworkRequestInFlight } = isPlaid ? atPlaid : elsewhere;

  // Only the first answer counts: the screen stays under the next one, where the accounts of this very link come to be.
  const [credentials, setCredentials] = useState<Credentials>();
  const isSettled = !isNetworkRequestInFlight && !!(data ?? error);
  if (isSettled && !credentials) setCredentials((data?.credentials ?? []).filter((known) => !isSyncDisabled(known)));

  const count = sumBy(credentials ?? [], ({ accounts }) => accounts?.length ?? 0);
  const hasPotentialDuplicates = count > 0;
  const skip = useEffectEvent(onSkip);
  useEffect(() => {
    if (credentials && !hasPotentialDuplicates) skip();
  }, [credentials, hasPotentialDuplicates]);

  const name = plaidName ?? credentials?.[0]?.institution?.name ?? '';
  return {
    hasPotentialDuplicates,
    credentials: credentials ?? [],
    title: hasPotentialDuplicates ? `Existing ${name} ${pluralize('account', count)}` : undefined,
    subtitle: hasPotentialDuplicates
      ? `You already have ${pluralize('account', count, { inclusive: true })} synced with ${name}. Connecting duplicate accounts can cause issues with our data providers. If you are trying to connect accounts that have not already been added to Quorvan, please continue.`
      : undefined,
  };
}
