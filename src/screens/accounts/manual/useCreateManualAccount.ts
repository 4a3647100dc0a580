import { isInvestmentAccount, isManualHoldingsAccount } from '@common/lib/accounts/accountKinds';
import { throwIfHasMutationErrors } from '@/lib/graphQl/errors';
import { gql } from '@/lib/graphQl/gql';
import { useMutation } from '@/lib/graphQl/useMutation';
import { useRefetchActiveQueries } from '@/lib/graphQl/useRefetchActiveQueries';
import type { ManualAccountFormValues } from './manualAccountForm';

const CREATE_MANUAL_ACCOUNT = gql(`
  mutation Mobile_CreateManualAccount($input: CreateManualAccountMutationInput!) {
    createManualAccount(input: $input) {
      account {
        id
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

const CREATE_MANUAL_INVESTMENTS_ACCOUNT = gql(`
  mutation Mobile_CreateManualInvestmentsAccount($input: CreateManualInvestmentsAccountInput!) {
    createManualInvestmentsAccount(input: $input) {
      account {
        id
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/** Resolves to the new account's id, and rejects when the server made none. */
export function useCreateManualAccount() {
  const [createAccount] = useMutation(CREATE_MANUAL_ACCOUNT);
  const [createInvestmentsAccount] = useMutation(CREATE_MANUAL_INVESTMENTS_ACCOUNT);
  const refetchActiveQueries = useRefetchActiveQueries();

  async function send(type: string, { subtype, investmentsTrackingMethod, ...values }: ManualAccountFormValues) {
    const name = values.name.trim();
    const balance = values.value ?? 0;
    if (!isInvestmentAccount(type)) {
      const input = { type, subtype, name, displayBalance: balance, includeInNetWorth: true };
      const { data } = await createAccount({ variables: { input } });
      throwIfHasMutationErrors(data);
      return data?.createManualAccount?.account;
    }
    const initialBalance = isManualHoldingsAccount(type, investmentsTrackingMethod) ? undefined : balance;
    const input = { name, subtype, manualInvestmentsTrackingMethod: investmentsTrackingMethod, initialBalance };
    const { data } = await createInvestmentsAccount({ variables: { input } });
    throwIfHasMutationErrors(data);
    return data?.createManualInvestmentsAccount?.account;
  }

  return async (type: string, values: ManualAccountFormValues) => {
    const account = await send(type, values);
    if (!account) throw new Error('The account was not created');
    refetchActiveQueries();
    return account.id;
  };
}
