/*
 * Assembles a sheet's content and decides how the sheet is sized, named and reset. The children
 * are sorted into header, hero, footer and rest; which of them exist decides the classes and
 * paddings. The result goes into `Sheet`, while a context inside it gives the body and the footer
 * their slots, the scroll mode and the shared scroll offset. The handle goes to the caller's ref
 * and, if there is one, to the root's.
 */
import { createContext, isValidElement, use, type ReactNode, type Ref, type RefObject } from 'react';
import { useSharedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCSSColorVariable } from '@/theme/useCSSColorVariable';
import { mergeRefs } from '../compound/mergeRefs';
import { QelView } from '../QelView';
import { flattenFragments, isPart, pickParts } from '../compound/slots';
import { Sheet, SheetScrollView, type Detent } from './Sheet';
import { bottomSheet, SheetContentContext, useSheetContent } from './sheetContext';
import { SheetHeader, SheetTitle } from './SheetHeader';
import type { SheetHandle } from './useSheetPresence';

const DETENTS = { auto: ['auto'], half: [0.5], full: [1] } as const;
/**
 * A scrollable half sheet can also be pulled up to its full height, as its body may hold more than
 * half a screen shows.
 */
const SCROLLABLE_DETENTS = { ...DETENTS, half: [0.5, 1] } as const;
const PAGE_WIDTH = 640;
const FORM_WIDTH = 480;
const MIN_BOTTOM_PADDING = 16;

/** Where the content leaves its handle for a trigger beside it. */
export const SheetRootContext = createContext<RefObject<SheetHandle | null> | undefined>(undefined);

type PartProps = { children?: ReactNode; className?: string };

export type SheetContentProps = PartProps & {
  ref?: Ref<SheetHandle>;
  size?: keyof typeof DETENTS;
  /** Replaces the detents of `size`. */
  snapPoints?: readonly Detent[];
  /** The body scrolls between the header and the footer. */
  scrollable?: boolean;
  actionsLayout?: 'inline' | 'stacked';
  grabber?: boolean;
  /** False makes the sheet narrower on a tablet. */
  pageSizing?: boolean;
  /** In the middle of a wide browser window, where the bottom edge is far from what was pressed. */
  centered?: boolean;
  /** The sheet's name for screen readers; by default its title. */
  accessibilityLabel?: string;
  /** Called once after each showing, whatever closed the sheet. */
  onDismiss?: () => void;
};

/**
 * The larger of the two, not their sum: an inset of 34 gives 34, an inset of 0 gives 16.
 */
function useBottomPadding() {
  return Math.max(useSafeAreaInsets().bottom, MIN_BOTTOM_PADDING);
}

export function SheetHero({ children }: { children?: ReactNode }) {
  return <QelView className="shrink-0 overflow-hidden">{children}</QelView>;
}

export function SheetBody({ children, className }: PartProps) {
  const { slots, scrollable, hasFooter, scrollY } = useSheetContent();
  const bottomPadding = useBottomPadding();
  // With a footer the body needs only 8, since the footer keeps clear of the screen's edge itself.
  // Without one, an inset of 34 gives 34 + 8 = 42.
  const body = (
    <QelView className={slots.body({ className })} style={{ paddingBottom: hasFooter ? 8 : bottomPadding + 8 }}>
      {children}
    </QelView>
  );

  if (!scrollable) return body;
  // The view starts from its content's height, then grows or shrinks with the room, which leaves
  // the header and the footer in place. Its offset goes into a shared value, so scrolling causes
  // no render.
  return (
    <SheetScrollView
      nestedScrollEnabled
      keyboardShouldPersistTaps="handled"
      style={{ flex: undefined, flexGrow: 1, flexShrink: 1, flexBasis: 'auto', overflow: 'scroll' }}
      onScroll={({ nativeEvent }) => scrollY.set(nativeEvent.contentOffset.y)}
    >
      {body}
    </SheetScrollView>
  );
}

export function SheetFooter({ children, className }: PartProps) {
  const { slots } = useSheetContent();
  // Fragments are opened so that each action gets its own wrapper. Text, null and false are
  // dropped, so an action behind a false condition leaves no empty cell.
  return (
    <QelView className={slots.footer({ className })} style={{ paddingBottom: useBottomPadding() }}>
      {flattenFragments(children)
        .filter(isValidElement)
        .map((action) => (
          <QelView key={action.key} className={slots.footerAction()}>
            {action}
          </QelView>
        ))}
    </QelView>
  );
}

function findTitleText(header: ReactNode) {
  if (!isPart(header, SheetHeader)) return undefined;
  // Only a title that is one plain string can name the sheet. Text mixed with an expression
  // arrives as an array and gives undefined; such a sheet needs `accessibilityLabel`.
  const title = flattenFragments(header.props.children).find((part) => isPart(part, SheetTitle))?.props.children;
  return typeof title === 'string' ? title : undefined;
}

const PARTS = { header: SheetHeader, hero: SheetHero, footer: SheetFooter };

export function SheetContent({
  ref,
  size = 'auto',
  snapPoints,
  scrollable = false,
  actionsLayout = 'inline',
  grabber = false,
  pageSizing = true,
  centered = false,
  accessibilityLabel,
  onDismiss,
  className,
  children,
}: SheetContentProps) {
  // Undefined when no root surrounds the content; the sheet is then opened through `ref` alone.
  const rootRef = use(SheetRootContext);
  const backgroundColor = useCSSColorVariable('background.page');
  const scrollY = useSharedValue(0);
  // The parts are drawn as header, hero, rest, footer, whatever their order among the children.
  const { header, hero, footer, rest } = pickParts(children, PARTS);
  // `snapPoints` wins over `size`. Otherwise 'half' gives [0.5], or [0.5, 1] when scrollable.
  const detents: readonly Detent[] = snapPoints ?? (scrollable ? SCROLLABLE_DETENTS : DETENTS)[size];
  // The body fills the sheet only when no detent is 'auto'. With 'auto' the sheet takes its height
  // from the content, so the content can't take its height from the sheet.
  const slots = bottomSheet({
    scrollable,
    actionsLayout,
    hasHeader: Boolean(header),
    hasHero: Boolean(hero),
    bodyFill: !detents.includes('auto'),
  });

  return (
    <Sheet
      ref={mergeRefs(ref, rootRef)}
      detents={detents}
      maxWidth={pageSizing ? PAGE_WIDTH : FORM_WIDTH}
      centered={centered}
      backgroundColor={backgroundColor}
      label={accessibilityLabel ?? findTitleText(header)}
      onDismiss={() => {
        // This component stays mounted while the sheet is closed, and so does the offset. Without
        // the reset, the next showing would begin with the old one although its body is back at
        // the top.
        scrollY.set(0);
        onDismiss?.();
      }}
    >
      <SheetContentContext value={{ slots, scrollable, hasFooter: Boolean(footer), scrollY }}>
        <QelView className={slots.content({ className })}>
          {header}
          {hero}
          {rest}
          {footer}
          {grabber && (
            <QelView className="absolute top-1.5 z-1 h-1 w-9 self-center rounded-full bg-border-primary-hover" />
          )}
        </QelView>
      </SheetContentContext>
    </Sheet>
  );
}
