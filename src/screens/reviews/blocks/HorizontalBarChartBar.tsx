/*
 * Draws one bar of a chart in one of two looks, and makes it pressable when its data has a link.
 * The exported component fills in what the data lacks and passes the same percentage, delay and
 * style to either look. The chart chooses the look, so its bars all match.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { AnimatedHorizontalBar, type AnimatedHorizontalBarProps } from '@/components/charts/bars/AnimatedHorizontalBar';
import { HorizontalBarChartBarLarge } from '@/components/charts/bars/HorizontalBarChartBarLarge';
import { QelText } from '@/components/qel/QelText';
import { gql } from '@/lib/graphQl/gql';
import { rgba } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import type { HorizontalBarChartBarFieldsFragment } from '@common/generated/graphql';
import { BlockLink } from './BlockLink';

/**
 * Applies to the large bar in the dark theme only; the small one keeps its full colour.
 */
const DARK_OPACITY = 0.2;

/**
 * `style` is left out and declared again because it belongs to the column around the texts and the
 * track, while the bar gets its own style inside.
 */
type SmallBarProps = Omit<AnimatedHorizontalBarProps, 'style'> & {
  label?: string | null;
  barColor: string;
  leftLabel?: string | null;
  rightLabel?: string | null;
  style?: StyleProp<ViewStyle>;
};

/** A thin bar on its track, with its texts above and below. */
function HorizontalBarChartBarSmall({ label, barColor, leftLabel, rightLabel, style, ...bar }: SmallBarProps) {
  // The track clips its content, so a bar that is still short keeps within the rounded ends.
  return (
    <View className="gap-2xs" style={style}>
      {!!label && <QelText numberOfLines={2}>{label}</QelText>}
      <View className="overflow-hidden rounded-full bg-progress-background" style={{ height: 15 }}>
        <AnimatedHorizontalBar {...bar} style={{ height: '100%', borderRadius: 15, backgroundColor: barColor }} />
      </View>
      <View className="flex-row justify-between gap-sm">
        <QelText size="sm" color="secondary" className="shrink">
          {leftLabel}
        </QelText>
        <QelText size="sm" weight="medium" className="tabular-nums">
          {rightLabel}
        </QelText>
      </View>
    </View>
  );
}

interface Props {
  data: HorizontalBarChartBarFieldsFragment;
  smallBarStyle: boolean;
  animationDelayMs?: number;
  style?: StyleProp<ViewStyle>;
}

export function HorizontalBarChartBar({ data, smallBarStyle, ...props }: Props) {
  const { uiTheme } = useTheme();
  const { label, leftLabel, rightLabel } = data;
  const barColor = data.barColor ?? 'transparent';
  // A missing percentage gives a bar of length 0, as a missing colour gives an invisible one; the
  // texts are drawn all the same.
  const bar = { ...props, barPercent: data.barPercent ?? 0 };
  return (
    <BlockLink data={data}>
      {smallBarStyle ? (
        <HorizontalBarChartBarSmall {...bar} {...{ label, leftLabel, rightLabel, barColor }} />
      ) : (
        <HorizontalBarChartBarLarge
          {...bar}
          label={label ?? undefined}
          rightLabel={rightLabel ?? undefined}
          barColor={uiTheme === 'dark' ? rgba(barColor, DARK_OPACITY) : barColor}
        />
      )}
    </BlockLink>
  );
}
// `HorizontalBarChartBlock` spreads this fragment by name, so the two have to be renamed together.
HorizontalBarChartBar.fragments = {
  HorizontalBarChartBarFields: gql(`
    fragment HorizontalBarChartBarFields on HorizontalBarChartBar {
      label
      barPercent
      barColor
      rightLabel
      leftLabel
    }
  `),
};
