/*
 * A pressable row with an icon, a title and an amount that animates when it changes.
 */
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { AnimateNumber } from '@/components/kit/motion/AnimateNumber';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';

/**
 * onPress gets no argument, so the caller decides which value is taken over. The amount given here
 * is only for display, and is shown without cents.
 */
type Props = { title: string; icon: IconName; amount: number; onPress: () => void };

/** An amount that can be taken over, with what it stands for. */
export function IconAmountRow({ title, icon, amount, onPress }: Props) {
  return (
    <QelPressable
      onPress={onPress}
      className="flex-row items-center gap-sm p-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
    >
      <Icon name={icon} size={16} color="orange9" />
      <QelText size="sm" className="flex-1">
        {title}
      </QelText>
      <AnimateNumber size="small" value={amount} formatter={formatCurrencyNoCents} />
    </QelPressable>
  );
}
