/*
 * Draws a button with an on and an off state. `useToggleButtonState` supplies the state, the press
 * handler and the surrounding group, if there is one; this component turns them into classes, a
 * content colour and accessibility props.
 */
import { isValidElement, type ComponentProps, type ReactNode } from 'react';
import { toggledProps } from '@/platform/inputProps';
import { cn, tv } from '@/theme/classNames';
import { colorizeIcon } from './compound/colorizeIcon';
import { QelPressable } from './QelPressable';
import { QelText } from './QelText';
import { useToggleButtonState, type ToggleStateProps } from './QelToggleButtonGroup';

/**
 * `selected` has no classes of its own but must be listed as a variant, since the compound entries
 * below match on it. A subtle button has no background until it is selected. The pressed
 * background belongs to `disabled: false`, so a disabled button gives no such feedback.
 */
const toggleButton = tv({
  slots: { root: 'flex-row items-center justify-center', label: '' },
  variants: {
    variant: { default: { root: 'border border-border-primary bg-background-primary shadow-sm' }, subtle: {} },
    size: {
      xs: { root: 'min-h-8 px-xs', label: 'text-xs' },
      sm: { root: 'min-h-9 px-sm', label: 'text-sm' },
      md: { root: 'min-h-10 px-default', label: 'text-base' },
      lg: { root: 'min-h-12 px-default', label: 'text-lg' },
    },
    rounded: { default: { root: 'rounded-sm' }, pill: { root: 'rounded-pill' } },
    selected: { true: {} },
    disabled: { true: { root: 'opacity-50' }, false: { root: 'active:bg-background-secondary-hover' } },
  },
  compoundVariants: [
    {
      variant: 'default',
      selected: true,
      class: { root: 'border-border-primary-hover bg-background-secondary shadow-inset' },
    },
    { variant: 'subtle', selected: true, class: { root: 'bg-background-tertiary' } },
  ],
});

/**
 * `onPress` is left out because the toggle state supplies it; callers listen to `onPressedChange`.
 */
export type QelToggleButtonProps = Omit<ComponentProps<typeof QelPressable>, 'children' | 'onPress'> &
  ToggleStateProps & {
    variant?: 'default' | 'subtle';
    size?: 'xs' | 'sm' | 'md' | 'lg';
    rounded?: 'default' | 'pill';
    /** A text, or one icon. */
    children?: ReactNode;
  };

/** A button that stays pressed, alone or inside a `QelToggleButtonGroup`. */
export function QelToggleButton({
  pressed,
  defaultPressed,
  onPressedChange,
  value,
  disabled,
  variant,
  size,
  rounded,
  className,
  children,
  ...props
}: QelToggleButtonProps) {
  const { group, selected, ...state } = useToggleButtonState({
    pressed,
    defaultPressed,
    onPressedChange,
    value,
    disabled,
  });
  // The button's own prop comes first, then the group's, then the default. In a group of size
  // `lg`, a button without a size is `lg` and one with `xs` stays `xs`. This is why the props
  // carry no defaults in the signature.
  const slots = toggleButton({
    variant: variant ?? group?.variant ?? 'default',
    size: size ?? group?.size ?? 'sm',
    rounded: rounded ?? group?.rounded ?? 'default',
    selected,
    disabled: state.disabled,
  });
  const color = selected ? 'primary' : 'secondary';

  // A single element counts as the icon and is recoloured; anything else, including several
  // children, is put into a text. The remaining props are spread last, so they can override the
  // role and the toggled props.
  return (
    <QelPressable
      role="button"
      disabled={state.disabled}
      onPress={state.onPress}
      className={cn(slots.root(), state.segmentClassName, className)}
      {...toggledProps(selected)}
      {...props}
    >
      {isValidElement(children) ? (
        colorizeIcon(children, `content.${color}`)
      ) : (
        <QelText weight="medium" color={color} numberOfLines={1} className={slots.label()}>
          {children}
        </QelText>
      )}
    </QelPressable>
  );
}
