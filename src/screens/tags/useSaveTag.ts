import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { useMutation } from '@/lib/graphQl/useMutation';
import { CREATE_TRANSACTION_TAG, UPDATE_TRANSACTION_TAG } from './documents';

export type TagValues = { name: string; color: string };

/** Changes the tag with the given id, or creates one. Rejects when the server refuses. */
export function useSaveTag(id: string | undefined) {
  const [update] = useMutation(UPDATE_TRANSACTION_TAG);
  const [create] = useMutation(CREATE_TRANSACTION_TAG, {
    // The lists are read cache first, so also those that no screen shows just now must be asked for again.
    update(cache, { data }) {
      if (data?.createTransactionTag?.tag) cache.evict({ fieldName: 'householdTransactionTags' });
    },
  });

  return async ({ name, color }: TagValues) => {
    const input = { name: name.trim(), color };
    const { data } = await (id ? update({ variables: { input: { id, ...input } } }) : create({ variables: { input } }));
    throwIfHasMutationErrors(data);
  };
}
