/*
 * Saves the category form through one of two mutations, chosen by whether there is an id. Either
 * way the category lists are evicted, and the answer must hold a category.
 */
import { GraphQlMutationError } from '@/lib/errors/errors';
import { useWrite } from '@/lib/graphQl/useWrite';
import { evictCategoryLists } from '../shared/evictCategoryLists';
import {
  Mobile_CreateCategoryMutationDocument,
  Mobile_UpdateCategoryMutationDocument,
} from '@common/generated/graphql';
import { getCategoryChanges, toCategoryInput, type CategoryFormValues } from './categoryFormValues';

/** Changes the category with the given id, or creates one. Rejects unless the server has saved it. */
export function useSaveCategory(id: string | undefined) {
  const create = useWrite(Mobile_CreateCategoryMutationDocument, { update: evictCategoryLists });
  const update = useWrite(Mobile_UpdateCategoryMutationDocument, { update: evictCategoryLists });

  return async (values: CategoryFormValues, opened: CategoryFormValues) => {
    // An update sends just what differs from the opened values. A new category is sent whole, and
    // the opened values play no part.
    const { category } = await (id
      ? update({ input: { id, ...getCategoryChanges(values, opened) } })
      : create({ input: toCategoryInput(values) }));
    if (!category) throw new GraphQlMutationError({});
  };
}
