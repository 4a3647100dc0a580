/*
 * Holds the GraphQL operations for connections: reads for the settings, for one account and for
 * goal shares, and writes that delete or disable a credential or bring an account back. The writes
 * select payload errors, so a refusal can arrive inside an ordinary response.
 */
import { gql } from '@/lib/graphQl/gql';

/**
 * Asks for deleted and hidden accounts too; deletedAt is what tells the deleted ones apart.
 */
export const GET_INSTITUTION_SETTINGS_QUERY = gql(`
  query Mobile_GetInstitutionSettingsQuery {
    credentials {
      id
      ...CredentialCardFields
    }
    accounts(filters: { includeDeleted: true, includeHidden: true }) {
      id
      deletedAt
      credential {
        id
      }
      connectionStatus {
        connectionStatusCode
        copyTitle
        inAppSmallCopy
      }
      ...InstitutionAccountRowFields
    }
  }
`);

export const GET_ACCOUNT_CONNECTION = gql(`
  query Mobile_GetAccountConnection($id: UUID!) {
    account(id: $id) {
      id
      ...DisconnectedAccountFields
    }
  }
`);

/**
 * Covers all the accounts the server returns, not one connection's; the credential id lets the
 * reader pick out those that belong together.
 */
export const GET_CONNECTED_GOAL_SHARES = gql(`
  query Mobile_GetConnectedGoalShares {
    accounts {
      id
      credential {
        id
      }
      goalShares {
        goalId
        name
        amount
      }
    }
  }
`);

export const DELETE_CREDENTIAL_MUTATION = gql(`
  mutation Common_DeleteCredential($input: DeleteCredentialMutationInput!) {
    deleteCredential(input: $input) {
      deleted
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

export const DISABLE_CREDENTIAL_AND_DELETE_FROM_DATA_PROVIDER_MUTATION = gql(`
  mutation Common_DisableCredentialAndDeleteFromDataProvider(
    $input: DisableCredentialAndDeleteFromDataProviderInput!
  ) {
    disableCredentialAndDeleteFromDataProvider(input: $input) {
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

export const UNDELETE_ACCOUNT_MUTATION = gql(`
  mutation Common_UndeleteAccount($input: UndeleteAccountInput!) {
    undeleteAccount(input: $input) {
      undeleted
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);
