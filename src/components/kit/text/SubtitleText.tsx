/*
 * Draws small secondary text with a top margin. `lines` wins over `numberOfLines`, and the props
 * spread last can replace the size and colour.
 */
import type { ComponentProps } from 'react';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';

type Props = ComponentProps<typeof QelText> & { lines?: number };

export function SubtitleText({ lines, numberOfLines, className, ...props }: Props) {
  return (
    <QelText
      size="sm"
      color="secondary"
      numberOfLines={lines ?? numberOfLines}
      className={cn('mt-xs', className)}
      {...props}
    />
  );
}
