/*
 * Gathers the GraphQL operations of bill sync under short names: five generated documents are
 * passed on, and the token mutation is written here.
 */
import { gql } from '@/lib/graphQl/gql';

export {
  Common_DisconnectSpinwheelDocument as DISCONNECT_SPINWHEEL,
  Common_GetSpinwheelCreditReportDocument as GET_SPINWHEEL_CREDIT_REPORT,
  Common_MarkRecurringLiabilityStatementAsPaidDocument as UPDATE_LIABILITY_STATEMENT_PAYMENT_STATUS,
  Common_RecurringUpdateLiabilityStatementDocument as UPDATE_LIABILITY_STATEMENT,
  Web_CreateSpinwheelAccountMappingDocument as CREATE_SPINWHEEL_ACCOUNT_MAPPING,
} from '@common/generated/graphql';

/**
 * `authSpinwheel` needs the token from this answer and throws when it is empty.
 */
export const CREATE_SPINWHEEL_TOKEN = gql(`
  mutation Common_CreateSpinwheelToken($input: CreateSpinwheelTokenInput) {
    createSpinwheelToken(input: $input) {
      token
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);
