/*
 * Lists the groups of a month's budget below its totals, as one flat list of sections.
 * `toSections` flattens the budget, and `useLeftPlace` restores the scroll position from the store
 * and writes it back while the user scrolls. That position also decides how the list starts: at
 * the top the rows may come a moment later, but further down they must be there at once. Which
 * sections show their unbudgeted categories is kept here, by section id.
 */
import { debounce } from 'es-toolkit';
import type { DateTime } from 'luxon';
import { useDeferredValue, useLayoutEffect, useMemo, useRef, useState, type ComponentRef } from 'react';
import { FlatList, RefreshControl, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useScrollToTop } from '@/navigation/useScrollToTop';
import { useDispatch, useSelector } from '@/state/hooks';
import { getBudgetListOffset } from '@/state/persistentUi/selectors';
import { setBudgetListOffset } from '@/state/persistentUi/slice';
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

/** The list opens where it was left, at the next start too. */
function useLeftPlace() {
  const dispatch = useDispatch();
  // Keeps the offset of the first render. Scrolling changes the stored one, but must not change
  // the place where the list is told to open.
  const [offset] = useState(useSelector(getBudgetListOffset));
  const list = useRef<ComponentRef<typeof FlatList<DisplayBudgetGroup>>>(null);
  useScrollToTop(() => list.current);
  // A browser knows no `contentOffset`.
  useLayoutEffect(() => list.current?.scrollToOffset({ offset, animated: false }), [offset]);

  // Waits until no scroll event has come for 300 ms, so one movement leads to one write. The
  // offset is stored in whole points: 412.6 becomes 413. The memo matters, as a new debounced
  // function on each render would lose track of the pending call of the last one.
  const keep = useMemo(() => debounce((y: number) => dispatch(setBudgetListOffset(Math.round(y))), 300), [dispatch]);
  return {
    isBelowTop: offset > 0,
    placeProps: {
      ref: list,
      contentOffset: { x: 0, y: offset },
      scrollEventThrottle: 100,
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => keep(nativeEvent.contentOffset.y),
    },
  };
}

/**
 * `flags` holds the two remaining props, which go to each section as they are.
 */
export function BudgetList({ budget, date, summaryData, isRefreshing, onRefresh, ...flags }: Props) {
  const { color } = useTheme().variables;
  const sections = useMemo(() => toSections(budget), [budget]);
  // The rows are the costly part, so at first the totals above them show alone.
  const { isBelowTop, placeProps } = useLeftPlace();
  // The first render gets `isBelowTop`, and React then renders again with true. Left at offset 0,
  // the list starts empty and fills right after. Left at 800, it has its rows from the start,
  // since an empty list would be too short to scroll there.
  const areRowsDue = useDeferredValue(true, isBelowTop);
  // An id that is missing counts as folded, so every section starts that way.
  const [unfolded, setUnfolded] = useState<Partial<Record<string, boolean>>>({});
  const toggleUnbudgeted = useStableCallback((id: string) =>
    setUnfolded((current) => ({ ...current, [id]: !current[id] })),
  );

  // When the list opens further down, all sections belong to the first batch, so that the content
  // is tall enough for the stored offset. At the top three are enough.
  return (
    <FlatList
      {...placeProps}
      data={areRowsDue ? sections : []}
      keyExtractor={({ id }) => id}
      contentContainerClassName="pb-2xl"
      contentContainerStyle={PAGE_COLUMN}
      keyboardShouldPersistTaps="handled"
      initialNumToRender={isBelowTop ? sections.length : 3}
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
