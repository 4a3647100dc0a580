/*
 * Moves categories and whole groups between the buckets of the flexible budget, giving the
 * expected result along with each request. The two hooks work alike and differ in their mutation
 * and in the type of object they change. No alert is shown here: the caller gets the promise of
 * the write and has to handle its rejection.
 */
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import {
  Common_UpdateCategoryBudgetVariabilityDocument,
  Common_UpdateCategoryGroupBudgetVariabilityDocument,
  type BudgetVariability,
} from '@common/generated/graphql';

/**
 * Builds the fields that both optimistic answers share. Together with `__typename`, the id lets
 * Apollo's cache find the stored object. `updatedAt` comes from the device's clock until the real
 * answer replaces it.
 */
const expect = (id: string, budgetVariability: BudgetVariability) => ({
  id,
  budgetVariability,
  updatedAt: new Date().toISOString(),
});

/** Moves a category to another bucket of the flexible budget. It rejects when that failed. */
export function useUpdateCategoryBudgetVariability() {
  const write = useWrite(Common_UpdateCategoryBudgetVariabilityDocument);
  return useStableCallback((id: string, budgetVariability: BudgetVariability) =>
    write(
      { input: { id, budgetVariability } },
      {
        optimisticResponse: {
          updateCategory: {
            __typename: 'UpdateCategoryPayload',
            category: { __typename: 'Category', ...expect(id, budgetVariability) },
            errors: null,
          },
        },
      },
    ),
  );
}

/** Moves a group that is budgeted as a whole. */
export function useUpdateCategoryGroupBudgetVariability() {
  const write = useWrite(Common_UpdateCategoryGroupBudgetVariabilityDocument);
  // The answer names the group alone, so it changes no bucket on the categories inside.
  return useStableCallback((id: string, budgetVariability: BudgetVariability) =>
    write(
      { input: { id, budgetVariability } },
      {
        optimisticResponse: {
          updateCategoryGroup: {
            __typename: 'UpdateCategoryGroupMutation',
            categoryGroup: { __typename: 'CategoryGroup', ...expect(id, budgetVariability) },
            errors: null,
          },
        },
      },
    ),
  );
}
