/*
 * Draws a thin line, hidden from screen readers, that lies across its container or stands upright
 * in a row.
 */
import { tv } from '@/theme/classNames';
import { QelView, type QelViewProps } from './QelView';

const separator = tv({
  base: 'shrink-0 self-center',
  variants: {
    orientation: { horizontal: 'h-px w-full', vertical: 'w-px' },
    color: { primary: 'bg-divider-primary', secondary: 'bg-divider-secondary', tertiary: 'bg-divider-tertiary' },
    stretches: { true: 'self-stretch' },
  },
});

/**
 * Finds a height among the classes: `h-6` and `mx-2 size-4` match, but `min-h-6` doesn't, because
 * the name must follow a space or the start.
 */
const HEIGHT_CLASS = /(^|\s)(h|size)-/;

export type QelSeparatorProps = Pick<QelViewProps, 'className' | 'style' | 'testID' | 'ref'> & {
  orientation?: 'horizontal' | 'vertical';
  color?: 'primary' | 'secondary' | 'tertiary';
};

export function QelSeparator({
  orientation = 'horizontal',
  color = 'primary',
  className,
  ...props
}: QelSeparatorProps) {
  // An upright line has no height of its own, so it stretches unless the caller set one.
  const stretches = orientation === 'vertical' && !HEIGHT_CLASS.test(className ?? '');
  return <QelView aria-hidden {...props} className={separator({ orientation, color, stretches, className })} />;
}
