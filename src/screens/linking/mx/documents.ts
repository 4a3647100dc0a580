/*
 * Holds the mutation that creates MX credentials and returns their ids with those of their
 * accounts, and its errors in the same payload.
 */
import { gql } from '@/lib/graphQl/gql';

export const CREATE_MX_CREDENTIALS_MUTATION = gql(`
  mutation Common_CreateMXCredentialsMutation {
    createMxCredentials {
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
