/*
 * Saves the group form, as an update if there is an id and as a new group otherwise. The form
 * values become the input in categoryFormValues, and both writes evict the category lists. The
 * caller awaits the returned function and treats a rejection as a failed save.
 */
import { GraphQlMutationError } from '@/lib/errors/errors';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { evictCategoryLists } from '../shared/evictCategoryLists';
import type { CategoryGroup } from '../shared/useCategories';
import { getCategoryGroupChanges, toNewCategoryGroupInput, type CategoryGroupFormValues } from './categoryFormValues';

const ADD_CATEGORY_GROUP = gql(`
  mutation Mobile_AddCategoryGroupMutation($input: CreateCategoryGroupInput!) {
    createCategoryGroup(input: $input) {
      categoryGroup {
        id
        name
        type
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

const UPDATE_CATEGORY_GROUP = gql(`
  mutation Mobile_UpdateCategoryGroupMutation($input: UpdateCategoryGroupInput!) {
    updateCategoryGroup(input: $input) {
      categoryGroup {
        id
        name
        type
        budgetVariability
        groupLevelBudgetingEnabled
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/** Changes the group with the given id, or creates one. Rejects unless the server has saved it. */
export function useSaveCategoryGroup(id: string | undefined, groups: readonly CategoryGroup[]) {
  const create = useWrite(ADD_CATEGORY_GROUP, { update: evictCategoryLists });
  const update = useWrite(UPDATE_CATEGORY_GROUP, { update: evictCategoryLists });

  return async (values: CategoryGroupFormValues, opened: CategoryGroupFormValues) => {
    // The list of groups matters for a new one only, to find the group it goes in front of. An
    // update sends the differences from the opened values and leaves the type out.
    const { categoryGroup } = await (id
      ? update({ input: { id, ...getCategoryGroupChanges(values, opened) } })
      : create({ input: toNewCategoryGroupInput(values, groups) }));
    // Catches an answer that names no group, which would otherwise look like a finished save.
    if (!categoryGroup) throw new GraphQlMutationError({});
  };
}
