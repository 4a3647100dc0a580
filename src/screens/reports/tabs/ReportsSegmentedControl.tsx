/*
 * Lets the reader switch between the three reports, within the width of the page's column. It
 * holds no state: the parent passes the active tab and must answer `onTabChange` with a new one.
 */
import { View } from 'react-native';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import type { ReportTab } from '../saved/viewState';

/**
 * Shown in this order.
 */
const OPTIONS: { title: string; value: ReportTab }[] = [
  { title: 'Cash Flow', value: 'cashFlow' },
  { title: 'Spending', value: 'spending' },
  { title: 'Income', value: 'income' },
];

type Props = { activeTab: ReportTab; onTabChange: (tab: ReportTab) => void };

export function ReportsSegmentedControl({ activeTab, onTabChange }: Props) {
  return (
    <View className="px-gutter pt-xs" style={PAGE_COLUMN}>
      <SegmentedControl background="base" options={OPTIONS} value={activeTab} onChange={onTabChange} />
    </View>
  );
}
