/*
 * Holds the GraphQL operations with which transaction rules are listed, edited, previewed and
 * deleted. The list and the update share one fragment, so a saved rule comes back with the same
 * details that the list asks for. The three mutations return their refusals as errors inside the
 * payload, next to the result, so a request that went through may still have been turned down, and
 * callers have to look at both.
 */
import { gql } from '@/lib/graphQl/gql';

/**
 * The conditions and actions of a rule in full. Categories, accounts, owners and business entities
 * among the conditions come both as ids and as records: the ids are what a rule is matched by, the
 * records give names and pictures to show. The parts of a split hold ids alone, so their
 * categories and goals have to be looked up elsewhere. A field added here is fetched by the list
 * and by the update alike.
 */
export const TRANSACTION_RULE_FIELDS = gql(`
  fragment TransactionRuleFieldsMobile on TransactionRuleV2 {
    id
    merchantCriteriaUseOriginalStatement
    merchantCriteria {
      operator
      value
    }
    originalStatementCriteria {
      operator
      value
    }
    merchantNameCriteria {
      operator
      value
    }
    amountCriteria {
      operator
      isExpense
      value
      valueRange {
        lower
        upper
      }
    }
    categoryIds
    categories {
      id
      name
      icon
    }
    accountIds
    accounts {
      id
      displayName
    }
    criteriaOwnerIsJoint
    criteriaOwnerUserIds
    criteriaOwnerUsers {
      id
      displayName
      profilePictureUrl
    }
    criteriaBusinessEntityIds
    criteriaBusinessEntityIsUnassigned
    criteriaBusinessEntities {
      id
      name
      logoUrl
      color
    }
    setMerchantAction {
      id
      name
    }
    setCategoryAction {
      id
      name
      icon
    }
    addTagsAction {
      id
      name
      color
    }
    linkGoalAction {
      id
      name
      imageStorageProvider
      imageStorageProviderId
    }
    linkSavingsGoalAction {
      id
      name
      imageStorageProvider
      imageStorageProviderId
    }
    sendNotificationAction
    setHideFromReportsAction
    setLinkToPaydownBudgetAction
    reviewStatusAction
    needsReviewByUserAction {
      id
      displayName
    }
    unassignNeedsReviewByUserAction
    actionSetOwnerIsJoint
    actionSetOwner {
      id
      displayName
      profilePictureUrl
    }
    actionSetBusinessEntity {
      id
      name
      logoUrl
      color
    }
    actionSetBusinessEntityIsUnassigned
    splitTransactionsAction {
      amountType
      splitsInfo {
        amount
        categoryId
        merchantName
        goalId
        savingsGoalId
        tags
        hideFromReports
        reviewStatus
        needsReviewByUserId
        ownerUserId
        ownerIsJoint
        businessEntityId
        businessEntityIsUnassigned
      }
    }
    lastAppliedAt
    recentApplicationCount
  }
`);

/**
 * The order is asked for here and not in the fragment, so the answer to an update doesn't contain
 * it.
 */
export const RULES_QUERY = gql(`
  query Mobile_RulesSettingsScreenQuery {
    transactionRules {
      id
      order
      ...TransactionRuleFieldsMobile
    }
  }
`);

/** What the rows of the editor need to name the records that a rule holds by id. */
export const CREATE_EDIT_RULE_SETTINGS_QUERY = gql(`
  query Mobile_CreateEditRuleSettings {
    categories {
      ...CategoryFields
    }
    accounts {
      ...AccountFields
    }
    goalsV2 {
      id
      name
    }
    savingsGoals {
      id
      name
    }
  }
`);

/**
 * Returns no more than the id of the new rule. Whoever needs its other fields has to fetch them,
 * for instance by asking for the list again.
 */
export const CREATE_RULE_MUTATION_V2 = gql(`
  mutation Common_CreateTransactionRuleMutationV2($input: CreateTransactionRuleInput!) {
    createTransactionRuleV2(input: $input) {
      transactionRule {
        id
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * Unlike the creation, this returns the whole fragment, so the answer can stand in for the rule as
 * the list had it, apart from its order.
 */
export const UPDATE_RULE_MUTATION_V2 = gql(`
  mutation Common_UpdateTransactionRuleMutationV2($input: UpdateTransactionRuleInput!) {
    updateTransactionRuleV2(input: $input) {
      transactionRule {
        ...TransactionRuleFieldsMobile
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * Takes the id as a required variable, so a rule that hasn't been saved yet can't be passed. The
 * answer holds a deleted flag as well as the errors.
 */
export const DELETE_RULE_MUTATION = gql(`
  mutation Common_DeleteTransactionRule($id: ID!) {
    deleteTransactionRule(id: $id) {
      deleted
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * Tells what a rule would do before it is saved, which is why it takes the rule itself and not an
 * id. totalCount stands outside the results and takes no offset or limit, so a caller can show the
 * total while it loads a page, or ask for the count alone. In a result, the fields that begin with
 * "new" hold the outcome, and the transaction beside them holds the present values, so the two can
 * be compared.
 */
export const PREVIEW_RULE_QUERY = gql(`
  query Common_PreviewTransactionRule($rule: TransactionRulePreviewInput!, $offset: Int, $limit: Int) {
    transactionRulePreview(input: $rule) {
      totalCount
      results(offset: $offset, limit: $limit) {
        newName
        newSplitTransactions
        newCategory {
          id
          icon
          name
        }
        newOwnerIsJoint
        newOwnerUser {
          id
          displayName
          profilePictureUrl
        }
        newHideFromReports
        newIsLinkedToPaydownBudget
        newReviewStatus
        newNeedsReviewByUser {
          id
          displayName
        }
        newTags {
          id
          name
          color
          order
        }
        newGoal {
          id
          name
          imageStorageProvider
          imageStorageProviderId
        }
        newSavingsGoal {
          id
          name
          imageStorageProvider
          imageStorageProviderId
        }
        newBusinessEntity {
          id
          name
          logoUrl
          color
        }
        newBusinessEntityIsUnassigned
        transaction {
          id
          date
          amount
          merchant {
            id
            name
          }
          category {
            id
            name
            icon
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
          goal {
            id
            name
            imageStorageProvider
            imageStorageProviderId
          }
          savingsGoalEvent {
            id
            goal {
              id
              name
              imageStorageProvider
              imageStorageProviderId
            }
          }
        }
      }
    }
  }
`);
