/*
 * Draws the card of a toast, from props or from parts. The composite turns its props into the same
 * parts that are exported for building a card by hand. The root below it sets the dark theme,
 * provides the variant through a context and decides whether the whole card can be pressed.
 */
import { cloneElement, createContext, isValidElement, use, type ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { cn, tv } from '@/theme/classNames';
import { DarkThemeProvider } from '@/theme/ThemeScope';
import { QelAlertCircleIcon, QelCheckCircleIcon } from './QelIcon';
import { QelPressable } from './QelPressable';
import { QelSpinner } from './QelSpinner';
import { QelText } from './QelText';
import { QelView } from './QelView';
import { flattenFragments } from './compound/slots';

/**
 * There are no variants to choose, so the slots are resolved once, when the module loads. Each
 * slot is still a function that merges in the `className` it is given.
 */
const slots = tv({
  slots: {
    root: 'flex-row rounded-default border border-border-primary bg-background-frosted shadow-md',
    content: 'flex-1 flex-row overflow-hidden rounded-default',
    iconSlot: 'shrink-0 items-center justify-center pl-default',
    body: 'flex-1 flex-col justify-center gap-3xs p-default',
    actionsPanel: 'flex-col border-l border-l-border-primary',
    actionButton: 'grow items-center justify-center px-default py-2xs active:opacity-60',
  },
})();

/**
 * These elements are shared by all toasts, which is fine because React elements are immutable. The
 * null of `default` means that no icon slot is drawn.
 */
const VARIANT_ICONS = {
  default: null,
  success: <QelCheckCircleIcon size="lg" color="content.success" />,
  error: <QelAlertCircleIcon size="lg" color="content.danger" />,
  loading: <QelSpinner color="neutral" />,
};

type QelToastVariant = keyof typeof VARIANT_ICONS;

type PartProps = { children?: ReactNode; className?: string };
type RootProps = PartProps & {
  role?: 'link';
  variant?: QelToastVariant;
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
};
/**
 * `divider` is normally filled in by the surrounding actions panel; a value set on the action
 * itself wins, even false.
 */
type ActionProps = PartProps & { onPress?: () => void; divider?: boolean };

export type QelToastProps = Omit<RootProps, 'children' | 'role'> & {
  title?: ReactNode;
  description?: ReactNode;
  /** Replaces the variant's icon; null removes it. */
  accessory?: ReactNode;
  actions?: readonly { text: string; onPress: () => void }[];
};

/**
 * The composite picks its icon from the prop, so this context serves content placed inside the
 * card, which reads it through the hook below.
 */
const VariantContext = createContext<QelToastVariant>('default');

/** The variant of the enclosing toast. */
export const useQelToastVariant = () => use(VariantContext);

/**
 * With `onPress` the card is a pressable, otherwise a plain view. Adding or removing the handler
 * while the toast is shown changes the element type, so React mounts the content anew and its
 * state is lost.
 */
function QelToastRoot({ variant = 'default', className, onPress, ...props }: RootProps) {
  return (
    <DarkThemeProvider>
      <VariantContext value={variant}>
        {onPress ? (
          <QelPressable onPress={onPress} className={cn(slots.root(), 'active:opacity-80', className)} {...props} />
        ) : (
          <QelView className={slots.root({ className })} {...props} />
        )}
      </VariantContext>
    </DarkThemeProvider>
  );
}

function QelToastContent({ className, children }: PartProps) {
  return <QelView className={slots.content({ className })}>{children}</QelView>;
}

function QelToastIconSlot({ className, children }: PartProps) {
  return <QelView className={slots.iconSlot({ className })}>{children}</QelView>;
}

function QelToastBody({ className, children }: PartProps) {
  return <QelView className={slots.body({ className })}>{children}</QelView>;
}

function QelToastTitle(props: PartProps) {
  return <QelText size="sm" weight="medium" {...props} />;
}

function QelToastDescription({ className, ...props }: PartProps) {
  return <QelText size="xs" className={cn('opacity-70', className)} {...props} />;
}

function QelToastActions({ className, children }: PartProps) {
  // Fragments are opened first, so that actions grouped in one are counted singly. Strings, null
  // and other non-elements are dropped, as they cannot be cloned.
  const actions = flattenFragments(children).filter((child) => isValidElement<ActionProps>(child));
  // Each action but the last gets a line below it: of two actions, index 0 is below 1 and gets the
  // divider, index 1 does not. The prop is set on whatever element is passed, so a custom child
  // should accept `divider`.
  return (
    <QelView className={slots.actionsPanel({ className })}>
      {actions.map((action, index) =>
        cloneElement(action, { divider: action.props.divider ?? index < actions.length - 1 }),
      )}
    </QelView>
  );
}

function QelToastAction({ divider, className, onPress, children }: ActionProps) {
  return (
    <QelPressable
      role="button"
      onPress={onPress}
      className={cn(slots.actionButton(), divider && 'border-b border-b-border-primary', className)}
    >
      <QelText size="xs" weight="bold" className="tracking-wider uppercase">
        {children}
      </QelText>
    </QelPressable>
  );
}

/**
 * Defaults are evaluated from left to right, so `variant` must stay ahead of `accessory`, which
 * looks up its icon by it. A default applies only to undefined, and so a null accessory stays null
 * and removes the icon.
 */
function QelToastComposite({
  title,
  description,
  variant = 'default',
  accessory = VARIANT_ICONS[variant],
  actions = [],
  ...props
}: QelToastProps) {
  // A button may not hold buttons.
  const role = props.onPress && actions.length > 0 ? 'link' : undefined;

  // The action's text is also its React key, so two actions of one toast must not share a text.
  // The actions panel is left out entirely for an empty list, which avoids a bare border at the
  // side.
  return (
    <QelToastRoot variant={variant} role={role} {...props}>
      <QelToastContent>
        {accessory ? <QelToastIconSlot>{accessory}</QelToastIconSlot> : null}
        <QelToastBody>
          {title != null && <QelToastTitle>{title}</QelToastTitle>}
          {description != null && <QelToastDescription>{description}</QelToastDescription>}
        </QelToastBody>
        {actions.length > 0 && (
          <QelToastActions>
            {actions.map(({ text, onPress }) => (
              <QelToastAction key={text} onPress={onPress}>
                {text}
              </QelToastAction>
            ))}
          </QelToastActions>
        )}
      </QelToastContent>
    </QelToastRoot>
  );
}

/** The card of a toast, dark in both themes. Show it with `useToast(QelToast)`. */
export const QelToast = Object.assign(QelToastComposite, {
  Root: QelToastRoot,
  Content: QelToastContent,
  IconSlot: QelToastIconSlot,
  Body: QelToastBody,
  Title: QelToastTitle,
  Description: QelToastDescription,
  Actions: QelToastActions,
  Action: QelToastAction,
});
