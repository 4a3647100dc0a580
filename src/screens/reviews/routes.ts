/*
 * Declares the routes of the review's screens, each with its name, a hidden header and a screen
 * that is imported on demand. The late import also lets a screen import routes from here:
 * ReviewScreen opens two of them, and importing it statically would make a cycle.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

export const ReviewScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./review/ReviewScreen').then((m) => m.ReviewScreen)),
  { routeName: 'ReviewScreen', options: hideHeader, ipadModalSize: 'large' },
);

export const ReviewIntroModalRoute = createNavigationRoute(
  lazyScreen(() => import('./review/ReviewIntroModal').then((m) => m.ReviewIntroModal)),
  { routeName: 'ReviewIntroModal', options: hideHeader, ipadModalSize: 'small' },
);

/**
 * ReviewScreen pushes this one instead of showing it as a modal, and it has a backgroundColor in
 * place of an ipadModalSize.
 */
export const ReviewSuccessScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./review/ReviewSuccessScreen').then((m) => m.ReviewSuccessScreen)),
  { routeName: 'ReviewSuccessScreen', backgroundColor: 'background.primary', options: hideHeader },
);

export const ReviewBlockLinkModalRoute = createNavigationRoute(
  lazyScreen(() => import('./blocks/ReviewBlockLinkModal').then((m) => m.ReviewBlockLinkModal)),
  { routeName: 'ReviewBlockLinkModal', options: hideHeader, ipadModalSize: 'small' },
);

export const NetWorthChartOverlayModalRoute = createNavigationRoute(
  lazyScreen(() => import('./blocks/NetWorthChartOverlayModal').then((m) => m.NetWorthChartOverlayModal)),
  { routeName: 'NetWorthChartOverlayModal', options: hideHeader, ipadModalSize: 'small' },
);

export const YearlyReviewModalRoute = createNavigationRoute(
  lazyScreen(() => import('./yearly/YearlyReviewModal').then((m) => m.YearlyReviewModal)),
  { routeName: 'YearlyReviewModal', options: hideHeader, ipadModalSize: 'small' },
);
