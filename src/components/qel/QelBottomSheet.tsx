/*
 * Assembles a bottom sheet from its parts, either as one element driven by props or piece by piece
 * through the names attached to the exported component. The root puts a ref in context, and the
 * trigger reads that ref and calls `present` on it when pressed. Nothing opens until the ref has
 * been filled with a handle.
 */
import { use, useRef, type ComponentProps, type ReactNode } from 'react';
import type { GestureResponderEvent } from 'react-native';
import { evaluateRenderProp, type RenderProp } from './compound/evaluateRenderProp';
import { QelPressable } from './QelPressable';
import { SheetActionButton, SheetHeaderButton } from './sheet/SheetButtons';
import {
  SheetBody,
  SheetContent,
  SheetFooter,
  SheetHero,
  SheetRootContext,
  type SheetContentProps,
} from './sheet/SheetContent';
import { SheetDescription, SheetHeader, SheetHeaderSlot, SheetTitle } from './sheet/SheetHeader';
import type { SheetHandle } from './sheet/useSheetPresence';

export type QelBottomSheetHandle = SheetHandle;

export type QelBottomSheetProps = SheetContentProps & {
  title?: ReactNode;
  subtitle?: ReactNode;
  headerLeft?: ReactNode;
  headerRight?: ReactNode;
  /** A picture at the top of the sheet, under the header. */
  hero?: ReactNode;
  /** The footer's buttons: one `ActionButton`, or a fragment of them. */
  actions?: ReactNode;
};

type PressableProps = ComponentProps<typeof QelPressable>;

function QelBottomSheetRoot({ children }: { children?: ReactNode }) {
  // The ref keeps one identity across renders, so the context value does not change when a handle
  // is put in it and no consumer is drawn again for that.
  const sheetRef = useRef<SheetHandle>(null);
  return <SheetRootContext value={sheetRef}>{children}</SheetRootContext>;
}

function QelBottomSheetTrigger({
  render,
  onPress,
  ...props
}: PressableProps & { render?: RenderProp<PressableProps, undefined> }) {
  const sheetRef = use(SheetRootContext);
  const triggerProps: PressableProps = {
    ...props,
    // The caller's `onPress` is taken out of the props and called from here, so giving one adds to
    // the opening instead of replacing it. It runs first, so an error thrown there keeps the sheet
    // shut.
    onPress: (event: GestureResponderEvent) => {
      onPress?.(event);
      void sheetRef?.current?.present();
    },
  };

  // The button role is added only to the default pressable. An element given through `render` has
  // to bring its own.
  return render ? (
    evaluateRenderProp(render, triggerProps, undefined)
  ) : (
    <QelPressable role="button" {...triggerProps} />
  );
}

function QelBottomSheetComposite({
  title,
  subtitle,
  headerLeft,
  headerRight,
  hero,
  actions,
  children,
  ...props
}: QelBottomSheetProps) {
  // One truthy header prop is enough to draw the header, and both side slots and the description
  // then come with it, even when empty. The root made here encloses just this sheet, so a
  // `Trigger` beside it cannot reach its ref; that takes an explicit `Root` around both `Trigger`
  // and `Content`.
  return (
    <QelBottomSheetRoot>
      <SheetContent {...props}>
        {title || subtitle || headerLeft || headerRight ? (
          <SheetHeader>
            <SheetHeaderSlot side="left">{headerLeft}</SheetHeaderSlot>
            {title ? <SheetTitle>{title}</SheetTitle> : null}
            <SheetDescription>{subtitle}</SheetDescription>
            <SheetHeaderSlot side="right">{headerRight}</SheetHeaderSlot>
          </SheetHeader>
        ) : null}
        {hero ? <SheetHero>{hero}</SheetHero> : null}
        <SheetBody>{children}</SheetBody>
        {actions ? <SheetFooter>{actions}</SheetFooter> : null}
      </SheetContent>
    </QelBottomSheetRoot>
  );
}

/** A sheet that rises over the whole app. Open it through its reference (`present`) or with a `Trigger`. */
export const QelBottomSheet = Object.assign(QelBottomSheetComposite, {
  Root: QelBottomSheetRoot,
  Trigger: QelBottomSheetTrigger,
  Content: SheetContent,
  Header: SheetHeader,
  HeaderSlot: SheetHeaderSlot,
  HeaderButton: SheetHeaderButton,
  Title: SheetTitle,
  Description: SheetDescription,
  Hero: SheetHero,
  Body: SheetBody,
  Footer: SheetFooter,
  ActionButton: SheetActionButton,
});
