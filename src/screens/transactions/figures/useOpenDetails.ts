import { useNavigation } from '@/navigation/useNavigation';
import type { RouteProps } from '@/navigation/namedRoutes';
import type { Subject } from './findDetailsOfFigure';

/** Gives the function that opens the details of a category, a group or a merchant. */
export function useOpenDetails() {
  const { navigateToRouteName } = useNavigation();
  return ({ kind, id }: Subject, props?: Omit<RouteProps['MerchantDetailContainer'], 'merchantId'>) => {
    if (kind === 'categories') navigateToRouteName('CategoryDetailContainer', { ...props, categoryId: id });
    else if (kind === 'categoryGroups')
      navigateToRouteName('CategoryGroupDetailContainer', { ...props, categoryGroupId: id });
    else navigateToRouteName('MerchantDetailContainer', { ...props, merchantId: id });
  };
}
