/*
 * Holds the mutations of Finicity linking: an address for a new connection, an address to repair
 * one, and the creation of credentials with their accounts. Their errors come back inside the
 * payload, so a request that went through can still carry a failure.
 */
import { gql } from '@/lib/graphQl/gql';

export const CREATE_FINICITY_CONNECT_URL_MUTATION = gql(`
  mutation Common_CreateFinicityConnectUrlMutation($finicityInstitutionId: String = null) {
    createFinicityConnectUrl(finicityInstitutionId: $finicityInstitutionId) {
      url
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * A repair needs the credential it is for, whereas the institution's id above may be left out and
 * is then null.
 */
export const CREATE_FINICITY_CONNECT_FIX_URL_MUTATION = gql(`
  mutation Common_CreateFinicityConnectFixUrlMutation($credentialId: UUID!) {
    createFinicityConnectFixUrl(credentialId: $credentialId) {
      url
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

export const CREATE_FINICITY_CREDENTIALS_MUTATION = gql(`
  mutation Common_CreateFinicityCredentialsMutation {
    createFinicityCredentials {
      credentials {
        id
        accounts {
          id
        }
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);
