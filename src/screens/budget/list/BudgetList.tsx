import type { DateTime } from 'luxon';
import { useDeferredValue, useMemo, useState } from 'react';
import { FlatList, RefreshControl } from 'react-native';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { useTheme } from '@/theme/useTheme';
import type { DisplayBudget, DisplayBudgetGroup } from '@common/lib/budget/displayTypes';
import type { BudgetSummarySection } from '@common/lib/budget/summary';
import { BudgetOverviewCard } from './BudgetOverviewCard';
import { BudgetSection } from './BudgetSection';

type Props = {
  budget: DisplayBudget;
  /** The first day of the month. */
  date: DateTime;
  summaryData: readonly BudgetSummarySection[];
  isFlexBudgeting: boolean;
  isSavingsGoalsEnabled: boolean;
  isRefreshing: boolean;
  onRefresh: () => void;
};

/** Income, expenses, goals and debts. The first section of each type carries its title. */
const toSections = ({ displayTypes, goalsSections, debtPaydownSections }: DisplayBudget): DisplayBudgetGroup[] => [
  ...displayTypes.flatMap(({ title, displayGroups }) =>
    displayGroups.map((group, index) => (index === 0 ? { ...group, sectionTitle: title } : group)),
  ),
  ...goalsSections,
  ...debtPaydownSections,
];

export function BudgetList({ budget, date, summaryData, isRefreshing, onRefresh, ...flags }: Props) {
  const { color } = useTheme().variables;
  const sections = useMemo(() => toSections(budget), [budget]);
  // The rows are the costly part, so at first the totals above them show alone.
  const areRowsDue = useDeferredValue(true, false);
  const [unfolded, setUnfolded] = useState<Partial<Record<string, boolean>>>({});
  const toggleUnbudgeted = useStableCallback((id: string) =>
    setUnfolded((current) => ({ ...current, [id]: !current[id] })),
  );

  return (
    <FlatList
      data={areRowsDue ? sections : []}
      keyExtractor={({ id }) => id}
      contentContainerClassName="pb-2xl"
      contentContainerStyle={PAGE_COLUMN}
      keyboardShouldPersistTaps="handled"
      initialNumToRender={3}
      refreshControl={
        <RefreshControl refreshing={isRefreshing} onRefresh={onRefresh} tintColor={color.content.primary} />
      }
      ListHeaderComponent={<BudgetOverviewCard date={date} data={summaryData} />}
      renderItem={({ item: section }) => (
        <BudgetSection
          section={section}
          month={budget.startDate}
          {...flags}
          showsUnbudgeted={!!unfolded[section.id]}
          onToggleUnbudgeted={toggleUnbudgeted}
        />
      )}
    />
  );
}
