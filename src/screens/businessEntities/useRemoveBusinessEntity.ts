/*
 * Removes a business in three steps: confirm, delete on the server, then evict it from the Apollo
 * cache. Every way out is a boolean, so callers need no error handling of their own.
 */
import { useApolloClient } from '@apollo/client/react';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { GraphQlMutationError } from '@/lib/errors/errors';
import { captureGraphQlMutationError } from '@/lib/errors/reporting';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { showAlert } from '@/platform/alert';
import type { BusinessEntityFieldsFragment } from '@common/generated/graphql';
import { useBusinessEntityMutations } from './useBusinessEntityMutations';

type Business = Pick<BusinessEntityFieldsFragment, 'id' | 'name' | 'transactionsCount'>;

/** Nothing brings back which transactions were the business's. */
function describeLoss(count: number) {
  // A business with a count of 0 loses nothing, so the alert ends after the question; with a count
  // of 3 the warning follows it.
  const transactions = pluralize('transaction', count, { inclusive: true });
  return count > 0 ? ` Its ${transactions} will be the household’s. This can’t be undone.` : '';
}

/**
 * Turns the alert's two buttons into a promise, so that `remove` can wait for the answer before it
 * sends anything.
 */
const confirm = ({ name, transactionsCount }: Business) =>
  new Promise<boolean>((answer) =>
    showAlert('Remove business', `Remove "${name}"?${describeLoss(transactionsCount)}`, [
      { text: 'Cancel', style: 'cancel', onPress: () => answer(false) },
      { text: 'Remove', style: 'destructive', onPress: () => answer(true) },
    ]),
  );

/** Asks first. Resolves to whether the business is gone; its accounts and transactions are then the household's. */
export function useRemoveBusinessEntity() {
  const { cache } = useApolloClient();
  const { deleteBusinessEntity, isDeleting } = useBusinessEntityMutations();

  async function remove(business: Business) {
    const { id } = business;
    if (!(await confirm(business))) return false;
    try {
      // A refusal by the server resolves with `errors` rather than rejecting. Throwing it here
      // sends refusals and failed requests down the same path, and keeps the eviction below from
      // running for a business that still exists.
      const { deleted, errors } = await deleteBusinessEntity(id);
      if (!deleted || errors) throw new GraphQlMutationError(errors ?? {});
      // Takes it off every cached account and transaction as well.
      cache.evict({ id: cache.identify({ __typename: 'BusinessEntity', id }) });
      return true;
    } catch (error) {
      // Reported and shown, but not thrown again: false covers both a cancelled and a failed
      // removal.
      captureGraphQlMutationError(error);
      alertFailedWrite(error, { title: 'Failed to remove business. Please try again.' });
      return false;
    }
  }

  return [remove, isDeleting] as const;
}
