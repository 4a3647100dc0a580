import { isEqual } from 'es-toolkit';
import { useState } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
import { useSubmission } from '@/lib/graphQl/useSubmission';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import { getCategoryGroupMoves } from './categoryListRows';

const UPDATE_CATEGORY_GROUP_ORDER = gql(`
  mutation Mobile_UpdateCategoryGroupOrderMutation($id: UUID!, $order: Int!) {
    updateCategoryGroupOrder(id: $id, order: $order) {
      categoryGroups {
        id
        order
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/** A new order of the groups of one type. It is a draft until it is saved as a whole. */
export function useCategoryGroupOrder(groups: readonly { id: string }[], onSaved: () => void) {
  const updateOrder = useWrite(UPDATE_CATEGORY_GROUP_ORDER);
  const currentIds = groups.map(({ id }) => id);
  const submission = useSubmission<{ ids: string[] }>();
  const [draft, setDraft] = useState({ ids: currentIds, draggedIds: new Set<string>() });

  async function move(storedIds: readonly string[]) {
    // Where a try was lost, or stopped halfway, nobody knows from where they move. So each is put into its place.
    const moves = isEqual(storedIds, currentIds)
      ? getCategoryGroupMoves(currentIds, draft.ids, draft.draggedIds)
      : draft.ids.filter((id) => currentIds.includes(id)).map((id, index) => ({ id, order: index + 1 }));
    // One after another: sent together, they could end in another order.
    for (const each of moves) await updateOrder(each);
  }

  const [isSaving, save] = useLoading(async () => {
    try {
      await submission.run({ ids: draft.ids }, ({ ids }) => move(ids), { ids: currentIds });
      onSaved();
    } catch (error) {
      alertFailedWrite(error);
    }
  });

  const setOrder = (ids: string[], draggedId: string) =>
    setDraft({ ids, draggedIds: new Set(draft.draggedIds).add(draggedId) });

  return { ids: draft.ids, setOrder, save, isSaving };
}
