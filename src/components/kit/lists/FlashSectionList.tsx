import { FlashList, type FlashListProps, type FlashListRef, type ListRenderItemInfo } from '@shopify/flash-list';
import { attempt } from 'es-toolkit';
import {
  memo,
  useCallback,
  useMemo,
  useRef,
  useState,
  type ComponentRef,
  type ReactElement,
  type Ref,
  type RefObject,
} from 'react';
import {
  Platform,
  RefreshControl,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  type ViewProps,
} from 'react-native';
import { mergeRefs } from '@/components/qel/compound/mergeRefs';
import { useEndInset } from '@/navigation/useBottomInset';
import { useKeptPlace } from '@/navigation/useKeptPlace';
import { useScrollToTop } from '@/navigation/useScrollToTop';
import { useRowOrder } from '@/platform/rowOrder';
import { useTheme } from '@/theme/useTheme';
import { flattenSections, isHeaderItem, type FlatItem, type HeaderItem, type ListSection } from './flattenSections';

const END_REACHED_THRESHOLD = 0.3;

// Rows never arrive above the visible ones, and a new filter must start at the top.
const FREE_POSITION = { disabled: true };

/** The browser lays out the page after each step of the first drawing, so there it takes few. */
const FIRST_DRAWING = Platform.select({ web: { initialDrawBatchSize: 20 } });

const STICKY_HEADERS = { useNativeDriver: Platform.OS !== 'web' };

type PassedOn =
  | 'keyExtractor'
  | 'onScrollBeginDrag'
  | 'onEndReachedThreshold'
  | 'drawDistance'
  | 'ListHeaderComponent'
  | 'ListEmptyComponent'
  | 'ListFooterComponent'
  | 'contentInsetAdjustmentBehavior'
  | 'keyboardShouldPersistTaps'
  | 'renderScrollComponent'
  | 'scrollEnabled'
  | 'nestedScrollEnabled'
  | 'contentContainerStyle'
  | 'testID';

export type FlashSectionListRef<Section extends ListSection> = FlashListRef<FlatItem<Section>>;

type Props<Section extends ListSection> = Pick<FlashListProps<FlatItem<Section>>, PassedOn> & {
  sections?: readonly Section[];
  /** `index` counts the headers too. */
  renderItem: (item: Section['data'][number], index: number) => ReactElement;
  renderSectionHeader: (header: HeaderItem<Section>) => ReactElement;
  listRef?: Ref<FlashSectionListRef<Section>>;
  onRefresh?: () => void;
  refreshing?: boolean;
  refreshControlColor?: string;
  hasNextPage?: boolean;
  onRequestNextPage?: () => void;
  stickySectionHeadersEnabled?: boolean;
};

const getItemType = (item: { id: string }) => (isHeaderItem(item) ? 'sectionHeader' : 'row');

type CellProps = ViewProps & { index: number; ref: RefObject<ComponentRef<typeof View> | null> };

/** A browser reports a size a moment late. If the list has shrunk past that row by then, the library throws. */
function Cell({ onLayout, index, ...props }: CellProps) {
  useRowOrder(props.ref, index);
  // In a browser, a row that gets the focus is scrolled into view, which must not end beneath the pinned header.
  return (
    <View className="web:**:scroll-mt-12" {...props} onLayout={(event) => void attempt(() => onLayout?.(event))} />
  );
}

/**
 * Tells when the list's header has been scrolled away. The list itself takes a header that grows, as when a report's
 * table arrives, for a scroll, and would pin a section's header over it.
 */
function useListHeader(Header: FlashListProps<unknown>['ListHeaderComponent']) {
  const [isBelowHeader, setIsBelowHeader] = useState(false);
  const place = useRef({ scrolled: 0, headerHeight: 0 });

  function update(changes: Partial<typeof place.current>) {
    const { scrolled, headerHeight } = Object.assign(place.current, changes);
    setIsBelowHeader(scrolled > 0 && scrolled >= Math.floor(headerHeight));
  }

  return {
    isBelowHeader,
    header: Header && (
      <View onLayout={({ nativeEvent }) => update({ headerHeight: nativeEvent.layout.height })}>
        {typeof Header === 'function' ? <Header /> : Header}
      </View>
    ),
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
      update({ scrolled: nativeEvent.contentOffset.y }),
  };
}

/** Sections on the recycling list, which has none of its own. */
export function FlashSectionList<Section extends ListSection>({
  sections,
  renderItem,
  renderSectionHeader,
  listRef,
  onRefresh,
  refreshing = false,
  refreshControlColor,
  hasNextPage,
  onRequestNextPage,
  stickySectionHeadersEnabled = true,
  contentInsetAdjustmentBehavior = 'always',
  contentContainerStyle,
  ListHeaderComponent,
  ...listProps
}: Props<Section>) {
  const { color, variables } = useTheme();
  const bottomInset = useEndInset();
  const { items, headerIndices } = useMemo(() => flattenSections(sections), [sections]);
  const { isBelowHeader, header, onScroll } = useListHeader(ListHeaderComponent);
  const list = useRef<FlashSectionListRef<Section>>(null);
  const ref = useMemo(() => mergeRefs(list, listRef), [listRef]);
  useScrollToTop(() => list.current);
  useKeptPlace(() => list.current);

  const renderFlatItem = useCallback(
    ({ item, index, target }: ListRenderItemInfo<FlatItem<Section>>) => {
      if (!isHeaderItem<Section>(item)) return renderItem(item, index);
      // In a browser, the row that the pinned copy covers is read too.
      const isCopy = Platform.OS === 'web' && target === 'StickyHeader';
      return isCopy ? <View aria-hidden>{renderSectionHeader(item)}</View> : renderSectionHeader(item);
    },
    [renderItem, renderSectionHeader],
  );

  return (
    <FlashList
      keyboardShouldPersistTaps="always"
      // The browser counts every scroll as a drag, also the one that a search result causes while typing.
      keyboardDismissMode={Platform.OS === 'web' ? 'none' : 'on-drag'}
      onEndReachedThreshold={END_REACHED_THRESHOLD}
      {...listProps}
      ref={ref}
      data={items}
      renderItem={renderFlatItem}
      getItemType={getItemType}
      CellRendererComponent={Cell}
      stickyHeaderIndices={stickySectionHeadersEnabled && isBelowHeader ? headerIndices : undefined}
      stickyHeaderConfig={STICKY_HEADERS}
      ListHeaderComponent={header}
      onScroll={onScroll}
      maintainVisibleContentPosition={FREE_POSITION}
      overrideProps={FIRST_DRAWING}
      onEndReached={hasNextPage ? onRequestNextPage : undefined}
      // An iPhone keeps the last row clear of the home indicator by itself.
      contentContainerStyle={[contentContainerStyle, Platform.OS === 'android' && { paddingBottom: bottomInset }]}
      contentInsetAdjustmentBehavior={items.length > 0 ? contentInsetAdjustmentBehavior : 'never'}
      refreshControl={
        onRefresh && (
          <RefreshControl
            refreshing={refreshing}
            onRefresh={onRefresh}
            tintColor={refreshControlColor ?? variables.color.content.primary}
            colors={[color.navy]}
          />
        )
      }
    />
  );
}

export const FlashSectionListConnected = memo(FlashSectionList) as typeof FlashSectionList;
