import { Dimensions } from 'react-native';
import { getDashboardConfig } from '@/state/dashboard/selectors';
import { getStore } from '@/state/storeRef';
import { getWidgetOrder } from '@common/lib/dashboard/config';
import { DASHBOARD_WIDGETS, getCardsInView, getShownCards } from './widgets';

/** The cards that will be in view, going by the arrangement that this device saw last. */
export function getFirstCards({ areWhole = false } = {}) {
  const { mobile } = getDashboardConfig(getStore().getState());
  const names = getShownCards(getWidgetOrder(mobile), mobile.widgets);
  return getCardsInView(names, { ...Dimensions.get('window'), areWhole }).map((name) => DASHBOARD_WIDGETS[name]);
}

export function preloadCards() {
  // A card that fails to load now tries again when it is drawn.
  for (const { card } of getFirstCards()) card.load().catch(() => undefined);
}
