/*
 * Holds the query that fills the split form and the mutation that saves it. Both select a part's
 * fields through one fragment, so loaded and saved parts have the same shape.
 */
import { gql } from '@/lib/graphQl/gql';

/**
 * The parent and its parts share these fields because splitValues.ts converts both with the same
 * function. The businessEntityOverriddenAt field decides there whether a part's business is sent
 * back.
 */
export const SPLIT_FORM_FIELDS = gql(`
  fragment SplitFormFields on Transaction {
    id
    amount
    notes
    hideFromReports
    needsReview
    reviewStatus
    businessEntityOverriddenAt
    account {
      id
      type {
        name
      }
    }
    merchant {
      id
      name
      logoUrl
    }
    category {
      id
    }
    goal {
      id
    }
    needsReviewByUser {
      id
    }
    tags {
      id
    }
    ownedByUser {
      id
    }
    businessEntity {
      id
    }
    savingsGoalEvent {
      id
      goal {
        id
      }
      account {
        id
      }
    }
  }
`);

/**
 * The answer may be null, which the screen shows as a transaction that wasn't found.
 */
export const TRANSACTION_SPLIT_QUERY = gql(`
  query Mobile_GetTransactionSplits($id: UUID!) {
    getTransaction(id: $id) {
      ...SplitFormFields
      splitTransactions {
        ...SplitFormFields
      }
    }
  }
`);

// The parts come with all that rows show of them, so that no mounted screen has to ask again.
export const SPLIT_TRANSACTION_MUTATION = gql(`
  mutation Common_SplitTransactionMutation($input: UpdateTransactionSplitMutationInput!) {
    updateTransactionSplit(input: $input) {
      transaction {
        id
        hasSplitTransactions
        attachments {
          id
        }
        splitTransactions {
          ...SplitFormFields
          ...TransactionOverviewFields
          reviewedAt
        }
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);
