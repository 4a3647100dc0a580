/*
 * Turns the `id` of a post's button into a function that leaves the modal and pushes a screen.
 */
import { layer } from '@/navigation/layer/commands';
import { makeLayoutComponentFromRoute } from '@/navigation/layouts';
import { passesPrivacyGate } from '@/navigation/privacyGate';
import { getRouteForName } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import { useTheme } from '@/theme/useTheme';
import { AppScreenSource } from '@common/constants/analytics';

/**
 * Ids that aren't listed here lead to no route, so their button isn't drawn.
 */
const DESTINATIONS: Partial<Record<string, string>> = {
  navigateToGoals: 'GoalsScreen',
  navigateToAssistant: 'Assistant',
  navigateToMagicImports: 'MagicImports',
};

/** What a post's button does: closes the post and opens the screen. Nothing, if there is no such screen. */
export function useOpenPostDestination(id = '') {
  const theme = useTheme();
  const { dismissModal } = useNavigation();
  const route = getRouteForName(DESTINATIONS[id] ?? '');
  // Undefined and not an empty function, so that the caller can tell that there is nothing to
  // open.
  if (!route) return undefined;

  return () => {
    dismissModal();
    // Checked after the modal is dismissed: if the gate refuses, the post still closes but no
    // screen is pushed.
    if (!passesPrivacyGate(route.routeName)) return;
    const passProps = { backButton: true, source: AppScreenSource.WhatsNewPost };
    layer.pushOntoRoot({ component: makeLayoutComponentFromRoute(route, { theme, passProps }) });
  };
}
