/*
 * Saves the new place of a dragged category, showing the result before the server answers. The
 * caller passes a move as getCategoryMove works it out. The write sends the category's id, group
 * and order, while the ids of the whole group serve only to foretell the answer.
 */
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import type { CategoryMove } from './categoryListRows';

/**
 * Asks for the orders of all the group's categories, since one move shifts its neighbours too. The
 * optimistic response has to mirror this selection.
 */
const UPDATE_CATEGORY_ORDER = gql(`
  mutation Mobile_UpdateCategoryOrderMutation($id: UUID!, $categoryGroupId: UUID!, $order: Int!) {
    updateCategoryOrderInCategoryGroup(id: $id, categoryGroupId: $categoryGroupId, order: $order) {
      category {
        id
        order
        group {
          id
          categories(includeDisabledSystemCategories: true) {
            id
            order
          }
        }
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/** Moves a category at once, and back again with a word if the server doesn't. */
export function useMoveCategory() {
  const updateOrder = useWrite(UPDATE_CATEGORY_ORDER, { orderKey: 'categoryOrder' });

  // For rent moved behind garden, the list garden, rent foretells orders 0 and 1, which agrees
  // with the order of 1 that is sent.
  return async ({ id, categoryGroupId, order, categoryIds }: CategoryMove) => {
    try {
      await updateOrder(
        { id, categoryGroupId, order },
        {
          optimisticResponse: {
            updateCategoryOrderInCategoryGroup: {
              __typename: 'UpdateCategoryOrderInCategoryGroupMutation',
              category: {
                __typename: 'Category',
                id,
                order,
                group: {
                  __typename: 'CategoryGroup',
                  id: categoryGroupId,
                  categories: categoryIds.map((categoryId, index) => ({
                    __typename: 'Category',
                    id: categoryId,
                    order: index,
                  })),
                },
              },
              errors: null,
            },
          },
        },
      );
    } catch (error) {
      // The failure is reported here and not thrown on, so a caller that awaits the move can't
      // tell from it whether it succeeded.
      alertFailedWrite(error);
    }
  };
}
