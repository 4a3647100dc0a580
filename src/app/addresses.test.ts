import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { matchRoute } from '@/navigation/links/matchRoute';
import { getRoutesByName } from '@/navigation/routeRegistry';
import { INITIAL_STATE } from '@/state/linking/slice';
import { createTestStore } from '@test/createTestStore';
import { NAVIGATION_PATHS } from '@common/constants/navigation';
import { registerFeatures } from './feature';
import { features } from './features';

// It warns as it loads.
jest.mock('expo-notifications', () => ({ setNotificationHandler: jest.fn() }));

registerFeatures(features);

/** Follows a link as far as the store: the screen it is to open, or what else it asks for. */
function follow(link: string) {
  const store = createTestStore();
  handleDeepLink(link);
  const { deepLinkToOpen, openedDeepLink: _, ...requests } = store.getState().linking;
  if (deepLinkToOpen) return matchRoute(deepLinkToOpen.path)?.route.routeName;
  return Object.entries(requests).find(([name, value]) => value !== INITIAL_STATE[name as keyof typeof requests])?.[0];
}

test('no screen stands in the way of another at its address', () => {
  const withPath = [...getRoutesByName().values()].filter(({ path }) => path !== undefined);
  const opened = withPath.map(({ path }) => matchRoute(path?.replaceAll(/:\w+\??/g, '7') ?? '')?.route.routeName);
  expect(opened).toEqual(withPath.map(({ routeName }) => routeName));
});

test('what a link opens has a bar, unless it is a sheet', () => {
  const bare = [...getRoutesByName().values()].filter(
    ({ path, options, ipadModalSize }) =>
      path !== undefined && typeof options === 'object' && options.topBar?.visible === false && !ipadModalSize,
  );
  // These draw one of their own, clear of the status bar.
  const withOwnBar = ['Assistant', 'RapidTransactionReviewScreen', 'RecurringReview'];
  expect(bare.map(({ routeName }) => routeName).sort()).toEqual(withOwnBar);
});

test('every path that the app names leads somewhere', () => {
  const dead = Object.values(NAVIGATION_PATHS).filter((path) => follow(`/links/${path}`) === undefined);
  // A page of the web app alone, of which nothing is here.
  expect(dead).toEqual([NAVIGATION_PATHS.FORECAST]);
});

test.each([
  // What the household server writes into its news.
  ['dashboard/weekly-recap', 'shouldShowWeeklyRecapModal'],
  ['budget-exceeded/7', 'CategoryDetailContainer'],
  ['budget-exceeded/7?type=group', 'CategoryGroupDetailContainer'],
  ['budget-exceeded/7?type=group&month=2026-11-01', 'CategoryGroupDetailContainer'],
  ['plan', 'Budget'],
  ['settings/institutions', 'InstitutionSettingsScreen'],
  ['transactions/7', 'TransactionDetailScreen'],
  ['milestones/7', 'NetWorthMilestone'],
  // Web links, whose pages have other names here.
  ['/links/spending', 'CashFlow'],
  ['/links/plan', 'Budget'],
  ['/links/transactions?swipeToReview=true', 'RapidTransactionReviewScreen'],
  ['/settings/contact-support', 'ContactSupportScreen'],
  ['/advice/insight', 'AdviceScreen'],
  ['/investments/advanced/funds', 'Investments'],
])('%s asks for %s', (link, screen) => {
  expect(follow(link)).toBe(screen);
});
