/*
 * Registers the tag screens and the delete confirmation as routes that other code opens by
 * reference. The three screens load on demand, while the confirmation is imported along with the
 * routes.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';
import { DeleteTagConfirmationModal } from './DeleteTagConfirmationModal';

export const TagSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./TagSettingsScreen').then((m) => m.TagSettingsScreen)),
  { routeName: 'TagSettingsScreen', path: 'settings/tags', title: 'Tags' },
);

export const UpsertTagScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./UpsertTagScreen').then((m) => m.UpsertTagScreen)),
  { routeName: 'UpsertTagScreen', ipadModalSize: 'small' },
);

/**
 * The import must stay inside the callback: this screen uses `useAddTag`, which imports this
 * module, so a static import would close a cycle.
 */
export const TransactionTagsListSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./TransactionTagsListSelectScreen').then((m) => m.TransactionTagsListSelectScreen)),
  { routeName: 'TransactionTagsListSelectScreen' },
);

// Not loaded on demand: closed before its body had arrived, it would never answer its caller.
export const DeleteTagConfirmationModalRoute = createNavigationRoute(DeleteTagConfirmationModal, {
  routeName: 'DeleteTagConfirmationModal',
  options: hideHeader,
  ipadModalSize: 'small',
});
