import type { ReactNode } from 'react';
import { View } from 'react-native';
import { AnimateNumber } from '@/components/kit/motion/AnimateNumber';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';

interface Props {
  label: string;
  /** An amount, a text, or something drawn as it is. */
  value: ReactNode;
  subtitle?: string;
}

function renderValue(value: ReactNode) {
  if (typeof value === 'number') {
    return <AnimateNumber value={value} formatter={formatCurrency} size="small" fontStyle="medium" />;
  }
  if (typeof value !== 'string') return value;
  return (
    <QelText size="sm" weight="medium">
      {value}
    </QelText>
  );
}

export const SummaryItem = ({ label, value, subtitle }: Props) => (
  <View className="flex-row items-start justify-between gap-sm">
    <QelText size="sm" color="secondary" className="shrink">
      {label}
    </QelText>
    <View className="items-end">
      {renderValue(value)}
      {!!subtitle && (
        <QelText size="sm" weight="medium" color="success">
          {subtitle}
        </QelText>
      )}
    </View>
  </View>
);
