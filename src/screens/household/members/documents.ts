/*
 * Holds the mutations that renew or withdraw somebody's access to the household and the one that
 * saves a financial profile. Each asks for `errors` beside its result, because a refusal can come
 * back as an ordinary answer and not as a failed request.
 */
import { gql } from '@/lib/graphQl/gql';

export const RESEND_INVITE = gql(`
  mutation Mobile_ResendInvite($input: ResendInviteToHouseholdMutationInput!) {
    resendInviteToHousehold(input: $input) {
      invite {
        id
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

export const REVOKE_INVITE = gql(`
  mutation Mobile_RevokeInvite($input: RevokeInviteToHouseholdMutationInput!) {
    revokeInviteToHousehold(input: $input) {
      invite {
        id
        isRevoked
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

export const REVOKE_ACCESS_GRANT = gql(`
  mutation Mobile_RevokeHouseholdAccessGrant($input: RevokeHouseholdAccessGrantInput!) {
    revokeHouseholdAccessGrant(input: $input) {
      deleted
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * Success is told by `deleted`, which can be false while `errors` is null, so a caller has to look
 * at both.
 */
export const DELETE_USER_FROM_HOUSEHOLD = gql(`
  mutation Mobile_DeleteUserFromHousehold($input: DeleteUserFromHouseholdMutationInput!) {
    deleteUserFromHousehold(input: $input) {
      deleted
      errors {
        message
      }
    }
  }
`);

export const UPDATE_FINANCIAL_PROFILE = gql(`
  mutation Mobile_UpdateUserFinancialProfile($input: UpdateUserFinancialProfileInput!) {
    updateUserFinancialProfile(input: $input) {
      financialProfile {
        ...FinancialProfileFields
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);
