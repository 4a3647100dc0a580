import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';

export const MerchantsListScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./MerchantsListScreen').then((m) => m.MerchantsListScreen)),
  {
    routeName: 'MerchantsListScreen',
    path: 'settings/merchants',
    title: 'Merchants',
    backgroundColor: 'background.page',
  },
);

export const MerchantDetailContainerRoute = createNavigationRoute(
  lazyScreen(() => import('./MerchantDetailContainer').then((m) => m.MerchantDetailContainer)),
  { routeName: 'MerchantDetailContainer', backgroundColor: 'background.page' },
);

export const EditMerchantScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./EditMerchantScreen').then((m) => m.EditMerchantScreen)),
  { routeName: 'EditMerchant', title: 'Edit merchant', backgroundColor: 'background.page' },
);

export const DeleteMerchantScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./DeleteMerchantScreen').then((m) => m.DeleteMerchantScreen)),
  { routeName: 'DeleteMerchant', title: 'Delete merchant', backgroundColor: 'background.page' },
);

export const MerchantSelectScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./MerchantSelectScreen').then((m) => m.MerchantSelectScreen)),
  {
    routeName: 'MerchantSelectScreen',
    path: 'merchantSelect',
    title: 'Select a merchant',
    backgroundColor: 'background.page',
  },
);
