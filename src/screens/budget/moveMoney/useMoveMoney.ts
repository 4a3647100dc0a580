/*
 * Sends a move and carries its two new plans into the cached budget. The hook returns a function
 * that resolves when both budget items came back and throws otherwise, which the sheet relies on
 * to choose its next step.
 */
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { GraphQlMutationError } from '@/lib/errors/errors';
import type { MoveMoneyMutationInput } from '@common/generated/graphql';
import type { BudgetSectionType } from '@common/lib/budget/amounts';
import type { DisplayBudget } from '@common/lib/budget/displayTypes';
import { optimisticUpdateCacheForCategoryOrGroup } from '../optimisticUpdates';
import { calculateMoveMoneyOptimisticUpdates } from './moveMoneyRules';

const MOVE_MONEY_MUTATION = gql(`
  mutation Mobile_MoveMoneyScreenMutation($input: MoveMoneyMutationInput!) {
    moveMoneyBetweenCategories(input: $input) {
      fromBudgetItem {
        id
        budgetAmount
      }
      toBudgetItem {
        id
        budgetAmount
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/** Moves planned money from one budget to another. Once it is done, the loaded month shows it at once. */
export function useMoveMoney(budget: DisplayBudget, groupType: BudgetSectionType) {
  const moveMoney = useWrite(MOVE_MONEY_MUTATION);

  return async (input: MoveMoneyMutationInput) => {
    const { fromBudgetItem, toBudgetItem } = await moveMoney(
      { input },
      {
        update(cache) {
          // If the move can't be worked out for both sides, as with the flexible bucket, the empty
          // object gives no updates and the cache keeps its plans.
          const updates = Object.values(calculateMoveMoneyOptimisticUpdates(input, budget, groupType) ?? {});
          for (const update of updates) optimisticUpdateCacheForCategoryOrGroup(cache, update);
        },
      },
    );
    // An answer that lacks either item counts as a failure, so the caller's `catch` runs and
    // success is not shown.
    if (!fromBudgetItem || !toBudgetItem) throw new GraphQlMutationError({});
  };
}
