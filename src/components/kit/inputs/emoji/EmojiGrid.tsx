/*
 * Lists emoji in a scrolling grid and hands the pressed one to `onSelect`. The available width is
 * measured first; from it follow the column count, the cell size and the glyph size, so nothing is
 * drawn until a width is known.
 */
import { FlatList, Text as GlyphText, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { charFromEmojiObject, getEmojiName, type Emoji } from './emoji';
import { MeasureView } from '../../layout/MeasureView';
import { Touchable } from '../../buttons/Touchable';

const MAX_CELL_SIZE = 72;
const SIDE_PADDING = 8;

type Props = { emoji: readonly Emoji[]; columns: number; onSelect: (emoji: Emoji) => void };

/** Square cells, `columns` to a row; a wide window gets more columns rather than giant cells. */
export function EmojiGrid({ emoji, columns, onSelect }: Props) {
  // It lies in a sheet, over the tab bar.
  const { bottom } = useSafeAreaInsets();
  const renderGrid = (width: number) => {
    // `columns` is a minimum. With `columns` 8 and a width of 1000, 1000 / 72 rounds up to 14
    // columns and the cell is 71; with a width of 375, 6 would do, so the 8 stand and the cell is
    // 46. Rounding the cell down keeps a full row within the width.
    const columnCount = Math.max(columns, Math.ceil(width / MAX_CELL_SIZE));
    const cellSize = Math.floor(width / columnCount);
    // `FlatList` can't change `numColumns` while mounted, so the column count is also the key and
    // a new count mounts a new list. A row is as high as one cell, which lets `getItemLayout`
    // multiply instead of measure: row 3 of 46-point cells starts at 138.
    return (
      <FlatList
        key={columnCount}
        data={emoji}
        numColumns={columnCount}
        keyExtractor={({ unified }) => unified}
        getItemLayout={(_, row) => ({ index: row, length: cellSize, offset: cellSize * row })}
        initialNumToRender={14}
        windowSize={5}
        keyboardShouldPersistTaps="always"
        keyboardDismissMode="on-drag"
        contentContainerStyle={{ paddingHorizontal: SIDE_PADDING, paddingBottom: Math.max(cellSize, bottom) }}
        renderItem={({ item }) => (
          <Touchable
            aria-label={getEmojiName(item)}
            activeOpacity={0.5}
            onPress={() => onSelect(item)}
            className="rounded-md web:hover:bg-background-secondary"
          >
            <View className="items-center justify-center overflow-hidden" style={{ width: cellSize, height: cellSize }}>
              <GlyphText
                allowFontScaling={false}
                className="text-content-primary web:font-primary-book"
                style={{ fontSize: Math.round(cellSize * 0.62) }}
              >
                {charFromEmojiObject(item)}
              </GlyphText>
            </View>
          </Touchable>
        )}
      />
    );
  };

  return (
    <MeasureView style={{ flex: 1 }}>{(box) => !!box?.width && renderGrid(box.width - 2 * SIDE_PADDING)}</MeasureView>
  );
}
