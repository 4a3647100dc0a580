import { useMutation } from '@/lib/graphQl/useMutation';
import {
  Common_DeleteBusinessEntityDocument,
  Common_DeleteBusinessEntityLogoDocument,
  Common_GetBusinessEntitiesDocument,
  Common_UpsertBusinessEntityDocument,
  type UpsertBusinessEntityInput,
} from '@common/generated/graphql';

// Fetched whether or not a screen shows the list: the pickers read the same field from the cache and never ask again.
const REFRESH_LIST = { refetchQueries: [{ query: Common_GetBusinessEntitiesDocument }] };

/** Each operation resolves to its payload, `errors` included, and rejects only when the request fails. */
export function useBusinessEntityMutations() {
  const [upsert, upserting] = useMutation(Common_UpsertBusinessEntityDocument, REFRESH_LIST);
  const [remove, deleting] = useMutation(Common_DeleteBusinessEntityDocument, REFRESH_LIST);
  const [removeLogo, deletingLogo] = useMutation(Common_DeleteBusinessEntityLogoDocument, REFRESH_LIST);

  return {
    upsertBusinessEntity: async (input: UpsertBusinessEntityInput) =>
      (await upsert({ variables: { input } })).data?.upsertBusinessEntity,
    deleteBusinessEntity: async (id: string) => (await remove({ variables: { id } })).data?.deleteBusinessEntity,
    deleteBusinessEntityLogo: async (id: string) =>
      (await removeLogo({ variables: { id } })).data?.deleteBusinessEntityLogo,
    isUpserting: upserting.loading,
    isDeleting: deleting.loading,
    isDeletingLogo: deletingLogo.loading,
    isLoading: upserting.loading || deleting.loading || deletingLogo.loading,
    upsertError: upserting.error,
    deleteError: deleting.error,
    deleteLogoError: deletingLogo.error,
  };
}
