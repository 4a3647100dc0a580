import { useRef, useState, type ComponentType } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { layer } from '@/navigation/layer/commands';
import { CommandName, type Layout } from '@/navigation/layer/types';
import { footerHeights } from '@/navigation/footerHeights';
import { useNavigationContextSafe } from '@/navigation/NavigationContext';
import { fromScreen } from '@/navigation/waitingRequests';
import { ignoreSecondClick } from '@/platform/cancelPress';
import { triggerHaptic } from '@/platform/haptics';
import { spacePx } from '@/theme/tokens';
import { ToastNavV2 } from './toast/ToastNavV2';

const TAB_BAR_CLEARANCE = 78;

export type ToastOptions = {
  /** Milliseconds until the toast leaves by itself. */
  timeout?: number;
  haptics?: boolean;
  /** Keep the card above the tab bar. */
  hasBottomInset?: boolean;
  /** What that takes, if more than a tab bar is to stay in sight. */
  clearance?: number;
};

/**
 * Shows `Component` (almost always `QelToast`) as a toast, which outlives the screen that opened it.
 * `close` and `isVisible` follow the most recent one; `open` and `close` never change.
 */
export function useToast<Props extends object>(
  Component: ComponentType<Props>,
  { timeout = 4000, haptics = true, hasBottomInset = true, clearance = TAB_BAR_CLEARANCE }: ToastOptions = {},
) {
  const insets = useSafeAreaInsets();
  const screen = useNavigationContextSafe();
  const [isVisible, setIsVisible] = useState(false);
  // The promise of the overlay's id, so that a close which comes before the id still reaches the toast.
  const latest = useRef<Promise<string>>(null);

  const forget = () => {
    latest.current = null;
    setIsVisible(false);
  };

  const open = useStableCallback((props: Props) => {
    if (haptics && !latest.current) triggerHaptic('selection');

    // Whatever went wrong, the button that tries again stays in reach.
    const footer = footerHeights.get(screen?.componentId ?? '') ?? 0;
    const isModal = screen?.commandUsedToShowScreen === CommandName.ShowModal;
    const aboveFooter = footer && footer + spacePx.xs + (isModal ? 0 : insets.bottom + TAB_BAR_CLEARANCE);
    const bottom = Math.max(insets.bottom + (hasBottomInset ? clearance : 0), aboveFooter);
    const overlay: Layout = {
      component: {
        name: ToastNavV2.componentName,
        options: ToastNavV2.options,
        passProps: {
          Component,
          props,
          timeout,
          style: { position: 'absolute', left: spacePx.default, right: spacePx.default, bottom },
          onDidClose: () => latest.current === overlayId && forget(),
        },
      },
    };
    const overlayId = new Promise<string>((resolve) => fromScreen(() => resolve(layer.showOverlay(overlay))));
    latest.current = overlayId;
    setIsVisible(true);
  });

  const close = useStableCallback(() => {
    ignoreSecondClick();
    void latest.current?.then((id) => layer.dismissOverlay(id));
    forget();
  });

  return { open, close, isVisible };
}
