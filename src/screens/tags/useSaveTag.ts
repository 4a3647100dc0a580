import { getChanges } from '@/components/forms/getChanges';
import { useWrite } from '@/lib/graphQl/useWrite';
import { CREATE_TRANSACTION_TAG, UPDATE_TRANSACTION_TAG } from './documents';

export type TagValues = { name: string; color: string };

/** Changes the tag with the given id, or creates one. Rejects when the server refuses. */
export function useSaveTag(id: string | undefined) {
  const update = useWrite(UPDATE_TRANSACTION_TAG);
  const create = useWrite(CREATE_TRANSACTION_TAG, {
    // The lists are read cache first, so also those that no screen shows just now must be asked for again.
    update: (cache) => void cache.evict({ fieldName: 'householdTransactionTags' }),
  });

  return ({ name, color }: TagValues, opened: TagValues): Promise<unknown> => {
    const input = { name: name.trim(), color };
    return id ? update({ input: { id, ...getChanges(input, opened) } }) : create({ input });
  };
}
