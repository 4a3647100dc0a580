import { useImperativeHandle, useState, type ReactNode, type Ref } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { useTheme } from '@/theme/useTheme';
import { Dot } from '@/components/kit/feedback/Dot';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';
import {
  getTrendFigures,
  getTrendIndicatorIconGivenChange,
  getTrendIndicatorLineColor,
  type TrendInput,
} from './trend';

export type TimeframeTrendIndicatorHandle = {
  /** Shows the change up to another amount. Made for every move of a drag: nothing but this row is drawn again. */
  setEndAmount: (endAmount: number, timeframeText?: string) => void;
  /** Goes back to what the props give. */
  reset: () => void;
};

export type TimeframeTrendIndicatorProps = TrendInput & {
  /** Names the period. */
  timeframeDisplay?: string;
  uppercaseTimeframe?: boolean;
  /** False for a debt, whose rise is bad news. */
  isAsset?: boolean;
  /** A dot in place of the arrow. */
  showDot?: boolean;
  dotColor?: string;
  iconSize?: number;
  trailingContent?: ReactNode;
  style?: StyleProp<ViewStyle>;
  timeframeStyle?: StyleProp<TextStyle>;
  /** For the amount and the percentage. */
  timeframeTitleStyle?: StyleProp<TextStyle>;
  ref?: Ref<TimeframeTrendIndicatorHandle>;
};

/** How a balance changed over a period: arrow, amount, percentage and the period's name. */
export function TimeframeTrendIndicator({
  timeframeDisplay,
  uppercaseTimeframe = true,
  isAsset,
  showDot,
  dotColor,
  iconSize = 14,
  trailingContent,
  style,
  timeframeStyle,
  timeframeTitleStyle,
  ref,
  ...input
}: TimeframeTrendIndicatorProps) {
  const theme = useTheme();
  const [scrubbed, setScrubbed] = useState<{ endAmount: number; timeframeText: string }>();
  useImperativeHandle(
    ref,
    () => ({
      setEndAmount: (endAmount, timeframeText = '') => setScrubbed({ endAmount, timeframeText }),
      reset: () => setScrubbed(undefined),
    }),
    [],
  );

  const { change, amountText, percentText } = getTrendFigures({
    ...input,
    endAmount: scrubbed?.endAmount ?? input.endAmount,
  });
  const color = getTrendIndicatorLineColor({ isAsset, balance: change, theme });
  const icon = showDot ? undefined : getTrendIndicatorIconGivenChange(change);
  const period = timeframeDisplay && (scrubbed?.timeframeText ?? timeframeDisplay);

  const drawFigure = (text: string) =>
    !!text && (
      <QelText size="xs" weight="medium" className="tabular-nums" style={[{ color }, timeframeTitleStyle]}>
        {text}
      </QelText>
    );

  return (
    <View className="flex-row items-center gap-2xs" style={style}>
      {showDot && <Dot size={8} color={dotColor ?? color} style={{ marginRight: 4 }} />}
      {icon && (
        <View accessible role="img" aria-label={change > 0 ? 'Up' : 'Down'}>
          <Icon name={icon} color={color} size={iconSize} />
        </View>
      )}
      {drawFigure(amountText)}
      {drawFigure(percentText)}
      {!!period && (
        <QelText
          size="xs"
          weight="medium"
          color="secondary"
          numberOfLines={1}
          className="ml-2xs shrink"
          style={timeframeStyle}
        >
          {uppercaseTimeframe ? period.toLocaleUpperCase() : period}
        </QelText>
      )}
      {!!trailingContent && <View className="ml-2xs">{trailingContent}</View>}
    </View>
  );
}
