import { View } from 'react-native';
import { TimeframeTrendIndicator } from '@/components/charts/trend/TimeframeTrendIndicator';
import { DashedLine } from '@/components/kit/layout/DashedLine';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatPercent, formatPercentNoDecimals } from '@/lib/privacy/formatNumbers';
import { cn } from '@/theme/classNames';
import { Font } from '@/theme/typography';

/** On a narrow screen the period's name takes a line of its own. */
const WRAPPING = { flexWrap: 'wrap', rowGap: 0 } as const;

interface Props {
  title: string;
  isAsset: boolean;
  currentAmount: number;
  /** While it is unknown, no change is shown. */
  startAmount?: number;
  /** The group's share of its side, as a fraction. */
  percentage: number;
  timeframeDisplay: string;
  isExpanded: boolean;
  onPress: () => void;
  onPressShare: () => void;
}

/** The head of a group's card: its total, the change over the period and its share of assets or liabilities. */
export function AccountListHeaderNew(props: Props) {
  const { title, isAsset, currentAmount, startAmount, percentage, timeframeDisplay, isExpanded } = props;
  return (
    <View>
      <QelPressable
        aria-expanded={isExpanded}
        onPress={props.onPress}
        className="gap-2xs p-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      >
        <View className="flex-row items-center gap-sm">
          <QelText weight="medium" numberOfLines={1} className="flex-1">
            {title}
          </QelText>
          <QelText weight="medium" className="tabular-nums">
            {formatCurrency(currentAmount)}
          </QelText>
        </View>
        <View className={cn('min-h-5 justify-center', isAsset ? 'mr-24' : 'mr-28')}>
          {startAmount !== undefined && (
            <TimeframeTrendIndicator
              startAmount={startAmount}
              endAmount={currentAmount}
              isAsset={isAsset}
              style={WRAPPING}
              timeframeDisplay={timeframeDisplay}
              uppercaseTimeframe={false}
              amountFormatter={formatCurrency}
              percentFormatter={formatPercent}
              timeframeTitleStyle={Font.book}
              timeframeStyle={Font.book}
            />
          )}
        </View>
      </QelPressable>
      {/* A button may not hold another, so this one lies over the room that the second line leaves. */}
      <QelPressable
        onPress={props.onPressShare}
        className="absolute right-0 bottom-0 px-default pt-2xs pb-default active:opacity-60"
      >
        <QelText size="xs" color="secondary">
          {formatPercentNoDecimals(percentage)} of {isAsset ? 'assets' : 'liabilities'}
        </QelText>
        <DashedLine style={{ height: 2 }} />
      </QelPressable>
    </View>
  );
}
