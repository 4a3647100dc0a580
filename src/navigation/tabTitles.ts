import type { TabRoute } from '@common/constants/navigation';
import { layer } from './layer/commands';
import { syncHistory } from './layer/history';
import { notifyViews, useLayerValue } from './layer/items';
import { TAB_INFO } from './tabs';

const newTitles = new Map<TabRoute, string>();

export const getTabTitle = (tab: TabRoute) => newTitles.get(tab) ?? TAB_INFO[tab].title;

export const useTabTitle = (tab: TabRoute) => useLayerValue(() => getTabTitle(tab));

/** Names a tab, its drawer item and its page in the browser after what it opens now. */
export function renameTab(tab: TabRoute, title = TAB_INFO[tab].title) {
  newTitles.set(tab, title);
  layer.mergeOptions(tab, { bottomTab: { text: title } });
  notifyViews();
  syncHistory();
}
