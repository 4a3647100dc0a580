/*
 * Maps each checklist step to what happens when it is pressed: a screen, a modal, the account
 * linking or a callback of the caller. Settings and a feature flag change two of the entries, and
 * the transactions entry may also write to the profile. The caller uses the record twice, to drop
 * steps without an action and to run the one that was pressed.
 */
import { logAPIError } from '@/lib/errors/reporting';
import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';
import { useWrite } from '@/lib/graphQl/useWrite';
import { settings } from '@/lib/settings';
import { useNavigation } from '@/navigation/useNavigation';
import { useLinkAccount } from '@/screens/accounts/shared/useLinkAccount';
import { BudgetScreenRoute } from '@/screens/budget/routes';
import { CategoriesTourScreenRoute } from '@/screens/categories/routes';
import { BUSINESSES_FLAG } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { BusinessEntitySetupFlowRoute } from '@/screens/businessEntities/routes';
import { getDashboardWidgetSource } from '@/screens/dashboard/widgetHelpers';
import { GoalsScreenRoute } from '@/screens/savingsGoals/routes';
import { GetMagicLinkModalRoute } from '@/screens/onboarding/routes';
import { TransactionsScreenRoute } from '@/screens/transactions/routes';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { Common_UpdateUserProfileFlagsDocument } from '@common/generated/graphql';
import type { ChecklistItemName } from './checklist';

/**
 * Handed to the screens and modals opened from here that take a source, so they can tell where the
 * visit began.
 */
const source = getDashboardWidgetSource(DashboardWidgetName.GETTING_STARTED);

interface Options {
  /** Opening the transactions now would complete "Review your spending". */
  isReviewDue: boolean;
  /**
   * The forecasting sheet belongs to the caller's tree, so opening it is left to the caller.
   */
  openForecasting: () => void;
}

/** What pressing each step does. A step whose screen isn't part of the app has no action. */
export function useChecklistActions({
  isReviewDue,
  openForecasting,
}: Options): Record<ChecklistItemName, (() => void) | undefined> {
  const { push, showModal, showModalByName } = useNavigation();
  const linkAccount = useLinkAccount();
  const updateProfile = useWrite(Common_UpdateUserProfileFlagsDocument);
  // Only a plain "off": a step that showed until the flags had loaded would flicker.
  const { isOff: isBusinessOnDesktopOnly } = useFeatureFlag(BUSINESSES_FLAG, 'on');

  // Shared by the desktop step and, while the flag is off, by the business step.
  const continueOnDesktop = () => showModal(GetMagicLinkModalRoute, { source });

  // Moves to the transactions first and doesn't wait for the write. If that fails, the error is
  // only logged: the user still gets the screen, and the step stays open for another try.
  function reviewSpending() {
    push(TransactionsScreenRoute, { backButton: true, source });
    // Skipped without an account, and once the review is done, so later visits don't write the
    // same flag again.
    if (isReviewDue) updateProfile({ updateProfileInput: { hasReviewedSpending: true } }).catch(logAPIError);
  }

  // The record's type demands an entry for every step name. A step without a destination has to
  // say so with undefined, which is what takes it off the list.
  return {
    'add-account': () => linkAccount(),
    'review-spending': reviewSpending,
    'customize-categories': () => push(CategoriesTourScreenRoute, { source }),
    // Forecasting is in the desktop's web app alone.
    'forecast-future': settings.hasWebApp ? openForecasting : undefined,
    'track-business': isBusinessOnDesktopOnly
      ? continueOnDesktop
      : () => push(BusinessEntitySetupFlowRoute, { source }),
    'create-plan': () => push(BudgetScreenRoute, { backButton: true, source }),
    'create-goal': () => push(GoalsScreenRoute, { backButton: true, source }),
    'invite-partner': () => showModalByName('InviteHouseholdMemberScreen', { isInvitingPartner: true, source }),
    'try-desktop': continueOnDesktop,
  };
}
