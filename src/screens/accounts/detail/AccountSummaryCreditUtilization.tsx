/*
 * Shows how much of a credit limit is in use: a percentage, a meter, and the balance and limit
 * below. The percentage is worked out once and feeds both the text and the meter. The texts go
 * through formatters that respect privacy mode before they reach Figure.
 */
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { masked, PERCENT_MASK } from '@/lib/privacy/formatMasks';
import { CreditUtilizationMeter } from '../shared/CreditUtilizationMeter';
import { getCreditUtilizationPercent, type CreditFigures } from '../shared/creditUtilization';

/**
 * Wrapped so that 25 reads "25%", or the mask in privacy mode.
 */
const formatUtilization = masked((percent: number) => `${percent}%`, PERCENT_MASK);

/**
 * Takes text that is already formatted, so a masked figure is masked in the label too.
 */
function Figure({ label, text, color }: { label: string; text: string; color?: 'secondary' }) {
  return (
    // A label replaces the text for a screen reader, so it holds the figure too.
    <View accessible role="group" aria-label={`${label}, ${text}`}>
      <QelText size="sm" color={color} className="tabular-nums">
        {text}
      </QelText>
    </View>
  );
}

export function AccountSummaryCreditUtilization({ displayBalance, limit }: CreditFigures) {
  const percent = getCreditUtilizationPercent({ displayBalance, limit });
  // A missing balance or limit is written as zero.
  return (
    <View className="gap-xs self-stretch">
      <View className="flex-row justify-between">
        <QelText size="sm" color="secondary">
          Credit utilization
        </QelText>
        <Figure label="Credit utilization percentage" text={formatUtilization(percent)} />
      </View>
      <CreditUtilizationMeter percent={percent} />
      <View className="flex-row justify-between">
        <Figure label="Current balance" text={formatCurrency(displayBalance ?? 0)} color="secondary" />
        <Figure label="Credit limit" text={formatCurrency(limit ?? 0)} color="secondary" />
      </View>
    </View>
  );
}
