/*
 * Draws a small label with room for one element before it and one after it. The root sorts its
 * children into parts, fills the gaps from `dotColor`, loose children and `onDismiss`, and hands
 * the label its styling through a context. That way a label placed by the caller looks the same as
 * one the root makes itself.
 */
import { createContext, use, type ComponentProps, type ReactNode } from 'react';
import { cn, tv } from '@/theme/classNames';
import type { ColorName } from '@/theme/colors';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { QelXIcon } from './QelIcon';
import { QelPressable } from './QelPressable';
import { QelText } from './QelText';
import { QelView } from './QelView';
import { pickParts } from './compound/slots';

/**
 * The negative margins of `dismiss` cancel the root's padding, so its pressed background reaches
 * the tag's edges. They must match: `py-3xs` on the root goes with `-my-3xs` here, and `px-xs`
 * with `-mr-xs`.
 */
const tag = tv({
  slots: {
    root: 'shrink-0 flex-row items-center gap-xs overflow-hidden bg-background-secondary px-xs',
    dismiss:
      '-mr-xs -ml-2xs shrink-0 items-center justify-center self-stretch overflow-hidden pr-1.75 pl-2xs active:bg-background-secondary-hover',
    dismissIcon: 'flex-1 items-center justify-center',
    label: 'shrink',
  },
  variants: {
    size: {
      sm: { root: 'py-3xs', dismiss: '-my-3xs', label: 'text-xs' },
      md: { root: 'py-2xs', dismiss: '-my-2xs', label: 'text-base' },
    },
    rounded: {
      default: { root: 'rounded-sm', dismiss: 'rounded-r-sm', dismissIcon: 'translate-x-px' },
      pill: { root: 'rounded-pill', dismiss: 'rounded-r-pill' },
    },
  },
});

export type QelTagProps = ComponentProps<typeof QelView> & {
  size?: 'sm' | 'md';
  strong?: boolean;
  rounded?: 'default' | 'pill';
  dotColor?: ColorName;
  onDismiss?: () => void;
};

/**
 * The empty default lets a label render without a root, at book weight and with no size class from
 * the tag.
 */
const TagContext = createContext<{ labelClassName?: string; strong?: boolean }>({});

function QelTagStartElement({ children }: { children?: ReactNode }) {
  return <QelView className="shrink-0 flex-row items-center justify-center">{children}</QelView>;
}

function QelTagEndElement({ children }: { children?: ReactNode }) {
  return <QelView className="shrink-0 items-center justify-center">{children}</QelView>;
}

function QelTagLabel({ className, ...props }: ComponentProps<typeof QelText>) {
  const { labelClassName, strong } = use(TagContext);
  return (
    <QelText
      numberOfLines={1}
      weight={strong ? 'medium' : 'book'}
      className={cn(labelClassName, className)}
      {...props}
    />
  );
}

/**
 * A component of its own, so that the colour hook runs only when there is a colour to look up.
 */
function TagDot({ color }: { color: ColorName }) {
  return <QelView className="size-3 shrink-0 rounded-round" style={{ backgroundColor: useCSSColorVariable(color) }} />;
}

const PARTS = { start: QelTagStartElement, label: QelTagLabel, end: QelTagEndElement };

function QelTagRoot({
  size = 'sm',
  strong,
  rounded = 'default',
  dotColor,
  onDismiss,
  className,
  children,
  ...props
}: QelTagProps) {
  const slots = tag({ size, rounded });
  // `rest` holds the children that are none of the known parts, such as the plain string in a
  // simple tag.
  const { start, label, end, rest } = pickParts(children, PARTS);

  // Without `onDismiss` this is undefined and nothing is drawn. The icon has no text, so the
  // button is named by its `aria-label`.
  const dismissButton = onDismiss && (
    <QelPressable useMinimumArea role="button" aria-label="Dismiss" className={slots.dismiss()} onPress={onDismiss}>
      {({ pressed }) => (
        <QelView className={slots.dismissIcon()}>
          <QelXIcon size="xs" color={pressed ? 'content.primary' : 'content.secondary'} />
        </QelView>
      )}
    </QelPressable>
  );

  // An explicit part wins over the prop for the same place: a start element replaces the dot, and
  // an end element replaces the dismiss button. Loose children become the label only when no label
  // part is given, and are not drawn otherwise.
  return (
    <TagContext value={{ labelClassName: slots.label(), strong }}>
      <QelView className={slots.root({ className })} {...props}>
        {start ?? (dotColor && <TagDot color={dotColor} />)}
        {label ?? (rest.length > 0 && <QelTagLabel>{rest}</QelTagLabel>)}
        {end ?? dismissButton}
      </QelView>
    </TagContext>
  );
}

/** A label with an optional coloured dot and an optional dismiss button. */
export const QelTag = Object.assign(QelTagRoot, {
  Root: QelTagRoot,
  StartElement: QelTagStartElement,
  Label: QelTagLabel,
  EndElement: QelTagEndElement,
});
