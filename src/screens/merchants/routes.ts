import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { transparentHeader } from '@/navigation/presets';

export const SelectMerchantScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./SelectMerchantScreen').then((m) => m.SelectMerchantScreen)),
  { routeName: 'SelectMerchant', navBarStyle: 'white', options: transparentHeader },
);
