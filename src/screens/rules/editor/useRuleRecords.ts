/*
 * Joins the settings query with the users, tags and businesses from their own hooks into one
 * memoized object. A list that is still loading is left undefined rather than empty, so that a
 * reader can tell "not known yet" from "there are none".
 */
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useBusinessEntityOptions } from '@/screens/businessEntities/shared/useBusinessEntityOptions';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { useTransactionTags } from '@/screens/tags/useTransactionTags';
import type { RuleRecords } from '@common/lib/rules/describeFields';
import { CREATE_EDIT_RULE_SETTINGS_QUERY } from '../documents';

/** The records that a rule holds by id, so that it can be put into words. */
export function useRuleRecords() {
  const { data, error, refetch } = useQuery(CREATE_EDIT_RULE_SETTINGS_QUERY);
  const [{ users, isLoadingInitialData: areUsersLoading }] = useHouseholdUsers();
  const { tags, isLoadingInitialData: areTagsLoading } = useTransactionTags();
  const { options, isLoadingInitialData: areBusinessesLoading } = useBusinessEntityOptions();

  // The query's data is spread first so that the keys below win over its own. Goals are cut down
  // to id and name, with an empty name in place of null.
  const records = useMemo(
    (): RuleRecords => ({
      ...data,
      goals: data?.goalsV2.map(({ id, name }) => ({ id, name: name ?? '' })),
      users: areUsersLoading ? undefined : users,
      tags: areTagsLoading ? undefined : tags,
      businessEntities: areBusinessesLoading
        ? undefined
        : options.map(({ value, label }) => ({ id: value, name: label })),
      formatAmount: formatCurrency,
    }),
    [data, users, areUsersLoading, tags, areTagsLoading, options, areBusinessesLoading],
  );
  // An error counts while there is no data at all; after a failed reload the earlier records stay
  // in use.
  return { records, error: !data && error, refetch };
}
