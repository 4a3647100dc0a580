/*
 * Draws the recurring streams as one scrolling list of cards. The items and the grouping go
 * through getStreamSections, and each section that comes back gets a heading with its title and
 * item count, then a row per item. The list holds no state of its own: order, grouping and the
 * refresh flag come in as props, and presses go back out through the caller's handlers.
 */
import { useMemo, type ReactElement } from 'react';
import { RefreshControl } from 'react-native';
import { SectionList } from '@/components/kit/lists/SectionList';
import { QelText } from '@/components/qel/QelText';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import type { Maybe } from '@common/lib/guards';
import { getFrequencyLabel } from '@common/lib/recurring/frequencies';
import { RecurringItem } from '../components/RecurringItem';
import { canOpenStream, type ItemHandlers } from '../components/useItemHandlers';
import { ListCardHeader, ListCardRow } from './ListCard';
import { getStreamSections, type StreamItem, type StreamSection } from './streamSections';

interface Props extends Pick<ItemHandlers, 'onPressStream' | 'onOpenActions'> {
  /** In their order. */
  items: readonly StreamItem[];
  groupBy: Maybe<string>;
  footer: ReactElement;
  empty: ReactElement;
  isRefreshing: boolean;
  onRefresh: () => void;
}

/**
 * Gets the list's whole props spread over it, but reads just the grouping and the two handlers.
 * isLast counts within the section, so in a section of three it is true at index 2.
 */
function StreamRow({
  item,
  groupBy,
  isLast,
  onPressStream,
  onOpenActions,
}: Props & { item: StreamItem; isLast: boolean }) {
  // A stream without a next forecast passes neither amount nor date. A canceled bill loses its
  // credit report mark, which needs an active stream. Where canOpenStream refuses, onPress is left
  // undefined while a long press still opens the actions.
  const { stream, category, nextForecastedTransaction: next } = item;
  return (
    <ListCardRow isLast={isLast}>
      <RecurringItem
        name={stream.name}
        // What the heading says already isn't repeated.
        frequency={groupBy === 'frequency' ? category?.name : getFrequencyLabel(stream.frequency)}
        logoUrl={stream.logoUrl}
        amount={next?.amount}
        isApproximate={stream.isApproximate}
        date={next?.date}
        isActive={stream.isActive}
        hasCreditReportLiabilityAccount={!!stream.creditReportLiabilityAccount && stream.isActive}
        onPress={canOpenStream(stream) ? () => onPressStream(stream) : undefined}
        onLongPress={() => onOpenActions(item)}
      />
    </ListCardRow>
  );
}

/** Every stream, under the headings of the chosen grouping. */
export function RecurringAllList(props: Props) {
  const { items, groupBy } = props;
  const { color } = useTheme().variables;
  // Regroups only for a new items array or grouping, so an array changed in place would leave the
  // old sections standing.
  const sections = useMemo(() => getStreamSections(items, groupBy), [items, groupBy]);

  return (
    <SectionList<StreamItem, StreamSection>
      sections={sections}
      keyExtractor={({ stream }) => stream.id}
      stickySectionHeadersEnabled={false}
      initialNumToRender={12}
      contentContainerStyle={[PAGE_COLUMN, { paddingTop: spacePx.gutter }]}
      ListFooterComponent={props.footer}
      ListEmptyComponent={props.empty}
      refreshControl={
        <RefreshControl refreshing={props.isRefreshing} onRefresh={props.onRefresh} tintColor={color.content.primary} />
      }
      renderSectionHeader={({ section: { title, data } }) => (
        <ListCardHeader
          title={title}
          right={
            <QelText size="sm" color="secondary">
              {data.length}
            </QelText>
          }
        />
      )}
      renderItem={({ item, index, section }) => (
        <StreamRow {...props} item={item} isLast={index === section.data.length - 1} />
      )}
    />
  );
}
