/*
 * Draws a centered placeholder for a screen or list with nothing in it. The root takes a variant
 * and shares it by context, so the icon part can pick its background and color without being told.
 * The short form builds the same parts from props, and callers who need more control compose the
 * parts themselves.
 */
import { createContext, use, type ComponentProps, type ReactNode } from 'react';
import { tv } from '@/theme/classNames';
import { QelIconDefaults } from './QelIcon';
import { QelText } from './QelText';
import { QelView } from './QelView';

/**
 * The variant adds classes to the `icon` slot alone, which is why the other parts can ask for
 * their classes without naming it.
 */
const emptyClasses = tv({
  slots: {
    root: 'items-center justify-center gap-2xs px-xl py-2xl',
    icon: 'mb-sm items-center justify-center',
    title: 'text-center',
    description: 'max-w-80 text-center',
    actions: 'mt-sm flex-row flex-wrap items-center justify-center gap-xs',
  },
  variants: {
    variant: {
      default: { icon: 'size-12 rounded-full bg-background-secondary' },
      brand: { icon: 'size-12 rounded-full bg-background-brand-subtle' },
      success: { icon: 'size-12 rounded-full bg-background-success' },
      danger: { icon: 'size-12 rounded-full bg-background-danger' },
      unstyled: {},
    },
  },
});

/**
 * The root's variant type is taken from these keys. `unstyled` has no entry, so it is a choice for
 * the icon part and not for the root.
 */
const ICON_COLORS = {
  default: 'content.secondary',
  brand: 'content.brand',
  success: 'content.success',
  danger: 'content.danger',
} as const;

type QelEmptyVariant = keyof typeof ICON_COLORS;

type ViewProps = ComponentProps<typeof QelView>;
type TextProps = ComponentProps<typeof QelText>;
type RootProps = ViewProps & { variant?: QelEmptyVariant };
export type QelEmptyProps = RootProps & { title?: ReactNode; description?: ReactNode; icon?: ReactNode };

/**
 * The default applies to an icon used outside a root.
 */
const VariantContext = createContext<QelEmptyVariant>('default');

function Root({ variant = 'default', className, ...props }: RootProps) {
  return (
    <VariantContext value={variant}>
      <QelView className={emptyClasses().root({ className })} {...props} />
    </VariantContext>
  );
}

/**
 * Under a danger root, an icon without a variant of its own gets a `size-12` circle in the danger
 * background, and its children get `xl` and `content.danger` as icon defaults. `unstyled` skips
 * both the circle and the defaults.
 */
function Icon({
  variant: ownVariant,
  className,
  children,
  ...props
}: ViewProps & { variant?: QelEmptyVariant | 'unstyled' }) {
  const rootVariant = use(VariantContext);
  const variant = ownVariant ?? rootVariant;
  return (
    <QelView className={emptyClasses({ variant }).icon({ className })} {...props}>
      {variant === 'unstyled' ? (
        children
      ) : (
        <QelIconDefaults value={{ size: 'xl', color: ICON_COLORS[variant] }}>{children}</QelIconDefaults>
      )}
    </QelView>
  );
}

function Title({ className, ...props }: TextProps) {
  return <QelText weight="medium" className={emptyClasses().title({ className })} {...props} />;
}

function Description({ className, ...props }: TextProps) {
  return <QelText size="sm" color="secondary" className={emptyClasses().description({ className })} {...props} />;
}

function Actions({ className, ...props }: ViewProps) {
  return <QelView className={emptyClasses().actions({ className })} {...props} />;
}

/**
 * Each part is left out when its prop is falsy, so an empty string as title draws no line.
 * `variant` travels in `props` to the root and reaches the icon by context.
 */
function ShortForm({ icon, title, description, children, ...props }: QelEmptyProps) {
  return (
    <Root {...props}>
      {!!icon && <Icon>{icon}</Icon>}
      {!!title && <Title>{title}</Title>}
      {!!description && <Description>{description}</Description>}
      {children}
    </Root>
  );
}

export const QelEmpty = Object.assign(ShortForm, { Root, Icon, Title, Description, Actions });
