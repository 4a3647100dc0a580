import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';
import { NAVIGATION_PATHS } from '@common/constants/navigation';

export const RapidTransactionReviewScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./RapidTransactionReviewScreen').then((m) => m.RapidTransactionReviewScreen)),
  {
    routeName: 'RapidTransactionReviewScreen',
    title: 'Review transactions',
    path: NAVIGATION_PATHS.RAPID_TRANSACTION_REVIEW,
    backgroundColor: 'orange6',
    // A swipe to the right reviews the card; it must not leave the screen.
    options: { ...hideHeader, popGesture: false, bottomTabs: { visible: false } },
  },
);
