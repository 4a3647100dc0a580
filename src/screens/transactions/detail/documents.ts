/*
 * Holds the queries of the detail and explanation screens. The detail query spreads fragments,
 * some of them declared beside the components that draw them, and its generated result gives rows
 * and edits their shared transaction type.
 */
import { gql } from '@/lib/graphQl/gql';
import type { Mobile_GetTransactionDetailScreenQuery } from '@common/generated/graphql';

export const GET_TRANSACTION_DETAIL = gql(`
  query Mobile_GetTransactionDetailScreen($id: UUID!) {
    getTransaction(id: $id) {
      ...TransactionOverviewFields
      reviewedAt
      reviewedByUser {
        id
        displayName
      }
      needsReviewByUser {
        id
      }
      isLinkedToPaydownBudget
      savingsGoalEvent {
        id
        account {
          id
        }
      }
      goal {
        id
        imageStorageProvider
        imageStorageProviderId
      }
      merchant {
        id
        transactionCount
      }
      account {
        id
        ...NewAccountLogoFields
      }
      attachments {
        id
        publicId
        extension
        sizeBytes
        filename
        originalAssetUrl
      }
      originalTransaction {
        ...Mobile_OriginalTransactionFields
      }
      splitTransactions {
        ...TransactionDetailSplitMessageFields
      }
    }
  }
`);

/**
 * Leaves out the null that stands for a transaction not found, so a value of this type exists only
 * after that check.
 */
export type DetailTransaction = NonNullable<Mobile_GetTransactionDetailScreenQuery['getTransaction']>;

/**
 * Apart from the detail query, so an explanation is requested only once its own screen asks for
 * it.
 */
export const TRANSACTION_EXPLAIN_QUERY = gql(`
  query Mobile_ExplainTransaction($id: UUID!) {
    explainTransaction(id: $id) {
      explanation
    }
  }
`);
