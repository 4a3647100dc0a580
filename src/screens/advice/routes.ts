/*
 * Declares the four routes of the advice area, with their paths, headers and modal sizes. Each
 * screen sits behind a dynamic import inside a function, so a row that imports a route to push it
 * doesn't pull in the screen's code. The screens are named exports, hence the step that picks each
 * one from its module.
 */
import { makeNavLeftButtonComponent } from '@/navigation/bars/NavLeftButton';
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

export const AdviceScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./home/AdviceScreen').then((m) => m.AdviceScreen)),
  {
    routeName: 'AdviceScreen',
    path: 'advice',
    title: 'Advice',
    // Here the caller decides about the back button, whereas the detail screen always asks for
    // one.
    options: ({ componentId, backButton }) => ({
      topBar: { leftButtons: [makeNavLeftButtonComponent(componentId, { showBackButton: backButton })] },
    }),
  },
);

/**
 * The name after the colon is the key that AdviceInsightRow passes to push, so the two have to
 * change together.
 */
export const InsightDetailScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/InsightDetailScreen').then((m) => m.InsightDetailScreen)),
  {
    routeName: 'InsightDetailScreen',
    path: 'advice/insight/:insightId',
    title: '',
    options: ({ componentId }) => ({
      topBar: { leftButtons: [makeNavLeftButtonComponent(componentId, { showBackButton: true })] },
    }),
  },
);

export const InsightNotInterestedScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/InsightNotInterestedScreen').then((m) => m.InsightNotInterestedScreen)),
  {
    routeName: 'InsightNotInterestedScreen',
    path: 'advice/not-interested',
    options: hideHeader,
    ipadModalSize: 'medium',
  },
);

export const NotionFeedbackScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./detail/NotionFeedbackScreen').then((m) => m.NotionFeedbackScreen)),
  { routeName: 'NotionFeedbackScreen', path: 'advice/feedback', options: hideHeader, ipadModalSize: 'large' },
);
