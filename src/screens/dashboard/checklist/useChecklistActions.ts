import { logAPIError } from '@/lib/errors/reporting';
import { useFeatureFlag } from '@/lib/flags/useFeatureFlag';
import { useMutation } from '@/lib/graphQl/useMutation';
import { isRouteRegistered } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import { useLinkAccount } from '@/screens/accounts/useLinkAccount';
import { BUSINESSES_FLAG } from '@/screens/businessEntities/useAreBusinessesOn';
import { getDashboardWidgetSource } from '@/screens/dashboard/widgetHelpers';
import { GetMagicLinkModalRoute } from '@/screens/onboarding/routes';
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
  const { navigateToRouteName, showModal, showModalByName } = useNavigation();
  const linkAccount = useLinkAccount();
  const [updateProfile] = useMutation(Common_UpdateUserProfileFlagsDocument);
  // Only a plain "off": a step that showed until the flags had loaded would flicker.
  const { isOff: isBusinessOnDesktopOnly } = useFeatureFlag(BUSINESSES_FLAG, 'on');

  const opener = (routeName: string, props?: object, open = navigateToRouteName) =>
    isRouteRegistered(routeName) ? () => open(routeName, { ...props, source }) : undefined;
  const continueOnDesktop = () => showModal(GetMagicLinkModalRoute, { source });
  const openTransactions = opener('TransactionsScreen', { backButton: true });

  function reviewSpending() {
    openTransactions?.();
    if (isReviewDue)
      updateProfile({ variables: { updateProfileInput: { hasReviewedSpending: true } } }).catch(logAPIError);
  }

  return {
    'add-account': () => linkAccount(),
    'review-spending': openTransactions && reviewSpending,
    'customize-categories': opener('CategoriesTourScreen'),
    // `ForecastingBridgeSheet` sends people to forecasting on the desktop, which doesn't exist yet.
    'forecast-future': undefined,
    'track-business': isBusinessOnDesktopOnly ? continueOnDesktop : opener('BusinessEntitySetupFlow'),
    'create-plan': opener('Budget', { backButton: true }),
    'create-goal': opener('GoalsScreen', { backButton: true }),
    'invite-partner': opener('InviteHouseholdMemberScreen', { isInvitingPartner: true }, showModalByName),
    'try-desktop': continueOnDesktop,
  };
}
