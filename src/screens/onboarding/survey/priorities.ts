/*
 * Translates between the goals query, the ids selected on screen and the input of the save
 * mutation. The goal named 'other', in any letter case, is the one that can carry text. Missing
 * goals yield no such goal and no earlier selection.
 */
import type { SetUserOnboardingFinancialGoalInput } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

export interface FinancialGoals {
  onboardingFinancialGoals: readonly { id: string; name: string }[];
  userOnboardingFinancialGoals: readonly { onboardingFinancialGoal: { id: string } }[];
}

/** The goal that asks for the member's own words is known only by its name. */
const getOtherFinancialGoalId = (goals: Maybe<FinancialGoals>) =>
  goals?.onboardingFinancialGoals.find(({ name }) => name.toLowerCase() === 'other')?.id;

export function isOtherFinancialGoalOptionSelected(goals: Maybe<FinancialGoals>, selectedIds: readonly string[]) {
  const otherId = getOtherFinancialGoalId(goals);
  return otherId !== undefined && selectedIds.includes(otherId);
}

export function formatFinancialPrioritiesMutationInput(
  goals: Maybe<FinancialGoals>,
  selectedIds: readonly string[],
  otherText?: string | null,
): SetUserOnboardingFinancialGoalInput[] {
  const otherId = getOtherFinancialGoalId(goals);
  // With selectedIds ['1', '9'], '9' being the 'other' goal, and the text 'A boat', the entry for
  // '1' gets null and the one for '9' gets 'A boat'. Without a text both get null.
  return selectedIds.map((id) => ({
    onboardingFinancialGoal: id,
    otherText: id === otherId ? (otherText ?? null) : null,
  }));
}

export const getUserSelectedFinancialGoalsIds = (goals: Maybe<FinancialGoals>) =>
  goals?.userOnboardingFinancialGoals.map(({ onboardingFinancialGoal }) => onboardingFinancialGoal.id) ?? [];
