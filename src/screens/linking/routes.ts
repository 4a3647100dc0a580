/*
 * Declares the screens for linking an institution as routes, each with its name, its title and its
 * header or gesture options. The screens are imported inside functions, so a module is loaded when
 * its route needs it and not when this one is read. That also keeps the imports from forming a
 * cycle at load time, as some of the screens import their next route from here. Other code
 * navigates by passing one of these constants with the props of its screen.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { disableGestures, hideBackButton, hideHeader } from '@/navigation/presets';

/**
 * The screen modules use named exports, so the `then` picks the component out of the module.
 * Renaming a component means changing it here too.
 */
export const LinkInstitutionSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/LinkInstitutionSelectScreen').then((m) => m.LinkInstitutionSelectScreen)),
  { routeName: 'LinkInstitutionSelectScreen', title: 'Add account' },
);

export const TopInstitutionGroupScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/TopInstitutionGroupScreen').then((m) => m.TopInstitutionGroupScreen)),
  { routeName: 'TopInstitutionGroupScreen' },
);

export const InstitutionSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./select/InstitutionSelectScreen').then((m) => m.InstitutionSelectScreen)),
  { routeName: 'InstitutionSelectScreen', title: 'Institution' },
);

/**
 * The sheet draws its own title and its "Done" button, so the navigator's header is hidden.
 */
export const InstitutionSelectDataProviderModalRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./select/InstitutionSelectDataProviderModal').then((m) => m.InstitutionSelectDataProviderModal),
  ),
  { routeName: 'InstitutionSelectDataProviderModal', options: hideHeader },
);

export const RequestNewInstitutionRoute = createNavigationRoute(
  lazyScreen(() => import('./select/RequestNewInstitution').then((m) => m.RequestNewInstitution)),
  { routeName: 'RequestNewInstitution', title: 'Request new connection', navBarStyle: 'white' },
);

export const EquityUnavailableScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/EquityUnavailableScreen').then((m) => m.EquityUnavailableScreen)),
  { routeName: 'EquityUnavailableScreen', backgroundColor: 'background.primary', title: 'Company equity' },
);

export const ImportDataScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./add/ImportDataScreen').then((m) => m.ImportDataScreen)),
  { routeName: 'ImportDataScreen', title: 'Import from CSV' },
);

export const StandInScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./standIn/StandInScreen').then((m) => m.StandInScreen)),
  { routeName: 'StandInScreen', title: 'Connect an institution', options: hideHeader },
);

export const HostedLinkScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./plaid/HostedLinkScreen').then((m) => m.HostedLinkScreen)),
  { routeName: 'HostedLinkScreen', title: 'Connect with Plaid' },
);

export const FinicityConnectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./finicity/FinicityConnectScreen').then((m) => m.FinicityConnectScreen)),
  { routeName: 'FinicityConnectScreen', title: 'Connect with Finicity', options: hideHeader },
);

/**
 * The header stays, but without a back button, unlike the Finicity screen, which hides the header
 * altogether.
 */
export const MXConnectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./mx/MXConnectScreen').then((m) => m.MXConnectScreen)),
  { routeName: 'MXConnectScreen', options: hideBackButton },
);

/** Neither can be left before it has come to its end. */
const LOCKED = { ...hideHeader, ...disableGestures };

/**
 * LOCKED takes away the header and the gestures, so this screen and the two after it have to offer
 * their own way on. Without one, the user would be stuck there.
 */
export const AddAccountCheckDuplicatesScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./result/AddAccountCheckDuplicatesScreen').then((m) => m.AddAccountCheckDuplicatesScreen)),
  {
    routeName: 'AddAccountCheckDuplicatesScreen',
    backgroundColor: 'background.primary',
    title: 'Existing accounts',
    options: LOCKED,
  },
);

export const LinkLoadingScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./result/LinkLoadingScreen').then((m) => m.LinkLoadingScreen)),
  {
    routeName: 'LinkLoadingScreen',
    backgroundColor: 'background.primary',
    title: 'Adding your accounts',
    options: LOCKED,
  },
);

export const LinkCompleteScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./result/LinkCompleteScreen').then((m) => m.LinkCompleteScreen)),
  {
    routeName: 'LinkCompleteScreen',
    title: 'Accounts added',
    backgroundColor: 'background.secondary',
    options: LOCKED,
  },
);

/**
 * Only the gestures are off here. The header stays, unlike on the locked screens.
 */
export const LinkInstitutionDataProviderFallbackScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./fallback/LinkInstitutionDataProviderFallbackScreen').then(
      (m) => m.LinkInstitutionDataProviderFallbackScreen,
    ),
  ),
  { routeName: 'LinkInstitutionDataProviderFallbackScreen', options: disableGestures },
);

/**
 * The one route here with a path, so a link can open it. The names after the colons are the
 * parameters that the screen gets: `accounts/add-account/PLAID/42` would give "PLAID" as
 * dataProvider and "42" as institutionId. As they come out of a URL, they are text that anyone can
 * type.
 */
export const DirectLinkInstitutionModalRoute = createNavigationRoute(
  lazyScreen(() => import('./fallback/DirectLinkInstitutionModal').then((m) => m.DirectLinkInstitutionModal)),
  {
    routeName: 'DirectLinkInstitutionModal',
    path: 'accounts/add-account/:dataProvider/:institutionId',
    title: 'Connect an institution',
    // With a size, a link shows it as a modal, which the end of the flow can close.
    ipadModalSize: 'medium',
    options: hideHeader,
  },
);
