import { Children, createContext, isValidElement, use, useMemo, type PropsWithChildren, type ReactNode } from 'react';
import { cn } from '@/theme/classNames';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { qelButtonClasses } from './qelButtonClasses';
import { QelIconDefaults } from './QelIcon';
import { QelPressable, type QelPressableProps } from './QelPressable';
import { QelSpinner } from './QelSpinner';
import { QelText, type QelTextProps } from './QelText';
import { QelView } from './QelView';

// The hit slop brings the low ones to a touch target of 44 points. Sideways it could take a neighbour's presses.
const SIZES = {
  xs: { text: 'xs', icon: 'sm', spinner: '2xs', gap: 'gap-2xs', hitSlop: 8 },
  sm: { text: 'sm', icon: 'md', spinner: 'xs', gap: 'gap-1.5', hitSlop: 4 },
  md: { text: 'base', icon: 18, spinner: 'sm', gap: 'gap-xs', hitSlop: undefined },
  lg: { text: 'base', icon: 'lg', spinner: 'sm', gap: 'gap-xs', hitSlop: undefined },
} as const;

const SCHEME_INKS = {
  secondary: 'secondary',
  primary: 'primary',
  brand: 'brand',
  link: 'link',
  green: 'success',
  red: 'danger',
  yellow: 'warning',
} as const;

const VARIANT_INKS = {
  primary: 'white',
  default: 'primary',
  danger: 'danger',
  text: undefined,
  subtle: undefined,
} as const;

export type QelButtonProps = Omit<QelPressableProps, 'children'> & {
  /** A label, or `QelButton.Icon` and `QelButton.Label` in any order. */
  children?: ReactNode;
  variant?: keyof typeof VARIANT_INKS;
  /** The colour of the "subtle" and "text" variants. */
  colorScheme?: keyof typeof SCHEME_INKS;
  size?: keyof typeof SIZES;
  rounded?: 'default' | 'pill';
  icon?: ReactNode;
  endIcon?: ReactNode;
  /** Shows a spinner in place of the content, and takes no press. */
  isLoading?: boolean;
};

const LabelStyle = createContext<Pick<QelTextProps, 'size' | 'color'>>({});

/** With large text, a label that has no room gets smaller before it ends in dots. */
function QelButtonLabel({ className, ...props }: QelTextProps) {
  return (
    <QelText
      weight="medium"
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.75}
      {...use(LabelStyle)}
      {...props}
      className={cn('shrink', className)}
    />
  );
}

function QelButtonIcon({ children, className }: PropsWithChildren<{ className?: string }>) {
  return <QelView className={className}>{children}</QelView>;
}

function QelButtonRoot({
  children,
  variant = 'default',
  colorScheme = variant === 'text' ? 'link' : 'primary',
  size = 'sm',
  rounded = 'default',
  icon,
  endIcon,
  isLoading,
  className,
  ...props
}: QelButtonProps) {
  const measures = SIZES[size];
  const ink = VARIANT_INKS[variant] ?? SCHEME_INKS[colorScheme];
  const inkValue = useCSSColorVariable(`content.${ink}`);
  const labelStyle = useMemo(() => ({ size: measures.text, color: ink }), [measures, ink]);
  const iconStyle = useMemo(() => ({ size: measures.icon, color: `content.${ink}` as const }), [measures, ink]);

  const content = Children.toArray(children);
  const iconOnly = content.length === 0 && !(icon && endIcon);
  const dimmed = Boolean(props.disabled) && !isLoading;

  return (
    <QelPressable
      role="button"
      aria-busy={isLoading}
      hitSlop={iconOnly ? measures.hitSlop : { top: measures.hitSlop, bottom: measures.hitSlop }}
      {...props}
      className={qelButtonClasses({ variant, colorScheme, size, rounded, iconOnly, dimmed, className })}
    >
      {/* While loading the content stays, unseen: the button keeps its width and its spoken name. */}
      <QelView className={cn('shrink flex-row items-center', measures.gap, isLoading && 'opacity-0')}>
        <QelIconDefaults value={iconStyle}>
          <LabelStyle value={labelStyle}>
            {icon}
            {iconOnly || content.some(isValidElement) ? children : <QelButtonLabel>{children}</QelButtonLabel>}
            {endIcon}
          </LabelStyle>
        </QelIconDefaults>
      </QelView>
      {isLoading && (
        <QelView aria-hidden className="absolute inset-0 items-center justify-center">
          <QelSpinner size={measures.spinner} colorValue={inkValue} />
        </QelView>
      )}
    </QelPressable>
  );
}

export const QelButton = Object.assign(QelButtonRoot, {
  Root: QelButtonRoot,
  Icon: QelButtonIcon,
  Label: QelButtonLabel,
});
