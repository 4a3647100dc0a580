/*
 * Draws a small label whose look comes from a size, a colour, a variant and a corner shape. The
 * root turns those into class names and an icon colour token, sorts its children into start, label
 * and end parts, and fills missing parts from the icon props and loose children. A context hands
 * the text classes and the token down, so parts written out by the caller are styled like the ones
 * the root makes.
 */
import { createContext, use, type ComponentProps, type ReactNode } from 'react';
import { cn, tv } from '@/theme/classNames';
import type { ColorName } from '@/theme/colors';
import { colorizeIcon } from './compound/colorizeIcon';
import { QelText } from './QelText';
import { QelView } from './QelView';
import { pickParts } from './compound/slots';

const badge = tv({
  slots: {
    root: 'shrink-0 grow-0 flex-row items-center gap-2xs overflow-hidden px-xs',
    text: 'font-primary-medium text-xs',
  },
  variants: {
    size: {
      lg: { root: 'px-sm py-2xs', text: 'text-base' },
      md: { root: 'py-2xs' },
      sm: { root: 'py-3xs' },
      xs: { root: 'py-0' },
    },
    rounded: { default: { root: 'rounded-sm' }, pill: { root: 'rounded-pill' } },
    color: {
      'gray-primary': { root: 'bg-background-tertiary', text: 'text-content-primary' },
      'gray-secondary': { root: 'bg-background-secondary', text: 'text-content-secondary' },
      brand: { root: 'bg-background-brand-subtle', text: 'text-content-brand' },
      blue: { root: 'bg-background-info', text: 'text-content-info' },
      green: { root: 'bg-background-success', text: 'text-content-success' },
      red: { root: 'bg-background-danger', text: 'text-content-danger' },
      yellow: { root: 'bg-background-warning', text: 'text-content-warning' },
    },
    // The fills are text colours, which are pale in the dark theme: there the writing is dark.
    variant: { subtle: {}, solid: { text: 'text-background-primary' } },
  },
  compoundVariants: [
    { variant: 'solid', color: ['gray-primary', 'gray-secondary'], class: { root: 'bg-content-secondary' } },
    { variant: 'solid', color: 'brand', class: { root: 'bg-background-brand', text: 'text-content-white' } },
    { variant: 'solid', color: 'blue', class: { root: 'bg-content-info' } },
    { variant: 'solid', color: 'green', class: { root: 'bg-content-success' } },
    { variant: 'solid', color: 'red', class: { root: 'bg-content-danger' } },
    { variant: 'solid', color: 'yellow', class: { root: 'bg-content-warning' } },
  ],
});

/**
 * Icons take a colour token where text takes a class, so these must stay in step with the text
 * classes above: blue is 'text-content-info' there and 'content.info' here.
 */
const SUBTLE_ICON_TOKENS = {
  'gray-primary': 'content.primary',
  'gray-secondary': 'content.secondary',
  brand: 'content.brand',
  blue: 'content.info',
  green: 'content.success',
  red: 'content.danger',
  yellow: 'content.warning',
} satisfies Record<string, ColorName>;

/**
 * Derived from the token table, so a new colour starts there and then needs its classes above.
 */
export type QelBadgeColor = keyof typeof SUBTLE_ICON_TOKENS;

export type QelBadgeProps = ComponentProps<typeof QelView> & {
  size?: 'lg' | 'md' | 'sm' | 'xs';
  color?: QelBadgeColor;
  variant?: 'subtle' | 'solid';
  rounded?: 'default' | 'pill';
  textClassName?: string;
  icon?: ReactNode;
  endIcon?: ReactNode;
};

/**
 * The empty default means a part used outside a badge gets no text class and no icon token.
 */
const BadgeContext = createContext<{ textClassName?: string; iconToken?: ColorName }>({});

function QelBadgeStartElement({ children }: { children?: ReactNode }) {
  const { iconToken } = use(BadgeContext);
  return <QelView className="shrink-0 items-center justify-center">{colorizeIcon(children, iconToken)}</QelView>;
}

function QelBadgeEndElement(props: { children?: ReactNode }) {
  return <QelBadgeStartElement {...props} />;
}

/**
 * The caller's className is passed after the badge's text classes, so it comes last in the merge.
 */
function QelBadgeLabel({ className, ...props }: ComponentProps<typeof QelText>) {
  return <QelText className={cn(use(BadgeContext).textClassName, className)} {...props} />;
}

const PARTS = { start: QelBadgeStartElement, label: QelBadgeLabel, end: QelBadgeEndElement };

function QelBadgeRoot({
  size = 'md',
  color = 'gray-secondary',
  variant = 'subtle',
  rounded = 'default',
  className,
  textClassName,
  icon,
  endIcon,
  children,
  ...props
}: QelBadgeProps) {
  const slots = badge({ size, color, variant, rounded });
  // Repeats for icons what the solid text classes do: white on brand, 'background.primary' on the
  // other colours. Change the two together.
  const solidToken = color === 'brand' ? 'content.white' : 'background.primary';
  const iconToken = variant === 'solid' ? solidToken : SUBTLE_ICON_TOKENS[color];
  // Explicit parts win over the props: with a StartElement among the children, icon is ignored.
  // Loose children become the label unless a Label is given, in which case they are not drawn.
  // textClassName reaches the label made here, not one the caller wrote.
  const { start, label, end, rest } = pickParts(children, PARTS);

  return (
    <BadgeContext value={{ textClassName: slots.text(), iconToken }}>
      <QelView className={slots.root({ className })} {...props}>
        {start ?? (icon ? <QelBadgeStartElement>{icon}</QelBadgeStartElement> : null)}
        {label ?? (rest.length > 0 && <QelBadgeLabel className={textClassName}>{rest}</QelBadgeLabel>)}
        {end ?? (endIcon ? <QelBadgeEndElement>{endIcon}</QelBadgeEndElement> : null)}
      </QelView>
    </BadgeContext>
  );
}

/** A small pill for a status or a count. */
export const QelBadge = Object.assign(QelBadgeRoot, {
  Root: QelBadgeRoot,
  StartElement: QelBadgeStartElement,
  Label: QelBadgeLabel,
  EndElement: QelBadgeEndElement,
});
