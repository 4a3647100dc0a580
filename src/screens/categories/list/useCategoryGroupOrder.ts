import { useState } from 'react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { gql } from '@/lib/graphQl/gql';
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
  const [draft, setDraft] = useState({ ids: currentIds, draggedIds: new Set<string>() });

  const [isSaving, save] = useLoading(async () => {
    try {
      // One after another: sent together, they could end in another order.
      for (const move of getCategoryGroupMoves(currentIds, draft.ids, draft.draggedIds)) await updateOrder(move);
      onSaved();
    } catch (error) {
      alertFailedWrite(error);
    }
  });

  const setOrder = (ids: string[], draggedId: string) =>
    setDraft({ ids, draggedIds: new Set(draft.draggedIds).add(draggedId) });

  return { ids: draft.ids, setOrder, save, isSaving };
}
