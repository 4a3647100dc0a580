/*
 * Draws a sideways scrolling bar chart as an inverted list, so index 0, the newest bar, sits at
 * the right end and higher indices run left into the past. The sections are flattened into bars
 * and dividers, and the list's reports of what is visible feed back into state. That state picks
 * the bars from which the caller works out a domain, and the resulting range goes to the cells and
 * separators alike.
 */
import { useCallback, useMemo, useState, type ReactNode } from 'react';
import { FlatList, useWindowDimensions, View, type FlatListProps, type StyleProp, type ViewStyle } from 'react-native';
import { passOnVerticalWheel } from '@/platform/wheel';
import { isNotNil } from '@common/lib/guards';
import { BarCell, type BarCellOptions } from './BarCell';
import {
  getItemLayout,
  getListDataFromSections,
  isBarItem,
  ITEM_WIDTH_PT,
  type BarChartItem,
  type BarItem,
  type BarSection,
  type DividerItem,
} from './barChartItems';
import { WIDTH_PT } from './BarChartSeparator';
import type { BarRange } from './barGeometry';

/**
 * Kept outside the component because FlatList doesn't support a viewability config that changes
 * between renders.
 */
const VIEWABILITY = { itemVisiblePercentThreshold: 50 };

type BarOf<Section extends BarSection> = Section['data'][number];

/** `before` is the newer section, to the right of the divider. */
type SeparatorRenderArgs<Section> = { before: Section; after: Section; item: DividerItem; range?: BarRange };

export type HorizontalScrollBarChartProps<Section extends BarSection> = BarCellOptions<BarOf<Section>> &
  Omit<FlatListProps<BarChartItem<BarOf<Section>>>, 'data' | 'renderItem' | 'style'> & {
    /** Newest first, and so are the bars of each. */
    sections: readonly Section[];
    activeItemKey?: string;
    renderSectionSeparator?: (args: SeparatorRenderArgs<Section>) => ReactNode;
    /**
     * Sets both the drawn width of a divider and the width used to compute offsets, which must
     * agree or later cells land in the wrong place.
     */
    sectionSeparatorWidth?: number;
    /** The domain follows the bars in view. */
    dynamicDomain?: boolean;
    /**
     * Gets bars without dividers, possibly an empty array, and runs on each render of the chart.
     */
    onCalculateDomain?: (items: BarItem<BarOf<Section>>[]) => BarRange;
    /** Give it a height. */
    style?: StyleProp<ViewStyle>;
  };

/** One bar for each period, the newest at the right end. Callers draw the bars. */
export function HorizontalScrollBarChart<Section extends BarSection>({
  sections,
  activeItemKey,
  renderBar,
  renderItemFooter,
  renderSectionSeparator,
  sectionSeparatorWidth = WIDTH_PT,
  dynamicDomain,
  onCalculateDomain,
  getItemAccessibilityLabel,
  onPressItem,
  onPressInItem,
  onPressOutItem,
  delayPressIn,
  disabled,
  style,
  ...listProps
}: HorizontalScrollBarChartProps<Section>) {
  const items = useMemo(() => getListDataFromSections<BarOf<Section>>(sections), [sections]);
  const layOutItem = useMemo(() => getItemLayout(sectionSeparatorWidth), [sectionSeparatorWidth]);

  // Until the list has reported, as many bars count as in view as the window holds.
  const fittingCount = Math.ceil(useWindowDimensions().width / ITEM_WIDTH_PT);
  // Only the first render uses this start value. With cells of 40 points, say, a window of 390
  // gives ceil(9.75) = 10, so indices 0 to 9.
  const [inView, setInView] = useState({ first: 0, last: fittingCount - 1 });
  // The empty dependency list keeps one identity, since FlatList rejects a handler that changes on
  // the fly.
  const trackItemsInView = useCallback(({ viewableItems }: { viewableItems: { index?: number | null }[] }) => {
    const indices = viewableItems.map(({ index }) => index).filter(isNotNil);
    // An empty report keeps the former span; `Math.min()` of nothing would give Infinity.
    if (indices.length > 0) setInView({ first: Math.min(...indices), last: Math.max(...indices) });
  }, []);

  // The indices count dividers too, so the slice comes before the bars are filtered out. The end
  // of `slice` is exclusive: 3 to 7 in view becomes `slice(3, 8)`.
  const domainItems = dynamicDomain ? items.slice(inView.first, inView.last + 1) : items;
  const range = onCalculateDomain?.(domainItems.filter(isBarItem));

  function drawDivider(item: DividerItem) {
    const [before, after] = [sections[item.beforeSectionIndex], sections[item.afterSectionIndex]];
    return (
      <View className="h-full" style={{ width: sectionSeparatorWidth }}>
        {before && after && renderSectionSeparator?.({ before, after, item, range })}
      </View>
    );
  }

  const cellOptions = {
    renderBar,
    renderItemFooter,
    getItemAccessibilityLabel,
    onPressItem,
    onPressInItem,
    onPressOutItem,
    delayPressIn,
    disabled,
  };

  // Newest first means the older neighbour is at `index + 1`; beside a section's edge it is a
  // divider. `listProps` comes last and wins, so a caller's own `onViewableItemsChanged` replaces
  // the tracking behind `dynamicDomain`.
  return (
    <View ref={passOnVerticalWheel} style={style}>
      <FlatList
        horizontal
        inverted
        style={{ height: '100%' }}
        showsHorizontalScrollIndicator={false}
        data={items}
        keyExtractor={({ key }) => key}
        getItemLayout={layOutItem}
        initialNumToRender={fittingCount}
        viewabilityConfig={VIEWABILITY}
        onViewableItemsChanged={trackItemsInView}
        renderItem={({ item, index }) =>
          isBarItem(item) ? (
            <BarCell
              {...cellOptions}
              item={item}
              index={index}
              isActive={item.key === activeItemKey}
              previous={items[index + 1]}
              next={items[index - 1]}
              range={range}
            />
          ) : (
            drawDivider(item)
          )
        }
        {...listProps}
      />
    </View>
  );
}
