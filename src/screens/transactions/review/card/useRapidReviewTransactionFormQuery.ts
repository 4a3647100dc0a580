/*
 * Holds the card's query and the fragments that it shares with the card's mutations. A field added
 * to the form fragment is therefore fetched by the query and returned by each write too.
 */
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';

/**
 * `group.type` is needed beyond display: the form passes it to the field for spending from a goal.
 */
export const RAPID_REVIEW_CATEGORY_FIELDS = gql(`
  fragment RapidReviewCategoryFields on Category {
    id
    name
    icon
    group {
      id
      type
    }
  }
`);

export const RAPID_REVIEW_TRANSACTION_FORM_FIELDS = gql(`
  fragment RapidReviewTransactionFormFields on Transaction {
    id
    amount
    date
    pending
    notes
    dataProviderDescription
    isSplitTransaction
    account {
      id
      displayName
      type {
        name
      }
    }
    goal {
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
    merchant {
      id
      name
      logoUrl
    }
    category {
      ...RapidReviewCategoryFields
    }
    tags {
      id
    }
    ownedByUser {
      id
      displayName
      profilePictureUrl
    }
    businessEntity {
      id
      name
      logoUrl
      color
    }
  }
`);

/**
 * The same id is declared twice because the two root fields want different scalar types, `UUID!`
 * and `ID!`.
 */
const RAPID_REVIEW_CARD_QUERY = gql(`
  query Mobile_RapidTransactionReviewFormContainer($transactionId: UUID!, $id: ID!) {
    getTransaction(id: $transactionId) {
      id
      ...RapidReviewTransactionFormFields
    }
    recommendedCategories(id: $id) {
      category {
        ...RapidReviewCategoryFields
      }
    }
  }
`);

/** One card's data. It stays in the cache, so a card that comes back draws at once. */
export function useRapidReviewTransactionFormQuery(transactionId = '') {
  // `skip` lets callers run the hook without an id, as the list does when it has no card to
  // preload.
  return useQuery(RAPID_REVIEW_CARD_QUERY, {
    variables: { transactionId, id: transactionId },
    fetchPolicy: 'cache-first',
    skip: !transactionId,
  });
}
