/*
 * Decides which screens may open in privacy mode, and offers a way out when one may not. The gate
 * reads the store at the moment of the call and lets everything through while the mode is off.
 * While it is on, only listed names pass, so a new screen stays closed until it is added. Leaving
 * goes through `switchPrivacyMode`, which stores the change before it restarts the app.
 */
import { DemoModeEventNames } from '@common/constants/analytics';

import type { RouteName } from '@/navigation/namedRoutes';
import { showAlert } from '@/platform/alert';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { getStore } from '@/state/storeRef';

import { track } from '../analytics/analytics';
import { switchPrivacyMode } from './switchPrivacyMode';

/** The screens that are known to hide every number in privacy mode, which users know as Demo Mode. */
const DEMO_MODE_ALLOWED_ROUTES: readonly string[] = [
  'Dashboard',
  'Settings',
  'PrivacyModeSettings',
  'TransactionsScreen',
  'FigureTransactionsScreen',
  'Accounts',
  'CashFlow',
  'Budget',
  'CategoryDetailContainer',
  'CategoryGroupDetailContainer',
  'Recurring',
  'GoalsScreen',
  'Investments',
  'AccountDetail',
  'AdviceScreen',
  'Reports',
  'ChartTooltipScreen',
  'WelcomeScreen',
  'Login',
  'TotpLogin',
  'RecoveryCodeLogin',
  'LoginEmailOTP',
  'ForgotPassword',
  'ResetPassword',
  'BlockSignupScreen',
  'SignupEmail',
  'SignupVerifyEmail',
  'SignupCreatePassword',
  'AppUpdateRequiredRoute',
  'ErrorFeedbackScreen',
] satisfies RouteName[];

/**
 * The name must match exactly, case included; an unknown name is refused in privacy mode, not
 * reported.
 */
export function isRouteAllowedInDemoMode(routeName: string): boolean {
  return !getIsPrivacyMode(getStore().getState()) || DEMO_MODE_ALLOWED_ROUTES.includes(routeName);
}

/** Explains why the route named `screen` didn't open, and offers to leave privacy mode. */
export function showDemoModeBlockedAlert(screen: string): void {
  track(DemoModeEventNames.UnavailableModalOpened, { screen });
  showAlert('Action Unavailable', 'This feature is not available in Demo Mode.', [
    { text: 'Back', style: 'cancel' },
    { text: 'Exit Demo', onPress: () => void switchPrivacyMode(false, 'action unavailable') },
  ]);
}
