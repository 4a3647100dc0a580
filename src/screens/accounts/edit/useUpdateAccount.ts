import type { UpdateAccountMutationInput } from '@common/generated/graphql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { UPDATE_ACCOUNT } from '../shared/documents';

/** Resolves to the saved account, and rejects when the server refuses. */
export function useUpdateAccount() {
  const updateAccount = useWrite(UPDATE_ACCOUNT);

  return async (input: UpdateAccountMutationInput) => {
    const { account } = await updateAccount({ input });
    if (!account) throw new Error('The account was not saved');
    return account;
  };
}
