/*
 * Declares the routes of the survey steps, the prompts after signup and the desktop link modal.
 * Each pairs a screen that is imported on demand with a route name and its presentation. Because
 * the screens come in through dynamic imports, a survey screen can import its follow-up's route
 * from here without a static import cycle.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

/**
 * Spread first in each route, so a key written after it would win. The const assertion keeps the
 * values as literal types instead of plain strings.
 */
const WHITE = { navBarStyle: 'white', backgroundColor: 'background.primary' } as const;

export const FinancialPrioritiesScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./survey/FinancialPrioritiesScreen').then((m) => m.FinancialPrioritiesScreen)),
  { ...WHITE, routeName: 'FinancialPrioritiesScreen' },
);

export const OtherFinancialPriorityScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./survey/OtherFinancialPriorityScreen').then((m) => m.OtherFinancialPriorityScreen)),
  { ...WHITE, routeName: 'OtherFinancialPriorityScreen' },
);

export const OnboardingAttributionScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./survey/OnboardingAttributionScreen').then((m) => m.OnboardingAttributionScreen)),
  { ...WHITE, routeName: 'OnboardingAttributionScreen' },
);

/**
 * Reached from the attribution question when the answer is named 'other'.
 */
export const OtherOnboardingAttributionScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./survey/OtherOnboardingAttributionScreen').then((m) => m.OtherOnboardingAttributionScreen)),
  { ...WHITE, routeName: 'OtherOnboardingAttributionScreen' },
);

export const AIFollowUpOnboardingAttributionScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./survey/AIFollowUpOnboardingAttributionScreen').then((m) => m.AIFollowUpOnboardingAttributionScreen),
  ),
  { ...WHITE, routeName: 'AIFollowUpOnboardingAttributionScreen' },
);

/**
 * The route name differs from the component's name, so anything that looks this route up by name
 * needs 'SignupDemographics'.
 */
export const ProfileRegisterScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./survey/ProfileRegisterScreen').then((m) => m.ProfileRegisterScreen)),
  { ...WHITE, routeName: 'SignupDemographics' },
);

/**
 * The prompt tests compare opened prompts by routeName, so renaming this route or the two after it
 * has to be matched there.
 */
export const EnableBiometricAuthScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./prompts/EnableBiometricAuthScreen').then((m) => m.EnableBiometricAuthScreen)),
  { ...WHITE, routeName: 'EnableBiometricAuthScreen', options: hideHeader },
);

/**
 * The preset is spread into a new object, which adds the hidden tab bar for this route without
 * changing the options the other prompts share.
 */
export const PartnerInviteScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./prompts/PartnerInviteScreen').then((m) => m.PartnerInviteScreen)),
  { ...WHITE, routeName: 'PartnerInviteScreen', options: { ...hideHeader, bottomTabs: { visible: false } } },
);

export const InitialPermissionRequestModalRoute = createNavigationRoute(
  lazyScreen(() => import('./prompts/InitialPermissionRequestModal').then((m) => m.InitialPermissionRequestModal)),
  { ...WHITE, routeName: 'InitialPermissionRequestModal', options: hideHeader },
);

/**
 * Unlike the three prompts above, this one sets a title and doesn't apply hideHeader.
 */
export const GetMagicLinkModalRoute = createNavigationRoute(
  lazyScreen(() => import('./desktop/GetMagicLinkModal').then((m) => m.GetMagicLinkModal)),
  { ...WHITE, routeName: 'GetMagicLinkModal', title: 'Use Quorvan on desktop' },
);
