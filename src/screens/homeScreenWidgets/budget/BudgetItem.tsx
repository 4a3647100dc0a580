/*
 * Draws one amount under its title, for both layouts of the budget widget. The caller works out
 * `valueSize` for all its amounts together and passes it in; the title's size, the placeholders'
 * sizes and the rollover's mark follow from the props here. A layout that passes `hasRollover` has
 * to take `ROLLOVER_ROOM` off its width before it fits the amounts, since the mark stands in the
 * same row.
 */
import { FlexWidget } from '@/platform/homeScreenWidgets';
import type { WidgetColor } from '@/platform/homeScreenWidgetTypes';
import { formatCurrencyNoCents } from '@common/lib/money';
import { AndroidWidgetTheme } from '../kit/AndroidWidgetTheme';
import { RolloverIcon } from '../kit/icons';
import { TextWidgetWithPlaceholder } from '../kit/TextWidgetWithPlaceholder';

const { fontSize, fontWeight, spacing, variables } = AndroidWidgetTheme;
const { content } = variables.color;

/** What the rollover's mark takes at most, in front of an amount. */
export const ROLLOVER_ROOM = fontSize.base + spacing.xxsmall;

type BudgetItemProps = {
  size: 'large' | 'small';
  title: string;
  value: number;
  /** The font size of the amounts, which is the same for all of a widget. */
  valueSize: number;
  /**
   * Colours the amount and the rollover's mark alike. Without it the amount is primary and the
   * mark has the success colour.
   */
  valueColor?: WidgetColor;
  showPlaceholder: boolean;
  hasRollover?: boolean;
};

/** An amount under its title. */
export function BudgetItem({
  size,
  title,
  value,
  valueSize,
  valueColor,
  showPlaceholder,
  hasRollover = false,
}: BudgetItemProps) {
  const titleSize = size === 'large' ? fontSize.small : fontSize.xsmall;
  // The placeholders scale with the amount: at a `valueSize` of 16 the title's is 48 wide and the
  // amount's 32. The mark is left out while they show, and it never grows beyond `fontSize.base`,
  // which is what `ROLLOVER_ROOM` counts on.
  return (
    <FlexWidget style={{ flexGap: size === 'large' ? spacing.xxsmall : spacing.xxxsmall }}>
      <TextWidgetWithPlaceholder
        text={title}
        maxLines={1}
        allowFontScaling={false}
        style={{ fontSize: titleSize, fontWeight: fontWeight.medium, color: content.secondary }}
        showPlaceholder={showPlaceholder}
        variant="secondary"
        placeholderHeight={titleSize}
        placeholderWidth={3 * valueSize}
      />
      <FlexWidget style={{ flexDirection: 'row', alignItems: 'center', flexGap: spacing.xxsmall }}>
        {hasRollover && !showPlaceholder && (
          <RolloverIcon size={Math.min(fontSize.base, valueSize)} color={valueColor ?? content.success} />
        )}
        <TextWidgetWithPlaceholder
          text={formatCurrencyNoCents(value)}
          maxLines={1}
          allowFontScaling={false}
          style={{ fontSize: valueSize, fontWeight: fontWeight.medium, color: valueColor ?? content.primary }}
          showPlaceholder={showPlaceholder}
          placeholderHeight={valueSize}
          placeholderWidth={2 * valueSize}
        />
      </FlexWidget>
    </FlexWidget>
  );
}
