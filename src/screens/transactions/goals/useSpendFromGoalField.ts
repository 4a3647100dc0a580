import { useQuery } from '@/lib/graphQl/useQuery';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { GET_SAVINGS_GOAL_ACCOUNT, GET_SAVINGS_GOALS } from '@/screens/savingsGoals/shared/documents';
import type { Maybe } from '@common/lib/guards';
import { SpendFromGoalScreenRoute } from '../routes';
import type { GoalTransaction } from './useLinkTransactionToGoal';

export type GoalChoice = { goalId: string; accountId: string };

type Options = GoalTransaction & {
  /** What choosing a goal does, as the field says it. The screen has it as its title. */
  label?: string;
  savingsGoalId?: Maybe<string>;
  savingsGoalAccountId?: Maybe<string>;
  /** Told after a save, with an empty text for none. */
  onSave?: (choice: GoalChoice) => void;
  /** Stores nothing, and only reports the choice. */
  skipLinking?: boolean;
};

/** The goal of a transaction, and the screen on which another is chosen. */
export function useSpendFromGoalField({ savingsGoalId, savingsGoalAccountId, onSave, skipLinking, ...rest }: Options) {
  const { showModal } = useNavigation();
  const goals = useQuery(GET_SAVINGS_GOALS);
  const account = useQuery(GET_SAVINGS_GOAL_ACCOUNT, {
    variables: { id: rest.transactionAccountId ?? '' },
    skip: !rest.transactionAccountId,
  });

  return {
    goal: goals.data?.savingsGoals.find(({ id }) => id === savingsGoalId),
    isLoadingInitialData: goals.isLoadingInitialData || account.isLoadingInitialData,
    showSelectGoalsScreen: useStableCallback(() =>
      showModal(SpendFromGoalScreenRoute, {
        ...rest,
        initialSavingsGoalId: savingsGoalId,
        initialAccountId: savingsGoalAccountId,
        onSave,
        skipLinking,
      }),
    ),
  };
}
