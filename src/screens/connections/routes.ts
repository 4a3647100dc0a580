/*
 * Declares the routes of the connection screens, each pairing a lazily imported component with its
 * name and header options. The imports sit inside functions, so a component that needs a route, as
 * `CredentialCard` does, can import it without loading the screen behind it.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

export const InstitutionStatusContainerRoute = createNavigationRoute(
  lazyScreen(() => import('./InstitutionStatusContainer').then((m) => m.InstitutionStatusContainer)),
  { routeName: 'InstitutionStatus', title: 'Add Account' },
);

/**
 * The one route here that sets a `path` of its own.
 */
export const InstitutionSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./settings/InstitutionSettingsScreen').then((m) => m.InstitutionSettingsScreen)),
  { routeName: 'InstitutionSettingsScreen', path: 'settings/institutions', title: 'Institutions' },
);

export const UndeleteAccountConfirmationModalRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./settings/UndeleteAccountConfirmationModal').then((m) => m.UndeleteAccountConfirmationModal),
  ),
  { routeName: 'UndeleteAccountConfirmationModal', options: hideHeader, ipadModalSize: 'small' },
);

export const DeleteOrDisableCredentialConfirmationRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./ending/DeleteOrDisableCredentialConfirmation').then((m) => m.DeleteOrDisableCredentialConfirmation),
  ),
  { routeName: 'DeleteOrDisableCredentialConfirmation', title: 'Delete connection', navBarStyle: 'white' },
);

/**
 * Its params include the function `openDataProvider`, which an address couldn't carry, so it is
 * opened from code with `push`.
 */
export const AccountConnectionStatusDetailsScreenRoute = createNavigationRoute(
  lazyScreen(() =>
    import('./repair/AccountConnectionStatusDetailsScreen').then((m) => m.AccountConnectionStatusDetailsScreen),
  ),
  { routeName: 'AccountConnectionStatusDetailsScreen', title: 'Connection details' },
);

/**
 * Has to be given the rated account; `onAbandoned` is optional.
 */
export const ConnectionFeedbackModalRoute = createNavigationRoute(
  lazyScreen(() => import('./feedback/ConnectionFeedbackModal').then((m) => m.ConnectionFeedbackModal)),
  { routeName: 'ConnectionFeedbackModal', options: hideHeader },
);
