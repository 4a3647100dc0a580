/*
 * Adds a lasting pressed state to the icon button. A shared hook works out selection, disabling
 * and the press handler from the props and any surrounding group; the result becomes extra classes
 * and props for the plain button underneath.
 */
import { toggledProps } from '@/platform/inputProps';
import { cn, tv } from '@/theme/classNames';
import { QelIconButton, type QelIconButtonProps } from './QelIconButton';
import { useToggleButtonState, type ToggleStateProps } from './QelToggleButtonGroup';

/**
 * The empty entries add no class but declare the values that the compound rows match on. A
 * selected primary button that is disabled skips the pressed background.
 */
const iconToggle = tv({
  variants: {
    variant: { default: '', primary: '' },
    rounded: { default: '', pill: 'rounded-pill' },
    selected: { true: 'shadow-inset' },
    disabled: { true: 'opacity-50' },
  },
  compoundVariants: [
    { variant: 'default', selected: true, class: 'border-border-primary-hover bg-background-secondary' },
    { variant: 'primary', selected: true, disabled: false, class: 'bg-background-brand-hover' },
  ],
});

export type QelIconToggleButtonProps = Omit<QelIconButtonProps, 'isLoading' | 'onPress'> & ToggleStateProps;

/** An icon button that stays pressed, alone or inside a `QelToggleButtonGroup`. */
export function QelIconToggleButton({
  pressed,
  defaultPressed,
  onPressedChange,
  value,
  disabled,
  variant = 'default',
  size,
  className,
  ...props
}: QelIconToggleButtonProps) {
  const state = useToggleButtonState({ pressed, defaultPressed, onPressedChange, value, disabled });
  const look = iconToggle({
    variant,
    rounded: state.group?.rounded,
    selected: state.selected,
    disabled: state.disabled,
  });

  // The button's own size wins over the group's. With neither, `undefined` reaches the icon
  // button, which falls back to `sm`.
  return (
    <QelIconButton
      variant={variant}
      size={size ?? state.group?.size}
      disabled={state.disabled}
      onPress={state.onPress}
      className={cn(look, state.segmentClassName, className)}
      {...toggledProps(state.selected)}
      {...props}
    />
  );
}
