import { useState } from 'react';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useLoading } from '@/lib/hooks/useLoading';
import {
  Common_DeleteBusinessEntityDocument,
  Common_DeleteBusinessEntityLogoDocument,
  Common_GetBusinessEntitiesDocument,
  Common_UpsertBusinessEntityDocument,
  type UpsertBusinessEntityInput,
} from '@common/generated/graphql';

const OPTIONS = {
  // Fetched whether or not a screen shows the list: the pickers read the same field from the cache and never ask again.
  refetchQueries: [{ query: Common_GetBusinessEntitiesDocument }],
  resolvesRefusals: true,
};

/** An operation with whether it runs, and why its last run failed. */
function useOperation<Input, Payload>(send: (input: Input) => Promise<Payload>) {
  const [error, setError] = useState<unknown>();
  const [isRunning, run] = useLoading(async (input: Input) => {
    setError(undefined);
    try {
      return await send(input);
    } catch (failure) {
      setError(failure);
      throw failure;
    }
  });
  return { run, isRunning, error };
}

/** Each operation resolves to its payload, `errors` included, and rejects only when the request fails. */
export function useBusinessEntityMutations() {
  const upsert = useWrite(Common_UpsertBusinessEntityDocument, OPTIONS);
  const remove = useWrite(Common_DeleteBusinessEntityDocument, OPTIONS);
  const removeLogo = useWrite(Common_DeleteBusinessEntityLogoDocument, OPTIONS);

  const upserting = useOperation((input: UpsertBusinessEntityInput) => upsert({ input }));
  const deleting = useOperation((id: string) => remove({ id }));
  const deletingLogo = useOperation((id: string) => removeLogo({ id }));

  return {
    upsertBusinessEntity: upserting.run,
    deleteBusinessEntity: deleting.run,
    deleteBusinessEntityLogo: deletingLogo.run,
    isUpserting: upserting.isRunning,
    isDeleting: deleting.isRunning,
    isDeletingLogo: deletingLogo.isRunning,
    isLoading: upserting.isRunning || deleting.isRunning || deletingLogo.isRunning,
    upsertError: upserting.error,
    deleteError: deleting.error,
    deleteLogoError: deletingLogo.error,
  };
}
