/*
 * Fetches the account types and turns them into options for pickers. The hook hands the query's
 * data, or an empty array before there is any, to getAccountTypeOptions, a pure function that
 * filters the types and builds flat and grouped options. The raw types are returned beside the
 * options for callers that need the group or the subtypes.
 */
import { sortBy } from 'es-toolkit';
import { AccountGroup } from '@common/constants/accounts';
import type { Web_GetAccountTypesQuery } from '@common/generated/graphql';
import { gql } from '@/lib/graphQl/gql';
import { useQueryWithCacheExpiration } from '@/lib/graphQl/useQueryWithCacheExpiration';

export const GET_ACCOUNT_TYPES = gql(`
  query Web_GetAccountTypes {
    accountTypes {
      name
      display
      group
      showForSyncedAccounts
      possibleSubtypes {
        display
        name
      }
    }
  }
`);

type AccountType = Web_GetAccountTypesQuery['accountTypes'][number];

export interface AccountTypeOption {
  value: string;
  label: string;
}

export interface AccountTypeFilters {
  /** False for liabilities; without it, both sides. */
  asset?: boolean;
  /** Only the types that a linked account may have. */
  synced?: boolean;
  allowedTypes?: readonly string[];
  excludedTypes?: readonly string[];
}

/** The value of a grouped option. Values are compared as text, so the order of the keys matters. */
export const toTypeValue = (type: string, subtype: string | null) => JSON.stringify({ type, subtype });

/**
 * Undoes toTypeValue. The cast checks nothing, and text that isn't JSON makes it throw.
 */
export const fromTypeValue = (value: string) => JSON.parse(value) as { type: string; subtype: string };

const toOption = ({ name, display }: Pick<AccountType, 'name' | 'display'>) => ({ value: name, label: display });

/**
 * The filters add up, and one left out lets everything through. A false `synced` also filters
 * nothing: it doesn't mean manual types alone. An empty allowedTypes, by contrast, lets no type
 * through.
 */
export function getAccountTypeOptions(accountTypes: readonly AccountType[], filters: AccountTypeFilters) {
  const { asset, synced, allowedTypes, excludedTypes } = filters;
  const typeOptions: AccountTypeOption[] = accountTypes
    .filter(({ showForSyncedAccounts }) => !synced || showForSyncedAccounts)
    .filter(({ group }) => asset === undefined || group === (asset ? AccountGroup.ASSET : AccountGroup.LIABILITY))
    .filter(({ name }) => (allowedTypes?.includes(name) ?? true) && !excludedTypes?.includes(name))
    .map(toOption);

  // Searches the unfiltered types, so an account whose type is filtered out can still show its
  // subtypes. An unknown type gives an empty list.
  function getSubtypeOptions(typeName: string): AccountTypeOption[] {
    const subtypes = accountTypes.find(({ name }) => name === typeName)?.possibleSubtypes ?? [];
    return sortBy(subtypes.map(toOption), ['label']);
  }

  // One group per remaining type. Subtype cd of depository gets the value
  // {"type":"depository","subtype":"cd"}, so equal subtype names under two types stay distinct.
  const groupedOptions = typeOptions.map((type) => ({
    label: type.label,
    options: getSubtypeOptions(type.value).map(({ label, value }) => ({
      label,
      value: toTypeValue(type.value, value),
    })),
  }));

  return { typeOptions, groupedOptions, getSubtypeOptions };
}

/** The server's account types as options. They are asked for once a day. */
export function useCachedAccountTypeOptions(filters: AccountTypeFilters = {}) {
  const { data, isLoadingInitialData, error, refetch } = useQueryWithCacheExpiration(GET_ACCOUNT_TYPES, {
    cacheExpiration: { days: 1 },
  });
  const accountTypes = data?.accountTypes ?? [];
  // The error is withheld as long as there is data, so a failed refetch doesn't replace a usable
  // list with an error screen.
  return {
    ...getAccountTypeOptions(accountTypes, filters),
    accountTypes,
    isLoadingInitialData,
    error: data ? undefined : error,
    refetch,
  };
}
