/*
 * Gathers the GraphQL operations for goals under short constant names. Those re-exported come
 * ready-made from the generated code, while the rest are written out here and take most of their
 * fields from named fragments.
 */
import { gql } from '@/lib/graphQl/gql';

export {
  Common_ArchiveGoalDocument as ARCHIVE_GOAL,
  Common_CreateGoalAccountAllocationDocument as CREATE_ALLOCATION,
  Common_CreateGoalsDocument as CREATE_GOALS,
  Common_DeleteGoalAccountAllocationDocument as DELETE_ALLOCATION,
  Common_DeleteGoalV2Document as DELETE_GOAL,
  Common_MarkGoalCompleteDocument as MARK_GOAL_COMPLETE,
  Common_MarkGoalIncompleteDocument as MARK_GOAL_INCOMPLETE,
  Common_UnarchiveGoalDocument as UNARCHIVE_GOAL,
  Common_UpdateGoalAccountAllocationDocument as UPDATE_ALLOCATION,
  GoalOptionsDocument as GET_GOAL_OPTIONS,
  Mobile_CustomizeGoalScreenDocument as GET_GOAL_TO_CUSTOMIZE,
  Mobile_GoalsMapAccountsScreenDocument as GET_GOALS_WITH_ACCOUNTS,
  Mobile_GoalsScreenV2Document as GET_EARLIER_GOALS,
  Mobile_UpdateGoalV2Document as UPDATE_GOAL,
} from '@common/generated/graphql';

/**
 * Asks for archivedAt as well, so that archived goals can be told from active ones.
 */
export const GET_GOALS_TO_RANK = gql(`
  query Mobile_RankGoalsScreen {
    goalsV2 {
      id
      archivedAt
      ...RankGoalRowFields
    }
  }
`);

/**
 * Each goal comes back with its id beside the new priority, so the answer can be matched to goals
 * already held. A refusal can arrive in errors although the request itself succeeded.
 */
export const UPDATE_PRIORITIES = gql(`
  mutation Mobile_UpdateGoalsPriorities($input: UpdateGoalPrioritiesInput!) {
    updateGoalPriorities(input: $input) {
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
 * Brings both targetAmount and startingAmount, since type decides which of them counts: the
 * starting amount for a debt, the target otherwise.
 */
export const GET_GOAL_AMOUNTS = gql(`
  query Mobile_GoalsTargetAmountsScreen {
    goalsV2 {
      id
      targetAmount
      startingAmount
      plannedMonthlyContribution
      plannedMonthlyPretaxContribution
      type
      objective
      archivedAt
      ...GoalInfoRowFields
    }
  }
`);

/**
 * Suggested accounts come as ids only, so their names and other details have to be found in
 * another list, such as eligibleAccounts.
 */
export const GET_GOAL_ACCOUNTS = gql(`
  query GoalSelectAccounts($goalId: ID!) {
    goalV2(id: $goalId) {
      id
      type
      archivedAt
      eligibleAccounts {
        id
        subtype {
          name
        }
        ...GoalAccountAllocationRowFields
      }
      suggestedAccounts {
        id
      }
      accountAllocations {
        id
        ...AllocationFields
      }
      ...GoalAccountsMapRowFields
    }
  }
`);

/**
 * The picture fields are asked for here, while the fragments serve the progress header and the
 * details. A goal that no longer exists comes back as null.
 */
export const GET_EARLIER_GOAL = gql(`
  query Mobile_GoalDetailScreenV2($goalId: ID!) {
    goalV2(id: $goalId) {
      id
      imageStorageProvider
      imageStorageProviderId
      estimatedCompletionMonth
      ...GoalNameProgressBarFields
      ...GoalDetailsFields
    }
  }
`);

/**
 * Returns one savings figure for the whole range, so no division by months takes place in the
 * query.
 */
export const GET_AVERAGE_SAVINGS = gql(`
  query Mobile_GetAverageSavings($startDate: Date!, $endDate: Date!) {
    aggregates(filters: { startDate: $startDate, endDate: $endDate }) {
      summary {
        savings
      }
    }
  }
`);

/**
 * Each account brings its available balance together with the goals that already hold a share of
 * it.
 */
export const GET_UNALLOCATED_ACCOUNTS = gql(`
  query Mobile_GoalsAllocateBalanceScreen {
    accountsWithUnallocatedBalancesForGoals {
      id
      displayName
      displayBalance
      availableBalanceForGoals
      ...NewAccountLogoFields
      goalAllocations {
        id
        amount
        currentAmount
        goal {
          id
          ...GoalAccountsMapRowFields
        }
      }
    }
  }
`);
