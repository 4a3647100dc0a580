/*
 * Creates an account through one of four mutations, chosen by what is known about it. A property
 * or vehicle id comes first, then the question whether the type is an investment. The mutations
 * return the same shape, an account and errors, so the caller's code after the choice is shared.
 */
import { isInvestmentAccount, isManualHoldingsAccount } from '@common/lib/accounts/accountKinds';
import { gql } from '@/lib/graphQl/gql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { SINCE_EVER } from '@common/rules/accountTypes';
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

const CREATE_REAL_ESTATE_ACCOUNT = gql(`
  mutation Mobile_CreateSyncedRealEstateAccount($input: CreateSyncedRealEstateAccountInput!) {
    createSyncedRealEstateAccount(input: $input) {
      account {
        id
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

const CREATE_VEHICLE_ACCOUNT = gql(`
  mutation Mobile_CreateSyncedVehicleAccount($input: CreateSyncedVehicleAccountInput!) {
    createSyncedVehicleAccount(input: $input) {
      account {
        id
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/** A property or a vehicle whose value is looked up from now on. */
interface FollowedValue {
  zpid?: string;
  vin?: string;
}

/** Resolves to the new account's id, and rejects when the server made none. */
export function useCreateManualAccount() {
  // The four hooks run on each render whatever the type, since hooks may not be called
  // conditionally; the choice falls in send.
  const createAccount = useWrite(CREATE_MANUAL_ACCOUNT);
  const createInvestmentsAccount = useWrite(CREATE_MANUAL_INVESTMENTS_ACCOUNT);
  const createRealEstateAccount = useWrite(CREATE_REAL_ESTATE_ACCOUNT);
  const createVehicleAccount = useWrite(CREATE_VEHICLE_ACCOUNT);

  // The order matters: an id returns early, before the type is looked at, and the typed balance is
  // not sent with it. Given both ids, zpid wins.
  function send(
    type: string,
    { subtype, investmentsTrackingMethod, ...values }: ManualAccountFormValues,
    { zpid, vin }: FollowedValue,
  ) {
    // The name is trimmed here, whatever the form passes on. A missing heldSince is sent as
    // SINCE_EVER.
    const about = { name: values.name.trim(), subtype, heldSince: values.heldSince ?? SINCE_EVER };
    if (zpid) return createRealEstateAccount({ input: { ...about, zpid } });
    if (vin) return createVehicleAccount({ input: { ...about, vin } });
    // An emptied balance field is null and counts as 0.
    const balance = values.value ?? 0;
    if (!isInvestmentAccount(type)) {
      return createAccount({ input: { ...about, type, displayBalance: balance, includeInNetWorth: true } });
    }
    // With holdings there is no opening balance to send: undefined drops out when the input is
    // serialised to JSON, whereas 0 would be sent as a real balance.
    const initialBalance = isManualHoldingsAccount(type, investmentsTrackingMethod) ? undefined : balance;
    return createInvestmentsAccount({
      input: { ...about, manualInvestmentsTrackingMethod: investmentsTrackingMethod, initialBalance },
    });
  }

  // `followed` may carry more than the two ids, as the creation screen passes its remaining props;
  // send picks out zpid and vin, so the rest never reaches the server.
  return async (type: string, values: ManualAccountFormValues, followed: FollowedValue = {}) => {
    const { account } = await send(type, values, followed);
    // Turns an answer without an account into a rejection, so callers can count on an id.
    if (!account) throw new Error('The account was not created');
    return account.id;
  };
}
