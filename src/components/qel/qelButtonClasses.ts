/*
 * Builds a button's class string from its variant, colour scheme, size, rounding and state. Single
 * choices add their own classes, and the compound entries add those that depend on two choices
 * together.
 */
import { tv } from '@/theme/classNames';

/**
 * Feedback for the gray subtle buttons; the web prefix limits the hover class to the browser.
 */
const PRESSED_GRAY = 'active:bg-background-secondary-hover web:hover:bg-background-secondary-hover';

/**
 * `colorScheme` has no classes of its own and takes effect only with the subtle variant. An
 * icon-only button drops its side padding and gets a width equal to its height, such as h-11 with
 * w-11, which makes it square. There are no default variants: without a `size`, a button gets no
 * height from here. `dimmed` changes the look and does not stop presses.
 */
export const qelButtonClasses = tv({
  base: 'focus-ring-outside flex-row items-center justify-center border border-transparent active:opacity-80',
  variants: {
    variant: {
      primary: 'bg-background-brand active:bg-background-brand-hover web:hover:bg-background-brand-hover',
      default:
        'border-border-primary bg-background-primary shadow-sm active:bg-background-secondary-hover web:hover:border-border-primary-hover',
      danger:
        'border-border-primary bg-background-primary shadow-sm active:bg-background-danger web:hover:border-border-danger',
      text: 'active:bg-background-secondary-hover web:hover:bg-background-secondary',
      subtle: '',
    },
    colorScheme: { secondary: '', primary: '', brand: '', link: '', green: '', red: '', yellow: '' },
    size: { xs: 'h-7 px-2.5', sm: 'h-9 px-sm', md: 'h-11 px-default', lg: 'h-12 px-lg' },
    rounded: { default: 'rounded-md', pill: 'rounded-pill' },
    iconOnly: { true: 'px-0' },
    dimmed: { true: 'opacity-50 shadow-none' },
  },
  compoundVariants: [
    { variant: 'subtle', colorScheme: ['primary', 'secondary'], class: ['bg-background-secondary', PRESSED_GRAY] },
    { variant: 'subtle', colorScheme: ['brand', 'link'], class: 'bg-background-brand-subtle' },
    { variant: 'subtle', colorScheme: 'green', class: 'bg-background-success' },
    { variant: 'subtle', colorScheme: 'red', class: 'bg-background-danger' },
    { variant: 'subtle', colorScheme: 'yellow', class: 'bg-background-warning' },
    { rounded: 'default', size: ['md', 'lg'], class: 'rounded-lg' },
    { iconOnly: true, size: 'xs', class: 'w-7' },
    { iconOnly: true, size: 'sm', class: 'w-9' },
    { iconOnly: true, size: 'md', class: 'w-11' },
    { iconOnly: true, size: 'lg', class: 'w-12' },
  ],
});
