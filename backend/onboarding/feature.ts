/*
 * Plugs the onboarding survey into the GraphQL schema. Two queries return the constant lists of
 * goals and channels, while a third query and a mutation read and replace the member's own goals
 * through `survey.ts`. That the sign-up is finished is a flag on the household, not on the member
 * who answered.
 */
import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import type {
  MutationSetUserOnboardingFinancialGoalsArgs,
  MutationUpdateHouseholdProfileArgs,
} from '../generated/resolvers.ts';
import { readHousehold } from '../household/members.ts';
import { ATTRIBUTION_CHANNELS, chooseGoals, FINANCIAL_GOALS, listChosenGoals } from './survey.ts';
import { migrations } from './tables.ts';

/** The sign-up's survey. The app works the checklist out from what the other features answer. */
export const onboarding: Feature = {
  name: 'onboarding',
  migrations,
  topics: {
    chosenFinancialGoal: ['household'],
  },
  flags: { 'exp-onboarding-survey-options-mobile': { treatment: 'va' } },
  resolvers: {
    Query: {
      onboardingFinancialGoals: () => FINANCIAL_GOALS,
      userOnboardingFinancialGoals: (_: unknown, _args: unknown, context: Context) => listChosenGoals(context),
      userReportedOnboardingAttributionChannels: () => ATTRIBUTION_CHANNELS,
    },
    Mutation: {
      async setUserOnboardingFinancialGoals(
        _: unknown,
        { input }: MutationSetUserOnboardingFinancialGoalsArgs,
        context: Context,
      ) {
        return { userOnboardingFinancialGoals: await chooseGoals(context, input) };
      },
      async updateHouseholdProfile(_: unknown, { input }: MutationUpdateHouseholdProfileArgs, context: Context) {
        // Leaving the field out changes nothing, while an explicit null counts as false.
        if (input.hasCompletedOnboarding !== undefined) {
          const hasCompletedOnboarding = input.hasCompletedOnboarding ?? false;
          await context.db.updateTable('household').set({ hasCompletedOnboarding }).execute();
        }
        // Read after the update, so that the answer carries the new flag.
        return { householdProfile: await readHousehold(context) };
      },
    },
  },
};
