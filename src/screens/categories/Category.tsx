/*
 * Draws one row of a category list: icon, name, and on the right an amount above its label. It
 * keeps no state, and absent props simply leave their part out. Without `onPress` the row is
 * disabled and gets no hover or pressed color.
 */
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { cn } from '@/theme/classNames';
import type { Maybe } from '@common/lib/guards';

interface Props {
  name: string;
  /** An emoji. */
  icon?: string;
  /**
   * Zero is an amount and is shown. `null` and `undefined` both leave the figure out.
   */
  amount?: Maybe<number>;
  /** Under the amount. */
  amountLabel?: string;
  /** Sets a row apart that could be chosen but has no budget. */
  isMuted?: boolean;
  onPress?: () => void;
}

/** A category to choose, with what is left of its budget. */
export function Category({ name, icon, amount, amountLabel, isMuted, onPress }: Props) {
  // Rounds before the sign is tested, so that color and text agree. Adding 0 turns negative zero
  // into plain zero: -0.4 rounds to -0, which a formatter may write with a minus sign, and becomes
  // 0 in the success color. -0.6 becomes -1 in the danger color.
  const dollars = typeof amount === 'number' ? Math.round(amount) + 0 : undefined;
  return (
    <QelPressable
      disabled={!onPress}
      onPress={onPress}
      className={cn(
        'h-15 flex-row items-center gap-sm border-b border-divider-primary px-default',
        isMuted ? 'bg-background-secondary' : 'bg-background-primary',
        !!onPress && 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
      )}
    >
      {!!icon && <QelText className="min-w-6 text-center">{icon}</QelText>}
      <QelText numberOfLines={1} className="flex-1">
        {name}
      </QelText>
      <QelView className="items-end">
        {dollars !== undefined && (
          <QelText size="sm" weight="medium" color={dollars < 0 ? 'danger' : 'success'} className="tabular-nums">
            {formatCurrencyNoCents(dollars)}
          </QelText>
        )}
        {!!amountLabel && (
          <QelText size="xs" color="secondary">
            {amountLabel}
          </QelText>
        )}
      </QelView>
    </QelPressable>
  );
}
