import { useApolloClient } from '@apollo/client/react';
import { countBy } from 'es-toolkit';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { logAPIError } from '@/lib/errors/reporting';
import { GET_SAVINGS_GOAL, SAVINGS_GOALS_TYPES_QUERY } from '../shared/documents';
import {
  Common_CreateSavingsGoalsDocument,
  Common_GoalOptionsDocument,
  type Common_GoalOptionsQuery as OptionsAnswer,
} from '@common/generated/graphql';
import { GoalType } from '@common/lib/savingsGoals/goalKinds';

export type GoalOption = OptionsAnswer['goalOptions'][number];

/** What a household can save for, how many goals of each kind it has, and how to add one. */
export function useSavingsGoalsNewSelect() {
  const client = useApolloClient();
  const options = useQuery(Common_GoalOptionsDocument);
  const types = useQuery(SAVINGS_GOALS_TYPES_QUERY);
  const createGoals = useWrite(Common_CreateSavingsGoalsDocument);

  async function createGoal(option: GoalOption) {
    const { savingsGoals } = await createGoals({
      input: {
        goals: [
          {
            name: option.defaultName,
            type: option.objective,
            imageStorageProvider: option.defaultImageStorageProvider,
            imageStorageProviderId: option.defaultImageStorageProviderId,
          },
        ],
      },
    });
    const goal = savingsGoals?.[0];
    if (!goal) throw new Error('Failed to create goal');
    // The next step opens at once with it, and otherwise asks again: the goal exists, and must not be made twice.
    await client.query({ query: GET_SAVINGS_GOAL, variables: { id: goal.id } }).catch(logAPIError);
    return goal;
  }

  return {
    goalOptions: options.data?.goalOptions.filter(({ type }) => type === GoalType.Asset),
    existingCounts: countBy(types.data?.savingsGoals ?? [], ({ type }) => type) as Partial<Record<string, number>>,
    error: options.data ? undefined : options.error,
    refetch: options.refetch,
    createGoal,
  };
}
