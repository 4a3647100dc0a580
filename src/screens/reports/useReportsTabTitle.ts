import { useEffect } from 'react';
import { renameTab } from '@/navigation/tabTitles';
import { TabRoute } from '@common/constants/navigation';
import { useReportsFlag } from './reportsFlag';

const nameTab = (hasReports: boolean) => renameTab(TabRoute.CashFlow, hasReports ? 'Reports' : undefined);

/** What most find there. A first start would otherwise rename the tab before their eyes. */
export const expectReports = () => nameTab(true);

/** Names the tab after what it opens. */
export function useReportsTabTitle() {
  const { isOn, isSplitReady } = useReportsFlag();
  useEffect(() => nameTab(isOn || !isSplitReady), [isOn, isSplitReady]);
}
