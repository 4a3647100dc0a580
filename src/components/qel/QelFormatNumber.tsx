import { cn } from '@/theme/classNames';
import { formatNumberValue, type NumberFormat } from './formatNumberValue';
import { QelText, type QelTextProps } from './QelText';

/** Here `style` is the number's style, not a visual one. */
export type QelFormatNumberProps = Omit<QelTextProps, 'style' | 'children'> & NumberFormat & { value: number };

export function QelFormatNumber({ value, style, notation, signDisplay, className, ...props }: QelFormatNumberProps) {
  return (
    <QelText {...props} className={cn('tabular-nums', className)}>
      {formatNumberValue(value, { style, notation, signDisplay })}
    </QelText>
  );
}
