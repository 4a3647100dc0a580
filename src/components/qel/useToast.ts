import { useRef, useState, type ComponentType } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { layer } from '@/navigation/layer/commands';
import type { Layout } from '@/navigation/layer/types';
import { fromScreen } from '@/navigation/waitingRequests';
import { ignoreSecondClick } from '@/platform/cancelPress';
import { triggerHaptic } from '@/platform/haptics';
import { ToastNavV2 } from './toast/ToastNavV2';

export type ToastOptions = {
  /** Milliseconds until the toast leaves by itself. */
  timeout?: number;
  haptics?: boolean;
};

/**
 * Shows `Component` (almost always `QelToast`) as a toast, which outlives the screen that opened it.
 * `close` and `isVisible` follow the most recent one; `open` and `close` never change.
 */
export function useToast<Props extends object>(
  Component: ComponentType<Props>,
  { timeout = 4000, haptics = true }: ToastOptions = {},
) {
  const [isVisible, setIsVisible] = useState(false);
  // The promise of the overlay's id, so that a close which comes before the id still reaches the toast.
  const latest = useRef<Promise<string>>(null);

  const forget = () => {
    latest.current = null;
    setIsVisible(false);
  };

  const open = useStableCallback((props: Props) => {
    if (haptics && !latest.current) triggerHaptic('selection');

    const overlay: Layout = {
      component: {
        name: ToastNavV2.componentName,
        options: ToastNavV2.options,
        passProps: {
          Component,
          props,
          timeout,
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
