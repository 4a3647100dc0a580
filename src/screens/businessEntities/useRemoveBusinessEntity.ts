import { useApolloClient } from '@apollo/client/react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { GraphQlMutationError } from '@/lib/errors/errors';
import { captureGraphQlMutationError } from '@/lib/errors/reporting';
import { showAlert } from '@/platform/alert';
import { useBusinessEntityMutations } from './useBusinessEntityMutations';

interface Business {
  id: string;
  name: string;
}

const confirm = (name: string) =>
  new Promise<boolean>((answer) =>
    showAlert('Remove business', `Remove "${name}"?`, [
      { text: 'Cancel', style: 'cancel', onPress: () => answer(false) },
      { text: 'Remove', style: 'destructive', onPress: () => answer(true) },
    ]),
  );

/** Asks first. Resolves to whether the business is gone; its accounts and transactions are then the household's. */
export function useRemoveBusinessEntity() {
  const { cache } = useApolloClient();
  const { deleteBusinessEntity, isDeleting } = useBusinessEntityMutations();

  async function remove({ id, name }: Business) {
    if (!(await confirm(name))) return false;
    try {
      const { deleted, errors } = await deleteBusinessEntity(id);
      if (!deleted || errors) throw new GraphQlMutationError(errors ?? {});
      // Takes it off every cached account and transaction as well.
      cache.evict({ id: cache.identify({ __typename: 'BusinessEntity', id }) });
      return true;
    } catch (error) {
      captureGraphQlMutationError(error);
      alertFailedWrite(error, { title: 'Failed to remove business. Please try again.' });
      return false;
    }
  }

  return [remove, isDeleting] as const;
}
