/*
 * Gathers the GraphQL documents for savings goals: generated ones are passed on under shorter
 * names, and the rest are written out here. Objects are mostly selected with their id, by which
 * Apollo's cache merges answers from different documents into one entry. The mutations written
 * here also ask for `errors`, because a refusal can arrive inside an otherwise successful answer.
 * Several fragments, such as `PayloadErrorFields`, are used here but defined elsewhere.
 */
import { gql } from '@/lib/graphQl/gql';

export {
  Common_ArchiveSavingsGoalDocument as ARCHIVE_SAVINGS_GOAL_MUTATION,
  Common_ContributeToSavingsGoalDocument as CONTRIBUTE_TO_SAVINGS_GOAL_MUTATION,
  Common_CreateSavingsGoalAccountInitialContributionsDocument as CREATE_INITIAL_CONTRIBUTIONS_MUTATION,
  Common_DeleteGoalReconciliationRecordsForTransactionDocument as DELETE_GOAL_RECONCILIATION_RECORDS_MUTATION,
  Common_DeleteSavingsGoalDocument as DELETE_SAVINGS_GOAL_MUTATION,
  Common_DeleteSavingsGoalEventDocument as DELETE_SAVINGS_GOAL_EVENT_MUTATION,
  Common_GoalAccountsForInitialContributionDocument as SAVINGS_GOAL_ACCOUNT_INITIAL_CONTRIBUTIONS_QUERY,
  Common_GoalReconciliationHistoryDocument as GOAL_RECONCILIATION_HISTORY_QUERY,
  Common_LegacyGoalsMigrationQueryDocument as LEGACY_GOALS_MIGRATION_QUERY,
  Common_SavingsGoalAccountDocument as GET_SAVINGS_GOAL_ACCOUNT,
  Common_SavingsGoalAccountsDocument as GET_SAVINGS_GOAL_ACCOUNTS,
  Common_SavingsGoalBudgetAmountsWithRecommendationDocument as SAVINGS_GOAL_BUDGET_AMOUNTS_WITH_RECOMMENDATION_QUERY,
  Common_SavingsGoalEditAccountsDocument as GET_SAVINGS_GOAL_EDIT_ACCOUNTS,
  Common_SavingsGoalsPrioritizeListDocument as SAVINGS_GOAL_PRIORITY_QUERY,
  Common_SavingsGoalsTypesDocument as SAVINGS_GOALS_TYPES_QUERY,
  Common_SetSavingsGoalBudgetAmountDocument as SET_SAVINGS_GOAL_BUDGET_AMOUNT_MUTATION,
  Common_TransactionEligibilityForSavingsGoalLinkingDocument as TRANSACTION_ELIGIBILITY_FOR_SAVINGS_GOAL_LINKING_QUERY,
  Common_UnarchiveSavingsGoalDocument as UNARCHIVE_SAVINGS_GOAL_MUTATION,
  Common_UpdateSavingsGoalAccountIncludeInGoalContributionsDocument as UPDATE_SAVINGS_GOAL_ACCOUNT_INCLUDE_IN_GOAL_CONTRIBUTIONS,
  Common_WithdrawAllGoalContributionsFromAccountDocument as WITHDRAW_ALL_GOAL_CONTRIBUTIONS_FROM_ACCOUNT_MUTATION,
  Common_WithdrawFromSavingsGoalDocument as WITHDRAW_FROM_SAVINGS_GOAL_MUTATION,
} from '@common/generated/graphql';

/**
 * `useDeleteSavingsGoal` rewrites this query's cached list by filtering on `id`, so both `id` and
 * the `savingsGoals` field have to stay selected for a deleted goal to disappear.
 */
export const GET_SAVINGS_GOALS = gql(`
  query Common_GetSavingsGoals {
    savingsGoals {
      id
      name
      type
      status
      priority
      archivedAt
      progress
      currentBalance
      netContribution
      targetAmount
      targetDate
      imageStorageProvider
      imageStorageProviderId
      ...SavingsGoalsAllocationAmountsByAccountFields
    }
  }
`);

/**
 * `GoalSummaryFields` is also the shape that the settings form opens from and that
 * `useUpdateSavingsGoal` builds its preview on. A field added to the fragment therefore reaches
 * all three.
 */
export const GET_SAVINGS_GOAL = gql(`
  query Common_GetSavingsGoal($id: ID!) {
    savingsGoal(id: $id) {
      id
      ...GoalSummaryFields
    }
  }
`);

/** The history of a goal may be long, so its accounts come with the goal itself: see `allocationAmountsByAccount`. */
export const GET_SAVINGS_GOAL_EVENTS = gql(`
  query Common_GetSavingsGoalEvents($id: ID!) {
    savingsGoal(id: $id) {
      id
      goalEvents {
        id
        ...GoalHistoryEventFields
      }
    }
  }

  fragment GoalHistoryEventFields on GoalEvent {
    id
    type
    amount
    date
    createdAt
    notes
    includeInBudget
    canDelete
    merchantName
    account {
      id
    }
    transaction {
      id
      dataProviderDescription
      merchant {
        id
        name
      }
      category {
        id
        icon
      }
    }
  }

  fragment SavingsGoalEventFields on GoalEvent {
    id
    type
    amount
    date
    notes
    includeInBudget
    canDelete
    account {
      icon
      displayName
      ...NewAccountLogoFields
    }
    transaction {
      id
      date
      amount
      pending
      merchant {
        id
        name
        logoUrl
      }
      category {
        id
        name
        icon
      }
    }
  }
`);

/**
 * Each entry is one account with its balances and the amounts its goals hold. The goal's
 * `archivedAt` is included so that a reader can tell the amounts of archived goals from the
 * others.
 */
export const SAVINGS_GOAL_ACCOUNTS_ALLOCATION_SUMMARY = gql(`
  query Common_SavingsGoalAccountsAllocationSummary {
    goalAccountsAllocationSummary {
      account {
        icon
        displayName
        includeInGoalContributions
        balanceNeedingReconciliation
        ...NewAccountLogoFields
      }
      totalBalance
      availableBalance
      balancesByGoal {
        accountId
        amount
        goal {
          id
          name
          archivedAt
          imageStorageProvider
          imageStorageProviderId
        }
      }
    }
  }
`);

/** An account's purchases that a goal pays for from elsewhere, and that no transfer has covered yet. */
export const EXTERNAL_GOAL_SPENDING_EVENTS_QUERY = gql(`
  query Common_ExternalGoalSpendingEvents($accountId: ID!) {
    externalGoalSpendingEvents(accountId: $accountId) {
      id
      goal {
        id
        name
        imageStorageProvider
        imageStorageProviderId
      }
      ...SavingsGoalEventFields
    }
  }
`);

/**
 * The answer names the new event, its goal and its account by id only. Balances and progress
 * aren't in it, so screens that show them have to load them again.
 */
export const SPEND_FROM_GOAL_MUTATION = gql(`
  mutation Common_SpendFromGoal($input: SpendFromGoalInput!) {
    spendFromGoal(input: $input) {
      goalEvent {
        id
        goal {
          id
        }
        account {
          id
        }
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * It selects the same fields as `SPEND_FROM_GOAL_MUTATION`, so code that reads the event, goal and
 * account ids can treat both alike. The same holds for balances, which don't come back here
 * either.
 */
export const LINK_TRANSACTION_TO_GOAL_MUTATION = gql(`
  mutation Common_LinkTransactionToGoal($input: LinkTransactionToGoalInput!) {
    linkTransactionToGoal(input: $input) {
      goalEvent {
        id
        goal {
          id
        }
        account {
          id
        }
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * The returned priorities are merged into the cached goals by id, but the order of a cached list
 * stays as it was. A reader that wants the new order has to sort by `priority` or load the list
 * again.
 */
export const UPDATE_SAVINGS_GOALS_PRIORITIES_MUTATION = gql(`
  mutation Common_UpdateSavingsGoalsPriorities($input: UpdateSavingsGoalsPrioritiesInput!) {
    updateSavingsGoalsPriorities(input: $input) {
      goals {
        id
        priority
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * The transaction and its spending transactions share one fragment, so both can be drawn by the
 * same code. Through `savingsGoalEvent` each also tells which goal it is linked to, if there is
 * one.
 */
export const GOAL_RECONCILIATION_TRANSACTION_INFO_QUERY = gql(`
  query Common_GoalReconciliationTransactionInfo($id: ID!) {
    goalReconciliationTransactionInfo(id: $id) {
      id
      amount
      createdAt
      account {
        icon
        displayName
        ...NewAccountLogoFields
      }
      transaction {
        ...GoalReconciliationTransactionFields
      }
      spendingTransactions {
        ...GoalReconciliationTransactionFields
      }
    }
  }

  fragment GoalReconciliationTransactionFields on Transaction {
    id
    date
    amount
    pending
    merchant {
      id
      name
      logoUrl
    }
    category {
      id
      name
      icon
    }
    tags {
      id
      name
      color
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
`);

/**
 * Date, notes and `includeInBudget` come back with the event's id, which updates the cached event
 * wherever it is shown. They are also selected by both event fragments above, so a further field
 * returned here should be checked against those.
 */
export const UPDATE_SAVINGS_GOAL_EVENT_MUTATION = gql(`
  mutation Common_UpdateSavingsGoalEvent($input: UpdateGoalEventInput!) {
    updateGoalEvent(input: $input) {
      goalEvent {
        id
        date
        notes
        includeInBudget
      }
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * Only success and errors come back, with no event to merge into the cache. The entries of
 * `EXTERNAL_GOAL_SPENDING_EVENTS_QUERY` therefore stay as they were until that query is loaded
 * again.
 */
export const RECONCILE_EXTERNAL_SPENDING_MUTATION = gql(`
  mutation Common_ReconcileExternalSpending($input: ReconcileExternalSpendingInput!) {
    reconcileExternalSpending(input: $input) {
      success
      errors {
        ...PayloadErrorFields
      }
    }
  }
`);

/**
 * This is a single value on the query root, with no object or id around it, so no other object's
 * update changes it in the cache.
 */
export const MIGRATED_TO_SAVINGS_GOALS_AT_QUERY = gql(`
  query Common_MigratedToSavingsGoalsAt {
    migratedToSavingsGoalsAt
  }
`);

/**
 * It reads the same `savingsGoals` field as `GET_SAVINGS_GOALS`, so by Apollo's default a goal
 * filtered out of that cached list is gone from this one too. The two totals are separate root
 * values and don't follow such a change; they need a new load. Unlike the other list, this one has
 * the month's balance and the forecast date but neither `currentBalance` nor the amounts by
 * account.
 */
export const GET_SAVINGS_GOALS_WITH_THIS_MONTH_BALANCES = gql(`
  query Common_GetSavingsGoalsWithThisMonthBalances {
    savingsGoals {
      id
      name
      type
      status
      priority
      archivedAt
      balanceThisMonth
      netContribution
      progress
      targetAmount
      targetDate
      forecastedCompletionDate
      imageStorageProvider
      imageStorageProviderId
    }
    currentTotalBalanceForGoals
    goalsBalanceThisMonth
  }
`);
