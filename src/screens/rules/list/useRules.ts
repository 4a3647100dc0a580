/*
 * Loads the rules, sorts them and the people and businesses within each, then narrows them to the
 * search. The raw `data` is returned beside the result, so a caller can tell "not loaded" from
 * "nothing found".
 */
import { useMemo } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { getSortedBusinessEntities } from '@/screens/businessEntities/shared/businessEntityOptions';
import { getSortedHouseholdUsers } from '@/screens/household/shared/members';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { getFilteredRulesForSearch, getSortedRules } from '@common/lib/rules/searchRules';
import { RULES_QUERY } from '../documents';

/** The household's rules that match a search, in the order in which they run. */
export function useRules(search: string) {
  const { data, ...query } = useQuery(RULES_QUERY);
  const [{ currentUser }] = useHouseholdUsers();
  const currentUserId = currentUser?.id;

  // Each rule is copied, which leaves the query's cached objects untouched. Depending on the
  // user's id rather than the user object avoids sorting again when that object is merely
  // replaced.
  const rules = useMemo(
    () =>
      getSortedRules(data?.transactionRules ?? []).map((rule) => ({
        ...rule,
        criteriaOwnerUsers: getSortedHouseholdUsers(rule.criteriaOwnerUsers ?? [], currentUserId),
        criteriaBusinessEntities: getSortedBusinessEntities(rule.criteriaBusinessEntities ?? []),
      })),
    [data, currentUserId],
  );
  // Filtering has a memo of its own, so typing doesn't repeat the sorting. An empty search returns
  // the sorted array itself.
  const found = useMemo(() => (search ? getFilteredRulesForSearch(search)(rules) : rules), [rules, search]);
  return { ...query, data, rules: found };
}
