/*
 * Holds the GraphQL operations for household tags: the list query under a shorter name, and the
 * mutations that create, change, reorder and delete a tag. What a mutation selects decides how
 * much the cache learns from its answer.
 */
import { gql } from '@/lib/graphQl/gql';

export { Common_GetHouseholdTransactionTagsDocument as GET_HOUSEHOLD_TAGS } from '@common/generated/graphql';

/**
 * Must match the operation name of the query, since Apollo finds queries to refetch by that name.
 */
export const REFETCH_QUERIES_HOUSEHOLD_TAGS = ['Common_GetHouseholdTransactionTags'];

export const CREATE_TRANSACTION_TAG = gql(`
  mutation Common_CreateTransactionTag($input: CreateTransactionTagInput!) {
    createTransactionTag(input: $input) {
      tag {
        id
        name
        color
        order
        transactionCount
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

export const UPDATE_TRANSACTION_TAG = gql(`
  mutation Common_UpdateTransactionTag($input: UpdateTransactionTagInput!) {
    updateTransactionTag(input: $input) {
      tag {
        id
        name
        color
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

export const UPDATE_TRANSACTION_TAG_ORDER = gql(`
  mutation Common_UpdateTransactionTagOrder($tagId: ID!, $order: Int!) {
    updateTransactionTagOrder(tagId: $tagId, order: $order) {
      householdTransactionTags {
        id
        order
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * Returns no tag, so the cache does not learn of the removal by itself; `useDeleteTag` evicts the
 * entry.
 */
export const DELETE_TRANSACTION_TAG = gql(`
  mutation Common_DeleteTransactionTag($tagId: ID!) {
    deleteTransactionTag(tagId: $tagId) {
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);
