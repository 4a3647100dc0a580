import { logAPIError } from '@/lib/errors/reporting';
import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';
import { useWrite } from '@/lib/graphQl/useWrite';
import type { PlannedRoutes } from '@/navigation/plannedRoutes';
import { isRouteRegistered } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import { useLinkAccount } from '@/screens/accounts/useLinkAccount';
import { BUSINESSES_FLAG } from '@/screens/businessEntities/useAreBusinessesOn';
import { getDashboardWidgetSource } from '@/screens/dashboard/widgetHelpers';
import { GetMagicLinkModalRoute } from '@/screens/onboarding/routes';
import { TransactionsScreenRoute } from '@/screens/transactions/routes';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { Common_UpdateUserProfileFlagsDocument } from '@common/generated/graphql';
import type { ChecklistItemName } from './checklist';

const source = getDashboardWidgetSource(DashboardWidgetName.GETTING_STARTED);

interface Options {
  /** Opening the transactions now would complete "Review your spending". */
  isReviewDue: boolean;
}

/** What pressing each step does. A step whose screen isn't part of the app has no action. */
export function useChecklistActions({ isReviewDue }: Options): Record<ChecklistItemName, (() => void) | undefined> {
  const { push, navigateToRouteName, showModal, showModalByName } = useNavigation();
  const linkAccount = useLinkAccount();
  const updateProfile = useWrite(Common_UpdateUserProfileFlagsDocument);
  // Only a plain "off": a step that showed until the flags had loaded would flicker.
  const { isOff: isBusinessOnDesktopOnly } = useFeatureFlag(BUSINESSES_FLAG, 'on');

  const opener = (name: keyof PlannedRoutes, props?: { backButton: true }) =>
    isRouteRegistered(name) ? () => navigateToRouteName(name, { ...props, source }) : undefined;
  const continueOnDesktop = () => showModal(GetMagicLinkModalRoute, { source });

  function reviewSpending() {
    push(TransactionsScreenRoute, { backButton: true, source });
    if (isReviewDue) updateProfile({ updateProfileInput: { hasReviewedSpending: true } }).catch(logAPIError);
  }

  return {
    'add-account': () => linkAccount(),
    'review-spending': reviewSpending,
    'customize-categories': opener('CategoriesTourScreen'),
    // `ForecastingBridgeSheet` sends people to forecasting on the desktop, which doesn't exist yet.
    'forecast-future': undefined,
    'track-business': isBusinessOnDesktopOnly ? continueOnDesktop : opener('BusinessEntitySetupFlow'),
    'create-plan': opener('Budget', { backButton: true }),
    'create-goal': opener('GoalsScreen', { backButton: true }),
    'invite-partner': isRouteRegistered('InviteHouseholdMemberScreen')
      ? () => showModalByName('InviteHouseholdMemberScreen', { isInvitingPartner: true, source })
      : undefined,
    'try-desktop': continueOnDesktop,
  };
}
