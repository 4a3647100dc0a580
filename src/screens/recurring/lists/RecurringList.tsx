/*
 * Lists a month's recurring items in sections by status, each closed by its totals for income,
 * credit cards and expenses. Groups from the query become sections, and the collapsed map in the
 * store then empties the rows of those that are folded. A chevron press dispatches the toggle, the
 * selector gives a new map, and the sections are worked out again. Dimming wraps headings, rows
 * and totals one by one, so the list's own header and footer stay at full strength.
 */
import { upperFirst } from 'es-toolkit';
import { memo, useMemo, type ReactElement } from 'react';
import { RefreshControl, View } from 'react-native';
import { ChevronButton } from '@/components/kit/buttons/ChevronButton';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { SectionList } from '@/components/kit/lists/SectionList';
import { QelText } from '@/components/qel/QelText';
import { formatTransactionAmount } from '@/screens/transactions/transactionAmounts';
import { useDispatch, useSelector } from '@/state/hooks';
import { getCollapsedGroupsMap } from '@/state/recurring/selectors';
import { toggleCollapsedRecurringGroup } from '@/state/recurring/slice';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { useTheme } from '@/theme/useTheme';
import type { Common_GetAggregatedRecurringItemsQuery } from '@common/generated/graphql';
import type { CalendarItem } from '../calendar/useRecurringMonth';
import { CalendarItemRow } from '../components/CalendarItemRow';
import type { ItemHandlers } from '../components/useItemHandlers';
import { ListCardHeader, ListCardRow } from './ListCard';

type StatusGroup = Common_GetAggregatedRecurringItemsQuery['aggregatedRecurringItems']['groups'][number];

interface Section {
  /**
   * The group's status, under which the store remembers a fold. It is empty for a group without a
   * status, which gets no heading and so no chevron; its first row then takes over the top of the
   * card.
   */
  key: string;
  title: string;
  data: CalendarItem[];
  summary: StatusGroup['summary'];
}

/**
 * A status 'upcoming' gives the key 'upcoming' and the title 'Upcoming'. The key keeps the raw
 * status because the collapsed map is looked up by it.
 */
const toSection = ({ groupBy, results, summary }: StatusGroup): Section => ({
  key: groupBy.status ?? '',
  title: upperFirst(groupBy.status ?? ''),
  data: results,
  summary,
});

/**
 * Income keeps its sign and turns to the success colour only above zero. The other amounts are
 * forced negative, so 120 and -120 both read as -120, whichever sign the summary carries.
 */
function SummaryItem({ label, amount, isIncome }: { label: string; amount: number; isIncome?: boolean }) {
  return (
    <View accessible>
      <QelText size="sm" weight="medium" color="secondary">
        {label}
      </QelText>
      <QelText weight="medium" color={isIncome && amount > 0 ? 'success' : 'primary'} className="tabular-nums">
        {formatTransactionAmount(isIncome ? amount : -Math.abs(amount))}
      </QelText>
    </View>
  );
}

/**
 * The title is lowered again to stand inside a phrase: 'Upcoming' becomes 'Total upcoming'.
 */
function SectionTotals({ title, summary: { income, creditCard, expense } }: Pick<Section, 'title' | 'summary'>) {
  return (
    <View className="mx-gutter mb-default rounded-b-lg bg-background-primary p-sm">
      <View className="gap-xs rounded-md bg-background-secondary px-default py-sm">
        <QelText size="sm" weight="medium">{`Total ${title.toLowerCase()}`}</QelText>
        <View className="flex-row flex-wrap justify-between gap-default">
          <SummaryItem isIncome label="Income" amount={income.total} />
          <SummaryItem label="Credit Cards" amount={creditCard.total} />
          <SummaryItem label="Expenses" amount={expense.total} />
        </View>
      </View>
    </View>
  );
}

interface Props {
  handlers: ItemHandlers;
  /** In their order. */
  groups: readonly StatusGroup[];
  /**
   * The component is memoized on a shallow comparison, so elements such as this one, and the
   * handlers, spare a redraw only while the caller passes the same ones again.
   */
  header: ReactElement;
  footer?: ReactElement;
  empty: ReactElement;
  /** The groups are about to be replaced, or samples. */
  isDimmed: boolean;
  scrollEnabled: boolean;
  isRefreshing: boolean;
  onRefresh: () => void;
}

/** A month's items by their status, each status with its totals. */
export const RecurringList = memo(function RecurringList({ groups, header, footer, empty, isDimmed, ...props }: Props) {
  const dispatch = useDispatch();
  const { color } = useTheme().variables;
  const collapsed = useSelector(getCollapsedGroupsMap);
  // The order of the steps matters. Groups without results are dropped first, and folding empties
  // the data only afterwards, so a folded section keeps its heading, its chevron and its totals.
  // Were the filter last, a folded section would vanish with no way to open it. The spread makes a
  // copy, which leaves the query's own results untouched.
  const sections = useMemo(
    () =>
      groups
        .filter(({ results }) => results.length > 0)
        .map(toSection)
        .map((section) => (collapsed[section.key] ? { ...section, data: [] } : section)),
    [groups, collapsed],
  );

  return (
    <SectionList<CalendarItem, Section>
      contentContainerStyle={PAGE_COLUMN}
      sections={sections}
      // By their place, so that another month's items are drawn in the rows that are there.
      keyExtractor={(_, index) => String(index)}
      stickySectionHeadersEnabled={false}
      initialNumToRender={8}
      windowSize={5}
      scrollEnabled={props.scrollEnabled}
      ListHeaderComponent={header}
      ListFooterComponent={footer}
      ListEmptyComponent={empty}
      refreshControl={
        <RefreshControl refreshing={props.isRefreshing} onRefresh={props.onRefresh} tintColor={color.content.primary} />
      }
      renderSectionHeader={({ section: { key, title } }) =>
        key ? (
          <Dimmed disabled={isDimmed}>
            <ListCardHeader
              title={title}
              left={
                <ChevronButton
                  withBorder
                  isGroupCollapsed={!!collapsed[key]}
                  accessibilityLabel={`${collapsed[key] ? 'Expand' : 'Collapse'} ${key}`}
                  onCollapseToggle={() => dispatch(toggleCollapsedRecurringGroup(key))}
                />
              }
            />
          </Dimmed>
        ) : null
      }
      renderItem={({ item, index, section }) => (
        <Dimmed disabled={isDimmed}>
          <ListCardRow isFirst={!section.key && index === 0}>
            <CalendarItemRow item={item} handlers={props.handlers} hideTopBorder={!section.key && index === 0} />
          </ListCardRow>
        </Dimmed>
      )}
      renderSectionFooter={({ section: { title, summary } }) => (
        <Dimmed disabled={isDimmed}>
          <SectionTotals title={title} summary={summary} />
        </Dimmed>
      )}
    />
  );
});
