/*
 * Draws a text link with optional icons at either end. What a press does is settled first, and the
 * rest follows from it: whether the link is enabled, its colour, and which icon is drawn
 * automatically. Text and icons share one colour name, so they change together.
 */
import type { ComponentProps, ReactNode } from 'react';
import { openURL } from '@/lib/links/openURL';
import { cn } from '@/theme/classNames';
import { colorizeIcon } from './compound/colorizeIcon';
import { QelChevronRightIcon, QelExternalLinkIcon } from './QelIcon';
import { QelPressable } from './QelPressable';
import { QelText } from './QelText';
import { QelView } from './QelView';

/**
 * Each value serves twice, as the text's `color` and as the end of a `content.` token for the
 * icons, so it must exist in both.
 */
const TONE_COLORS = {
  default: 'link',
  'neutral-primary': 'primary',
  'neutral-secondary': 'secondary',
  danger: 'danger',
} as const;

/**
 * Points for the automatic end icon alone; icons passed in as nodes keep their own size.
 */
const ICON_POINTS = { '2xs': 10, xs: 12, sm: 14, base: 16, lg: 18, '20': 20, xl: 24, '2xl': 30, '3xl': 40 };

export type QelLinkProps = Omit<ComponentProps<typeof QelPressable>, 'children'> & {
  tone?: keyof typeof TONE_COLORS;
  size?: keyof typeof ICON_POINTS;
  weight?: 'book' | 'medium';
  icon?: ReactNode;
  /** True draws a chevron, or the external-link icon when the press opens `href`. */
  endIcon?: ReactNode;
  /** Opened on a press, unless there is an `onPress`. */
  href?: string;
  children?: ReactNode;
};

function QelLinkRoot({
  tone = 'default',
  size = 'base',
  weight = 'medium',
  icon,
  endIcon,
  href,
  onPress,
  disabled,
  className,
  children,
  ...props
}: QelLinkProps) {
  // An empty `href` counts as none. The promise is dropped with `void`, so the press handler
  // returns nothing.
  const openHref = href && !onPress ? () => void openURL(href) : undefined;
  const handlePress = onPress ?? openHref;
  // A link with nothing to do is disabled, even if `disabled` was not set.
  const isDisabled = disabled || !handlePress;
  const color = isDisabled ? 'secondary' : TONE_COLORS[tone];
  const AutomaticIcon = openHref ? QelExternalLinkIcon : QelChevronRightIcon;

  // An absent or false icon yields null, so no empty view takes up a gap in the row.
  const renderIcon = (node: ReactNode) =>
    node ? (
      <QelView className="shrink-0 items-center justify-center">{colorizeIcon(node, `content.${color}`)}</QelView>
    ) : null;

  return (
    <QelPressable
      role="link"
      disabled={isDisabled}
      onPress={handlePress}
      className={cn('flex-row items-center gap-2xs self-start', !isDisabled && 'active:opacity-70', className)}
      {...props}
    >
      {renderIcon(icon)}
      <QelText size={size} weight={weight} color={color} className="shrink">
        {children}
      </QelText>
      {renderIcon(endIcon === true ? <AutomaticIcon size={ICON_POINTS[size]} /> : endIcon)}
    </QelPressable>
  );
}

export const QelLink = Object.assign(QelLinkRoot, { Root: QelLinkRoot });
