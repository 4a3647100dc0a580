import { useMemo, type ReactElement } from 'react';
import {
  Mobile_GetAccountOptionsDocument,
  type AccountFilters,
  type Mobile_GetAccountOptionsQuery,
} from '@common/generated/graphql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { AccountLogo, type AccountLogoProps } from './AccountLogo';

export interface AccountOption {
  title: string;
  value: string;
  icon: ReactElement<AccountLogoProps>;
  fields: Mobile_GetAccountOptionsQuery['accounts'][number];
}

interface Options {
  filters?: AccountFilters;
  /** Otherwise only accounts that still take something new, so none that was closed either. */
  includeSyncDisabled?: boolean;
}

/** The household's accounts in the shape that select fields and filter rows take. */
export function useAccountSelectOptions({ filters, includeSyncDisabled = true }: Options = {}) {
  const { data, isLoadingInitialData, error, refetch } = useQuery(Mobile_GetAccountOptionsDocument, {
    variables: { filters },
  });

  const options = useMemo(
    (): AccountOption[] =>
      (data?.accounts ?? [])
        .filter(({ syncDisabled, deactivatedAt }) => includeSyncDisabled || !(syncDisabled || deactivatedAt))
        .map((account) => ({
          title: account.displayName,
          value: account.id,
          icon: <AccountLogo account={account} size={24} />,
          fields: account,
        })),
    [data?.accounts, includeSyncDisabled],
  );

  return { options, isLoadingInitialData, error, refetch };
}
