import type { DateTime } from 'luxon';
import { View } from 'react-native';
import { useToday } from '@/lib/hooks/useToday';
import { getBudgetOverviewDataForTab, type BudgetOverviewTab } from '@common/lib/budget/overview';
import type { BudgetSummarySection } from '@common/lib/budget/summary';
import { parseISODate } from '@common/lib/dates';
import { BudgetOverviewProgressBar } from './BudgetOverviewProgressBar';

type Props = {
  /** The first day of the month. */
  date: DateTime;
  data: readonly BudgetSummarySection[];
  currentTab: BudgetOverviewTab;
};

/** How much of the month has passed; nothing for any other month. */
function usePace(date: DateTime) {
  const now = parseISODate(useToday());
  return now.hasSame(date, 'month') ? now.day / now.daysInMonth! : undefined;
}

/** A bar for each total of the month. */
export function BudgetOverview({ date, data, currentTab }: Props) {
  const pace = usePace(date);
  return (
    <View className="gap-sm px-default pt-2xs pb-default">
      {getBudgetOverviewDataForTab(data, currentTab).map(({ id, name, hasPace, ...row }) => (
        <BudgetOverviewProgressBar key={id} title={name} tickPercent={hasPace ? pace : undefined} {...row} />
      ))}
    </View>
  );
}
