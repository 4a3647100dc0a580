import type { TypedDocumentNode } from '@apollo/client';
import { sumBy } from 'es-toolkit';
import { useEffect, useEffectEvent, useState } from 'react';
import {
  DataProviderLegacy,
  type Mobile_GetDuplicateCredentialsQuery,
  type Mobile_GetDuplicateCredentialsQueryVariables,
} from '@common/generated/graphql';
import { pluralize } from '@common/lib/pluralize';
import { useQuery } from '@/lib/graphQl/useQuery';
import type { PlaidMetadata } from '../plaid/plaidMetadata';

type Credentials = NonNullable<Mobile_GetDuplicateCredentialsQuery['credentials']>;

interface Options {
  dataProvider: DataProviderLegacy;
  plaidLinkMetadata?: PlaidMetadata;
  query: TypedDocumentNode<Mobile_GetDuplicateCredentialsQuery, Mobile_GetDuplicateCredentialsQueryVariables>;
  /** There is nothing to warn of. Called at most once. */
  onSkip: () => void;
}

/** Whether the household already has accounts at the institution that was just connected. */
export function useCheckForDuplicateCredential({ dataProvider, plaidLinkMetadata, query, onSkip }: Options) {
  const isPlaid = dataProvider === DataProviderLegacy.PLAID;
  const { institution_id: plaidInstitutionId = '', name = '' } = plaidLinkMetadata?.institution ?? {};
  const { data, error, isNetworkRequestInFlight } = useQuery(query, {
    variables: { filters: { plaidInstitutionId } },
    fetchPolicy: 'network-only',
    skip: !isPlaid,
  });

  // Only the first answer counts: the screen stays under the next one, where the accounts of this very link come to be.
  const [credentials, setCredentials] = useState<Credentials>();
  const isSettled = !isPlaid || (!isNetworkRequestInFlight && !!(data ?? error));
  if (isSettled && !credentials) setCredentials(data?.credentials ?? []);

  const count = sumBy(credentials ?? [], ({ accounts }) => accounts?.length ?? 0);
  const hasPotentialDuplicates = count > 0;
  const skip = useEffectEvent(onSkip);
  useEffect(() => {
    if (credentials && !hasPotentialDuplicates) skip();
  }, [credentials, hasPotentialDuplicates]);

  return {
    hasPotentialDuplicates,
    credentials: credentials ?? [],
    title: hasPotentialDuplicates ? `Existing ${name} ${pluralize('account', count)}` : undefined,
    subtitle: hasPotentialDuplicates
      ? `You already have ${pluralize('account', count, { inclusive: true })} synced with ${name}. Connecting duplicate accounts can cause issues with our data providers. If you are trying to connect accounts that have not already been added to Quorvan, please continue.`
      : undefined,
  };
}
