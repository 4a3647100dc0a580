/*
 * Sends the mutation that restores a category and checks its answer. The function it returns
 * resolves without a value, and its caller has to handle the rejection.
 */
import { GraphQlMutationError } from '@/lib/errors/errors';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { evictCategoryLists } from '../shared/evictCategoryLists';

const RESTORE_CATEGORY = gql(`
  mutation Mobile_RestoreCategoryMutation($id: UUID!) {
    restoreCategory(id: $id) {
      category {
        id
        isDisabled
        order
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/** Brings a disabled system category back. Rejects unless the server has done so. */
export function useRestoreCategory() {
  const restore = useWrite(RESTORE_CATEGORY, { update: evictCategoryLists });
  return async (id: string) => {
    const { category } = await restore({ id });
    // An answer may hold no category without the write itself having failed. Returning here would
    // pass that off as a success.
    if (!category) throw new GraphQlMutationError({});
  };
}
