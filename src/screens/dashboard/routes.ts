/*
 * Registers the dashboard's screens with their names, titles and modal options. The screens are
 * imported inside loader functions, so code that needs a route, such as the savings goals card,
 * can import it without pulling in the screen's module.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';
import { preloadCards } from './firstCards';

export const DashboardScreenRoute = createNavigationRoute(
  lazyScreen(() => {
    // Called before the import begins, so the cards don't have to wait until the screen's own
    // module has arrived.
    preloadCards();
    return import('./DashboardScreen').then((m) => m.DashboardScreen);
  }),
  { routeName: 'Dashboard', title: 'Dashboard', path: 'dashboard' },
);

export const CustomizeDashboardScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./customize/CustomizeDashboardScreen').then((m) => m.CustomizeDashboardScreen)),
  { routeName: 'CustomizeDashboardScreen', options: hideHeader, ipadModalSize: 'small' },
);

export const SelectReviewSlideOverModalRoute = createNavigationRoute(
  lazyScreen(() => import('./transactions/SelectReviewSlideOverModal').then((m) => m.SelectReviewSlideOverModal)),
  { routeName: 'SelectReviewSlideOverModal', options: hideHeader, ipadModalSize: 'small' },
);

/**
 * The savings goals card shows this as a modal and passes no parameters; the screen gets its goals
 * from the hook it shares with the card.
 */
export const SavingsGoalWidgetSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./savingsGoals/SavingsGoalWidgetSettingsScreen').then((m) => m.SavingsGoalWidgetSettingsScreen),
  ),
  {
    routeName: 'SavingsGoalWidgetSettingsScreen',
    path: 'goals/savings/widget/settings',
    title: 'Goal widget settings',
  },
);

export const PostModalRoute = createNavigationRoute(
  lazyScreen(() => import('./whatsNew/PostModal').then((m) => m.PostModal)),
  { routeName: 'PostModal', title: "What's new" },
);
