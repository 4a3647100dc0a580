/*
 * Turns what is known of a household into the list of first steps and a summary of its progress.
 * Completion is worked out for every step first, then the fixed list is filtered by options and
 * profile, and each remaining step gets its tick. The summary takes such a list, so a caller may
 * drop items before counting. Nothing here fetches or keeps state, and missing facts simply leave
 * steps undone.
 */
import { getCollaboratesWithPartnerFromFinancesDetailedValue } from '@/screens/onboarding/collaboration';
import type { Common_OnboardingChecklistQuery } from '@common/generated/graphql';

/**
 * The values are also the keys of the completion record and of the actions, so a new name needs an
 * entry in each of them as well as in the list of steps.
 */
export const ChecklistItemName = {
  AddAccount: 'add-account',
  ReviewSpending: 'review-spending',
  CustomizeCategories: 'customize-categories',
  TryDesktop: 'try-desktop',
  CreateGoal: 'create-goal',
  CreatePlan: 'create-plan',
  InvitePartner: 'invite-partner',
  ForecastFuture: 'forecast-future',
  TrackBusiness: 'track-business',
} as const;
export type ChecklistItemName = (typeof ChecklistItemName)[keyof typeof ChecklistItemName];

export interface ChecklistItem {
  name: ChecklistItemName;
  icon: string;
  title: string;
  subheader: string;
  /**
   * Worked out from the facts on each call, never stored.
   */
  completed: boolean;
}

export interface ChecklistOptions {
  showTryDesktopItem?: boolean;
  showInvitePartnerItem?: boolean;
  /**
   * Chooses which of the two lists of goals completes the goal step.
   */
  isSavingsGoalsEnabled?: boolean;
  showForecastOnDesktopCopy?: boolean;
}

/**
 * The query's fields are optional, because the list is also built before the answer is there. The
 * business comes from another query, so it is passed in separately.
 */
type Facts = Partial<Common_OnboardingChecklistQuery> & { hasBusiness: boolean };

/** In the order in which they are listed. */
const STEPS: readonly Omit<ChecklistItem, 'completed'>[] = [
  { name: 'add-account', icon: '🏦', title: 'Add an account', subheader: 'Link your main spending account' },
  {
    name: 'review-spending',
    icon: '💳',
    title: 'Review your spending',
    subheader: 'Check out your recent transactions',
  },
  { name: 'customize-categories', icon: '✨', title: 'Customize categories', subheader: 'Automate your tracking' },
  { name: 'forecast-future', icon: '🔮', title: 'Forecast your future', subheader: 'Model your financial future' },
  {
    name: 'track-business',
    icon: '💼',
    title: 'Track your business',
    subheader: 'Manage income and expenses for your business',
  },
  { name: 'create-plan', icon: '📈', title: 'Create a budget', subheader: 'Pick categories to keep an eye on' },
  { name: 'create-goal', icon: '🎯', title: 'Create a goal', subheader: 'Set savings targets and track progress' },
  { name: 'invite-partner', icon: '🤝', title: 'Invite your partner', subheader: 'Share a complete financial picture' },
  { name: 'try-desktop', icon: '💻', title: 'Go deeper on desktop', subheader: 'Access web exclusive reports' },
];

const FORECAST_ON_DESKTOP = 'Model your financial future on desktop';

/**
 * Covers all steps, listed or not, as the filter itself asks for the completion of some. With no
 * facts at all, every value is false.
 */
function getCompletion(facts: Facts, { isSavingsGoalsEnabled }: ChecklistOptions): Record<ChecklistItemName, boolean> {
  const { hasAccounts = false, me, householdInvites = [] } = facts;
  // Only the chosen list counts: a goal in savingsGoals ticks nothing while the option is off.
  const goals = isSavingsGoalsEnabled ? facts.savingsGoals : facts.goalsV2;
  // A review needs an account to count, and a business counts only once the user is known. One
  // invitation that isn't revoked is enough.
  return {
    'add-account': hasAccounts,
    'review-spending': hasAccounts && !!me?.profile.hasReviewedSpending,
    'customize-categories': !!me?.profile.hasSeenCategoriesManagementTour,
    'forecast-future': !!me?.profile.completedForecastOnboardingAt,
    'track-business': !!me && facts.hasBusiness,
    'create-plan': !!facts.budgetStatus?.hasBudget,
    'create-goal': !!goals?.length,
    'invite-partner': householdInvites.some(({ isRevoked }) => !isRevoked),
    'try-desktop': !!me?.userDevicesUsage.hasLoggedInOnDesktop,
  };
}

export function getChecklistItems(facts: Facts, options: ChecklistOptions = {}): ChecklistItem[] {
  const completion = getCompletion(facts, options);
  // Both are undefined until the profile is there.
  const { collaboratesOnFinancesDetailed: collaboration, hasSideIncomeOrBusiness } = facts.me?.profile ?? {};

  function isListed(name: ChecklistItemName) {
    // The desktop is only ever credited, never asked for.
    if (name === ChecklistItemName.TryDesktop) return options.showTryDesktopItem && completion[name];
    // Only a plain false hides the step. An unanswered question, null or undefined, keeps it, and
    // a business that is already tracked keeps it even against a false.
    if (name === ChecklistItemName.TrackBusiness) return completion[name] || hasSideIncomeOrBusiness !== false;
    if (name !== ChecklistItemName.InvitePartner) return true;
    // Needs the option as well as a profile that speaks of a partner.
    return options.showInvitePartnerItem && getCollaboratesWithPartnerFromFinancesDetailedValue(collaboration);
  }

  // Filtering keeps the order of the list. When the desktop wording doesn't apply, a falsy value
  // is spread, which adds nothing.
  return STEPS.filter(({ name }) => isListed(name)).map((step) => ({
    ...step,
    ...(step.name === ChecklistItemName.ForecastFuture &&
      options.showForecastOnDesktopCopy && { subheader: FORECAST_ON_DESKTOP }),
    completed: completion[step.name],
  }));
}

/** A household without a business has finished without this step. */
export const isOptional = ({ name, completed }: ChecklistItem) =>
  name === ChecklistItemName.TrackBusiness && !completed;

/** How far the given steps have come, in figures and in words. */
export function summarizeChecklist(items: readonly ChecklistItem[], displayName?: string) {
  // An untracked business leaves the total too, not just the completed count. Of 7 items with 2
  // done and no business, the summary is 2 of 6.
  const steps = items.filter((item) => !isOptional(item));
  // The first open step in list order. An untracked business can never be it.
  const next = steps.find(({ completed }) => !completed);
  // An empty list has no open step either, so it gets the congratulations and 0 of 0.
  const titleCopy = !next
    ? `Congratulations${displayName ? ` ${displayName}` : ''}, you've set up your account`
    : `${displayName ? `${displayName}, let's` : "Let's"} finish setting up your account`;
  return {
    completedCount: steps.filter(({ completed }) => completed).length,
    stepCount: steps.length,
    next,
    titleCopy,
  };
}
