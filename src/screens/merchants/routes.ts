/*
 * Ties each merchant screen to a route that other code can push or open. The imports sit inside
 * functions, so a screen's module is loaded only when lazyScreen calls for it. Only the list and
 * the selection have a path; the others are given by route name alone.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const MerchantsListScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./MerchantsListScreen').then((m) => m.MerchantsListScreen)),
  { routeName: 'MerchantsListScreen', path: 'settings/merchants', title: 'Merchants' },
);

export const MerchantDetailContainerRoute = createNavigationRoute(
  lazyScreen(() => import('./MerchantDetailContainer').then((m) => m.MerchantDetailContainer)),
  { routeName: 'MerchantDetailContainer' },
);

export const EditMerchantScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./EditMerchantScreen').then((m) => m.EditMerchantScreen)),
  { routeName: 'EditMerchant', title: 'Edit merchant' },
);

/**
 * useDeleteMerchant pushes this with the merchant's counts and an onConfirm that takes the
 * successor's id.
 */
export const DeleteMerchantScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./DeleteMerchantScreen').then((m) => m.DeleteMerchantScreen)),
  { routeName: 'DeleteMerchant', title: 'Delete merchant' },
);

export const MerchantSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./MerchantSelectScreen').then((m) => m.MerchantSelectScreen)),
  { routeName: 'MerchantSelectScreen', path: 'merchantSelect', title: 'Select a merchant' },
);
