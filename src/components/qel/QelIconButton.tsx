/*
 * Draws a pressable square around one icon and swaps the icon for a spinner while loading. The two
 * flags are first reduced to a single state, which then picks the classes, blocks the press and
 * chooses the icon's colour. Remaining props, `onPress` among them, are spread last onto the
 * pressable and can replace its role or hit slop.
 */
import type { ComponentProps, ReactNode } from 'react';
import { tv } from '@/theme/classNames';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { colorizeIcon } from './compound/colorizeIcon';
import { QelPressable } from './QelPressable';
import { QelSpinner } from './QelSpinner';
import { QelView } from './QelView';

const iconButton = tv({
  base: 'shrink-0 flex-row items-center justify-center rounded-sm',
  variants: {
    variant: {
      default: 'border border-border-primary bg-background-primary shadow-sm',
      primary: 'bg-background-brand shadow-sm',
    },
    size: { '3xs': 'size-6', '2xs': 'size-7', xs: 'size-8', sm: 'size-9', md: 'size-10', lg: 'size-12' },
    state: { ready: 'active:shadow-inset', loading: '', disabled: 'shadow-none' },
  },
  compoundVariants: [
    { variant: 'default', state: 'ready', class: 'active:border-border-primary-hover active:bg-background-secondary' },
    { variant: 'primary', state: 'ready', class: 'active:bg-background-brand-hover' },
    { variant: 'default', state: 'disabled', class: 'bg-background-secondary' },
    { variant: 'primary', state: 'disabled', class: 'bg-background-brand-disabled' },
  ],
});

// The hit slop brings every size to a touch target of 44 points.
const SIZES = {
  '3xs': { hitSlop: 10, spinner: '2xs' },
  '2xs': { hitSlop: 8, spinner: '2xs' },
  xs: { hitSlop: 6, spinner: 'xs' },
  sm: { hitSlop: 4, spinner: 'xs' },
  md: { hitSlop: 2, spinner: 'sm' },
  lg: { hitSlop: undefined, spinner: 'md' },
} as const;

/**
 * A new size needs a box class in `iconButton` as well as an entry above. The slop counts on both
 * sides: `3xs` is 24 points wide and gains 10 on each, making 44, while `lg` is already 48 and has
 * none.
 */
type QelIconButtonSize = keyof typeof SIZES;

export type QelIconButtonProps = Omit<ComponentProps<typeof QelPressable>, 'children'> & {
  variant?: 'default' | 'primary';
  size?: QelIconButtonSize;
  isLoading?: boolean;
  children?: ReactNode;
};

/** A square button that holds one icon. Give it an `accessibilityLabel`. */
export function QelIconButton({
  variant = 'default',
  size = 'sm',
  isLoading = false,
  disabled,
  className,
  children,
  ...props
}: QelIconButtonProps) {
  const contentToken = variant === 'primary' ? 'content.white' : 'content.primary';
  const contentColor = useCSSColorVariable(contentToken);
  // Loading wins over disabled, so a button with both flags shows the spinner and not the disabled
  // background. Both states block the press.
  const state = isLoading ? 'loading' : disabled ? 'disabled' : 'ready';

  // A disabled default button gets a secondary icon colour; a disabled primary one keeps white,
  // since only its background changes.
  return (
    <QelPressable
      role="button"
      aria-busy={isLoading}
      disabled={state !== 'ready'}
      useMinimumArea={size !== 'lg'}
      hitSlop={SIZES[size].hitSlop}
      className={iconButton({ variant, size, state, className })}
      {...props}
    >
      <QelView className="items-center justify-center">
        {isLoading ? (
          <QelSpinner size={SIZES[size].spinner} colorValue={contentColor} />
        ) : (
          colorizeIcon(children, state === 'disabled' && variant === 'default' ? 'content.secondary' : contentToken)
        )}
      </QelView>
    </QelPressable>
  );
}
