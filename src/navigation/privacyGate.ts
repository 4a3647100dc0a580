import { isRouteAllowedInDemoMode, showDemoModeBlockedAlert } from '@/lib/privacy/routeGate';

/** False, with an alert that says why, for a route that privacy mode keeps closed. */
export function passesPrivacyGate(routeName: string) {
  if (isRouteAllowedInDemoMode(routeName)) return true;
  showDemoModeBlockedAlert(routeName);
  return false;
}
