/*
 * Loads the earlier goals once for linking and narrows them to the given accounts on the device,
 * so other account ids need no new request.
 */
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import type { Mobile_LinkGoalOptionsQuery } from '@common/generated/graphql';
import { filterGoalsByAccountIds } from '@common/lib/earlierGoals/earlierGoals';

const LINK_GOAL_OPTIONS = gql(`
  query Mobile_LinkGoalOptions {
    goalsV2 {
      id
      name
      priority
      imageStorageProvider
      imageStorageProviderId
      archivedAt
      accountAllocations {
        id
        account {
          id
        }
      }
    }
  }
`);

export type EarlierGoal = Mobile_LinkGoalOptionsQuery['goalsV2'][number];

/** The earlier goals, and those of them that transactions of all these accounts can be linked to. */
export function useGoalsByAccountIds(accountIds: readonly string[], { skip = false } = {}) {
  const { data, isLoadingInitialData, refetch } = useQuery(LINK_GOAL_OPTIONS, { skip });
  // The check on `skip` is needed here as well, because Apollo's `refetch` sends a request even
  // for a skipped query.
  useReloadOn(['goals'], () => !skip && refetch());
  // Both lists are empty until data arrives, so "no goals" can be told from "not yet loaded" only
  // by `isLoadingInitialData`.
  const goals = data?.goalsV2 ?? [];
  return { goals, filteredGoals: filterGoalsByAccountIds(goals, accountIds), isLoadingInitialData };
}
