/*
 * Draws a number as text, or a fixed mask in its place when values are to be hidden.
 */
import { COUNT_MASK, MONEY_MASK, PERCENT_MASK, shouldMaskValues } from '@/lib/privacy/formatMasks';
import { cn } from '@/theme/classNames';
import { formatNumberValue, type NumberFormat } from './formatNumberValue';
import { QelText, type QelTextProps } from './QelText';

const MASKS = { decimal: COUNT_MASK, currency: MONEY_MASK, percent: PERCENT_MASK };

/** Here `style` is the number's style, not a visual one. */
export type QelFormatNumberProps = Omit<QelTextProps, 'style' | 'children'> & NumberFormat & { value: number };

export function QelFormatNumber({ value, style, notation, signDisplay, className, ...props }: QelFormatNumberProps) {
  // The mask depends on `style` alone, so sign, notation and magnitude stay hidden too. Without a
  // `style` the decimal mask is used.
  return (
    <QelText {...props} className={cn('tabular-nums', className)}>
      {shouldMaskValues() ? MASKS[style ?? 'decimal'] : formatNumberValue(value, { style, notation, signDisplay })}
    </QelText>
  );
}
