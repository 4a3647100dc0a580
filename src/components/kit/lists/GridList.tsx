/*
 * Lays items out in equal columns by cutting them into rows and giving a `FlatList` one row per
 * entry. `MeasureView` has to report a layout first, since the cell width is worked out from it;
 * until then no list is drawn.
 */
import { chunk } from 'es-toolkit';
import { useMemo, type ReactNode } from 'react';
import { FlatList, View, type FlatListProps } from 'react-native';
import { useEndInset } from '@/navigation/useBottomInset';
import { spacePx } from '@/theme/tokens';
import { MeasureView } from '../layout/MeasureView';

/**
 * The other `FlatList` props work on whole rows, so a `keyExtractor` receives an `Item[]` and not
 * a single item.
 */
type Props<Item> = Omit<FlatListProps<Item[]>, 'data' | 'renderItem' | 'numColumns'> & {
  data?: readonly Item[] | null;
  numColumns: number;
  /** The space between the cells and around them. */
  padding?: number;
  renderItem: (info: { item: Item }) => ReactNode;
};

/** A virtual list of equal columns that fills its parent. */
export function GridList<Item>({
  data,
  numColumns,
  padding = spacePx.xl,
  renderItem,
  contentContainerStyle,
  ...listProps
}: Props<Item>) {
  const paddingBottom = useEndInset();
  // Five items in two columns give rows of 2, 2 and 1; missing data gives no rows.
  const rows = useMemo(() => chunk(data ?? [], numColumns), [data, numColumns]);

  // There is one more gap than there are columns: a width of 390 with two columns and a padding of
  // 20 gives cells of (390 - 60) / 2 = 165. Each cell sets just its left and bottom margin, so
  // gaps do not add up, and the right edge keeps what is left over.
  const renderRow = (row: Item[], gridWidth: number) => (
    <View className="flex-row">
      {row.map((item, column) => (
        <View
          key={column}
          style={{
            width: (gridWidth - padding * (numColumns + 1)) / numColumns,
            marginLeft: padding,
            marginBottom: padding,
          }}
        >
          {renderItem({ item })}
        </View>
      ))}
    </View>
  );

  return (
    <MeasureView style={{ flex: 1 }}>
      {(layout) =>
        layout && (
          <FlatList
            data={rows}
            renderItem={({ item }) => renderRow(item, layout.width)}
            {...listProps}
            contentContainerStyle={[contentContainerStyle, { paddingBottom }]}
          />
        )
      }
    </MeasureView>
  );
}
