import { Dimensions } from 'react-native';
import { getDashboardConfig } from '@/state/dashboard/selectors';
import { getStore } from '@/state/storeRef';
import { getWidgetOrder } from '@common/lib/dashboard/config';
import { DASHBOARD_WIDGETS, getCardsInView, getShownCards } from './widgets';

/** Fetches the cards that will be in view, going by the arrangement that this device saw last. */
export function preloadCards() {
  const { mobile } = getDashboardConfig(getStore().getState());
  const names = getShownCards(getWidgetOrder(mobile), mobile.widgets);
  for (const name of getCardsInView(names, Dimensions.get('window'))) {
    // A card that fails to load now tries again when it is drawn.
    DASHBOARD_WIDGETS[name].card.load().catch(() => undefined);
  }
}
