import { useEffect } from 'react';
import { renameTab } from '@/navigation/tabTitles';
import { TabRoute } from '@common/constants/navigation';
import { useReportsFlag } from './reportsFlag';

/** Names the tab after what it opens. */
export function useReportsTabTitle() {
  const { isOn } = useReportsFlag();
  useEffect(() => renameTab(TabRoute.CashFlow, isOn ? 'Reports' : undefined), [isOn]);
}
