/*
 * Holds the GraphQL operations with which the survey reads its choices and earlier answers, stores
 * new ones and marks onboarding as completed.
 */
import { gql } from '@/lib/graphQl/gql';

/**
 * Fetches the choices and the member's earlier picks together, so the picks can be marked as soon
 * as the choices appear.
 */
export const GET_ONBOARDING_FINANCIAL_GOALS_QUERY = gql(`
  query Common_GetOnboardingFinancialGoals {
    onboardingFinancialGoals {
      id
      name
    }
    userOnboardingFinancialGoals {
      id
      onboardingFinancialGoal {
        id
      }
      otherText
    }
  }
`);

/**
 * Reads only the ids of the member's goal entries, which tells whether there are any but not which
 * goals they stand for.
 */
export const GET_SURVEY_ANSWERS_QUERY = gql(`
  query Common_GetSurveyAnswers {
    userOnboardingFinancialGoals {
      id
    }
    me {
      id
      name
      profile {
        id
        collaboratesOnFinancesDetailed
        userReportedAttributionChannels
      }
    }
  }
`);

/**
 * Takes a list with one entry for each selected goal, as formatFinancialPrioritiesMutationInput
 * builds it.
 */
export const SET_ONBOARDING_FINANCIAL_GOALS_MUTATION = gql(`
  mutation Common_SetUserOnboardingFinancialGoals($input: [SetUserOnboardingFinancialGoalInput!]!) {
    setUserOnboardingFinancialGoals(input: $input) {
      userOnboardingFinancialGoals {
        id
        onboardingFinancialGoal {
          id
        }
      }
    }
  }
`);

/**
 * The name is what the screen compares and saves; displayName is what the button shows.
 */
export const GET_USER_REPORTED_ATTRIBUTION_CHANNELS_QUERY = gql(`
  query Common_GetUserReportedOnboardingAttributionChannels {
    userReportedOnboardingAttributionChannels {
      name
      displayName
    }
  }
`);

/**
 * The variable is called priorities, yet it fills userReportedAttributionChannels, so the channels
 * have to be passed under that key.
 */
export const SET_USER_REPORTED_ATTRIBUTION_CHANNELS_MUTATION = gql(`
  mutation Common_SetUserReportedAttributionChannels($priorities: [String]!) {
    updateUserProfile(input: { userReportedAttributionChannels: $priorities }) {
      userProfile {
        id
        userReportedAttributionChannels
      }
    }
  }
`);

export const SET_ONBOARDING_COMPLETED_MUTATION = gql(`
  mutation Common_SetOnboardingCompleted($hasCompletedOnboarding: Boolean!) {
    updateHouseholdProfile(input: { hasCompletedOnboarding: $hasCompletedOnboarding }) {
      householdProfile {
        id
        hasCompletedOnboarding
      }
      errors {
        message
      }
    }
  }
`);
