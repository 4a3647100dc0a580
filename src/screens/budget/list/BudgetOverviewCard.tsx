/*
 * Shows the month's totals in a card that folds, with tabs that choose which totals are seen.
 * Whether it is open comes from the persisted part of the store, and the tab from
 * `useBudgetOverviewTabManager`, so the card holds no state itself. The size of the system's text
 * decides where the tabs stand.
 */
import type { DateTime } from 'luxon';
import { memo } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { ChevronButton } from '@/components/kit/buttons/ChevronButton';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { QelText } from '@/components/qel/QelText';
import { useDispatch, useSelector } from '@/state/hooks';
import { getBudgetOverviewExpanded } from '@/state/persistentUi/selectors';
import { toggleBudgetSummaryVisibility } from '@/state/persistentUi/slice';
import type { BudgetSummarySection } from '@common/lib/budget/summary';
import { BudgetOverview } from '../components/BudgetOverview';
import { BUDGET_OVERVIEW_TABS, useBudgetOverviewTabManager } from '../useBudgetOverviewTabManager';

/**
 * The control wants a `title` where the tabs have a `label`. Built once, outside the component, so
 * the array is the same on each render.
 */
const OPTIONS = BUDGET_OVERVIEW_TABS.map(({ label, value }) => ({ title: label, value }));

type Props = { date: DateTime; data: readonly BudgetSummarySection[] };

/** The month's totals on top of the list. */
export const BudgetOverviewCard = memo(function BudgetOverviewCard({ date, data }: Props) {
  const dispatch = useDispatch();
  const isExpanded = useSelector(getBudgetOverviewExpanded);
  const { currentTab, changeTab } = useBudgetOverviewTabManager();
  // The tabs stand in place of the title where they have room for their words.
  const hasLargeText = useWindowDimensions().fontScale > 1.1;
  // One element for two places, of which only one is used at a time. At a font scale of 1 the tabs
  // stand in the header, and at 1.3 they move below it.
  const tabs = <SegmentedControl options={OPTIONS} value={currentTab} onChange={changeTab} />;

  // A folded card always shows its title in the header, as there is nothing for the tabs to
  // switch. With large text the title stays when the card is open too, and the tabs fold away with
  // the totals.
  return (
    <View className="mx-gutter mt-sm mb-2xs overflow-hidden rounded-lg bg-background-primary shadow-sm">
      <View className="min-h-13 flex-row items-center gap-0.5 px-sm">
        <ChevronButton
          withBorder
          accessibilityLabel="Overview"
          isGroupCollapsed={!isExpanded}
          onCollapseToggle={() => dispatch(toggleBudgetSummaryVisibility())}
        />
        {isExpanded && !hasLargeText ? (
          <View className="flex-1">{tabs}</View>
        ) : (
          <QelText size="sm" weight="medium" className="flex-1">
            Overview
          </QelText>
        )}
      </View>
      <ExpandableView expanded={isExpanded}>
        {hasLargeText && <View className="px-default pb-xs">{tabs}</View>}
        <BudgetOverview date={date} data={data} currentTab={currentTab} />
      </ExpandableView>
    </View>
  );
});
