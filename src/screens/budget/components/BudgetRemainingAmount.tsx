/*
 * Shows a remaining amount as a plain animated number, with an optional rollover icon in front,
 * coloured from the same table of tones that the pill's module exports.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { AnimateNumber } from '@/components/kit/motion/AnimateNumber';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { AMOUNT_COLORS, getAmountTone } from './AmountPill';
import { ROLLOVER_ICON_NAME } from './rolloverIcon';

type Props = { displayAmount: number; onLongPressAmount?: () => void; showRolloverIcon?: boolean };

export function BudgetRemainingAmount({ displayAmount, onLongPressAmount, showRolloverIcon }: Props) {
  // The tone follows from the amount alone, and its text colour goes to both icon and number, so
  // the two can't drift apart.
  const { text: color } = AMOUNT_COLORS[getAmountTone(displayAmount)];
  return (
    <View className="flex-row items-center gap-2xs">
      {showRolloverIcon && <Icon name={ROLLOVER_ICON_NAME} size={14} color={color} />}
      <AnimateNumber
        value={displayAmount}
        formatter={formatCurrencyNoCents}
        size="small"
        color={color}
        onLongPress={onLongPressAmount}
      />
    </View>
  );
}
