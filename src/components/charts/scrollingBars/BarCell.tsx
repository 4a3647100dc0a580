/*
 * Draws one column of a scrolling bar chart: the bar, which the caller renders, and below it a
 * label or the caller's own footer. The cell adds the touch handling and accessibility state
 * around them, and passes the same arguments to both render functions. It is memoised with its own
 * comparison, so that scrolling does not redraw cells whose props have not really changed.
 */
import { isEqual } from 'es-toolkit';
import { memo, type ReactNode } from 'react';
import { View } from 'react-native';
import { cn } from '@/theme/classNames';
import { Font } from '@/theme/typography';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { QelText } from '@/components/qel/QelText';
import { ITEM_WIDTH_PT, type BarItem, type BarRecord, type BarRenderArgs } from './barChartItems';

export type BarCellOptions<Bar> = {
  renderBar: (args: BarRenderArgs<Bar>) => ReactNode;
  /** Replaces the label under the bar. */
  renderItemFooter?: (args: BarRenderArgs<Bar>) => ReactNode;
  /** What a screen reader says for a bar; by default its texts. */
  getItemAccessibilityLabel?: (item: BarItem<Bar>) => string;
  onPressItem?: (item: BarItem<Bar>) => void;
  onPressInItem?: (item: BarItem<Bar>) => void;
  onPressOutItem?: () => void;
  delayPressIn?: number;
  disabled?: boolean;
};

/** "Nov 23" fills a bar's whole width, and would run into the next. */
const LONGEST_WIDE_LABEL = 5;
/**
 * Used from six characters on: "Nov 23" gets this style, "Nov" keeps the wider one.
 */
const NARROW = { ...Font.tiny, letterSpacing: 0 };

type Props<Bar> = BarCellOptions<Bar> & BarRenderArgs<Bar>;

function BarCellInner<Bar extends BarRecord>({
  renderBar,
  renderItemFooter,
  getItemAccessibilityLabel,
  onPressItem,
  onPressInItem,
  onPressOutItem,
  delayPressIn,
  disabled,
  ...args
}: Props<Bar>) {
  const { item, isActive, previous, next } = args;
  // Either of these handlers makes the cell a button. `onPressOutItem` alone does not, and the
  // touchable then stays disabled.
  const isPressable = Boolean(onPressItem ?? onPressInItem);

  // The first and last cells carry an extra margin outside `ITEM_WIDTH_PT`, so they take up more
  // room than the others.
  return (
    <View className={cn('h-full', !previous && 'ml-default', !next && 'mr-default')}>
      <Touchable
        role={isPressable ? 'button' : undefined}
        aria-label={isPressable ? getItemAccessibilityLabel?.(item) : undefined}
        aria-current={isActive || undefined}
        disabled={disabled || !isPressable}
        delayPressIn={delayPressIn}
        onPress={onPressItem && (() => onPressItem(item))}
        onPressIn={() => onPressInItem?.(item)}
        onPressOut={() => onPressOutItem?.()}
        className="h-full rounded-sm"
        style={{ width: ITEM_WIDTH_PT }}
      >
        <View className="flex-1">{renderBar(args)}</View>
        {renderItemFooter ? (
          renderItemFooter(args)
        ) : (
          <View className="h-[30px] items-center justify-end">
            <QelText
              weight={isActive ? 'bold' : 'medium'}
              color={isActive ? 'primary' : 'secondary'}
              numberOfLines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.7}
              className="uppercase"
              style={item.label.length > LONGEST_WIDE_LABEL ? NARROW : Font.xxsmall}
            >
              {item.label}
            </QelText>
          </View>
        )}
      </Touchable>
    </View>
  );
}

/** A domain is computed anew as the list scrolls; one with the same bounds must redraw nothing. */
function arePropsEqual(before: Record<string, unknown>, after: Record<string, unknown>) {
  // Goes through the names of both objects, so a prop that was added or removed counts as a
  // change. Only `range` is compared by content: a new [0, 10] equals the old one. Functions are
  // compared by identity, so an inline `renderBar` redraws the cell whenever its parent renders.
  return Object.keys({ ...before, ...after }).every((name) =>
    name === 'range' ? isEqual(before[name], after[name]) : before[name] === after[name],
  );
}

// `memo` forgets the type parameter.
export const BarCell = memo(BarCellInner, arePropsEqual) as typeof BarCellInner;
