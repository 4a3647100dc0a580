/*
 * Draws one change in percent as a label above an arrow and a number. The sign of the value picks
 * the arrow and its colour, while the height of the widget picks the font sizes and gaps. A caller
 * gets those sizes first, may shrink them to fit its column, and then passes them to each item, so
 * that neighbouring items look alike.
 */
import { FlexWidget } from '@/platform/homeScreenWidgets';
import { AndroidWidgetTheme } from '../kit/AndroidWidgetTheme';
import { SvgIcon, type WidgetIconProps } from '../kit/SvgIcon';
import { TextWidgetWithPlaceholder } from '../kit/TextWidgetWithPlaceholder';

const { fontSize, fontWeight, spacing, variables } = AndroidWidgetTheme;
const { content } = variables.color;

/**
 * Returns an icon component with a fixed shape. The colour is known only when it is drawn, so it
 * is written into the markup then, for an outline that makes the arrow slightly bolder.
 */
const arrow = (viewBox: string, path: string) => (props: WidgetIconProps) => (
  <SvgIcon {...props} viewBox={viewBox} paths={`<path d="${path}" stroke="${props.color}" stroke-width="0.5"/>`} />
);
const ArrowUpIcon = arrow(
  '0 0 16 16',
  'M7.4 2.7a.85.85 0 0 1 1.2 0l4 4a.85.85 0 1 1-1.2 1.2L8.85 5.35v7.3a.85.85 0 0 1-1.7 0v-7.3L4.6 7.9a.85.85 0 1 1-1.2-1.2Z',
);
const ArrowDownIcon = arrow(
  '0 0 16 16',
  'M7.4 13.3a.85.85 0 0 0 1.2 0l4-4a.85.85 0 1 0-1.2-1.2l-2.55 2.55v-7.3a.85.85 0 0 0-1.7 0v7.3L4.6 8.1a.85.85 0 1 0-1.2 1.2Z',
);
const ArrowRightIcon = arrow(
  '0 0 24 24',
  'M19.9 11.1a1.27 1.27 0 0 1 0 1.8l-6 6a1.27 1.27 0 1 1-1.8-1.8l3.82-3.83H5a1.28 1.28 0 0 1 0-2.54h10.92L12.1 6.9a1.27 1.27 0 1 1 1.8-1.8Z',
);

/** "-1.23%" */
export const formatPercentage = (value: number) => `${value.toFixed(2)}%`;

/**
 * Zero is neither a gain nor a loss, so it gets the level arrow in the secondary colour.
 */
function getChange(value: number) {
  if (value > 0) return { Icon: ArrowUpIcon, color: content.success };
  return value < 0
    ? { Icon: ArrowDownIcon, color: content.danger }
    : { Icon: ArrowRightIcon, color: content.secondary };
}

/** A widget that is short has smaller texts and gaps. */
export const isSmallHeightWidget = (height: number) => height < 120;

/** From this height on all gaps have their full size. */
const ROOMY_HEIGHT = 205;

/**
 * The fonts change at 120 and the gap at 205. A height of 110 has small fonts and the small gap,
 * 180 has large fonts with the small gap, and 205 has both at their full size.
 */
export const getItemSizes = (height: number) => ({
  ...(isSmallHeightWidget(height)
    ? { valueSize: fontSize.base, labelSize: fontSize.small }
    : { valueSize: fontSize.large, labelSize: fontSize.base }),
  gap: height < ROOMY_HEIGHT ? spacing.xxsmall : spacing.xsmall,
});

type InvestmentDetailItemProps = {
  label: string;
  value: number;
  showPlaceholder: boolean;
  /** The font sizes, and the gap between the parts. */
  sizes: ReturnType<typeof getItemSizes>;
};

/** A change in percent under its label, with an arrow. */
export function InvestmentDetailItem({ label, value, showPlaceholder, sizes }: InvestmentDetailItemProps) {
  const { Icon, color } = getChange(value);
  // The placeholders take their sizes from the same fonts as the texts, and the arrow's is a
  // square of the arrow's own size, so the layout hardly moves when the data arrives.
  return (
    <FlexWidget style={{ flexGap: sizes.gap }}>
      <TextWidgetWithPlaceholder
        text={label}
        maxLines={1}
        allowFontScaling={false}
        style={{ fontSize: sizes.labelSize, fontWeight: fontWeight.medium, color: content.secondary }}
        showPlaceholder={showPlaceholder}
        placeholderHeight={sizes.labelSize}
        placeholderWidth={3 * fontSize.small}
      />
      <FlexWidget style={{ flexDirection: 'row', alignItems: 'center', flexGap: sizes.gap }}>
        {showPlaceholder ? (
          <TextWidgetWithPlaceholder
            text=""
            showPlaceholder
            placeholderHeight={sizes.valueSize}
            placeholderWidth={sizes.valueSize}
          />
        ) : (
          <Icon size={sizes.valueSize} color={color} />
        )}
        <TextWidgetWithPlaceholder
          text={formatPercentage(value)}
          maxLines={1}
          allowFontScaling={false}
          style={{ fontSize: sizes.valueSize, fontWeight: fontWeight.medium, color: content.primary }}
          showPlaceholder={showPlaceholder}
          placeholderHeight={sizes.valueSize}
          placeholderWidth={4 * sizes.valueSize}
        />
      </FlexWidget>
    </FlexWidget>
  );
}
