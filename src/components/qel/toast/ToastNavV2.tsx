/*
 * Shows one toast in an overlay above the sheets and ties the end of its animation to the removal
 * of that overlay. The opener passes the component to draw, its props, a timeout and a callback;
 * ToastAnimation places the card by the insets computed here and calls back once it has faded out.
 * The registered name and options are what the opener uses to show the overlay.
 */
import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { layer } from '@/navigation/layer/commands';
import { useFrontInset } from '@/navigation/pinnedBars';
import { registerComponent } from '@/navigation/registerComponent';
import { AboveSheets } from '@/platform/AboveSheets';
import { spacePx } from '@/theme/tokens';
import { ToastAnimation } from './ToastAnimation';

type ToastOverlayProps<CardProps> = {
  Component: ComponentType<CardProps>;
  props: CardProps;
  timeout: number;
  onDidClose: (overlayId: string) => void;
  componentId: string;
};

/**
 * Of the two bottom distances the larger wins, so the safe area plus `xs` is a floor: if the front
 * inset drops to 0, the card still stays clear of the window's edge.
 */
function ToastOverlay<CardProps extends object>({
  Component,
  props,
  timeout,
  onDidClose,
  componentId,
}: ToastOverlayProps<CardProps>) {
  // The screen that opened it may have closed, and whatever comes next has buttons of its own to keep in reach.
  const bottom = Math.max(useFrontInset('bottom') + spacePx.default, useSafeAreaInsets().bottom + spacePx.xs);
  const left = useFrontInset('left') + spacePx.default;
  // The overlay is dismissed by its own id, so a toast that times out removes itself and leaves a
  // newer one alone.
  const handleDidClose = () => {
    layer.dismissOverlay(componentId);
    onDidClose(componentId);
  };

  return (
    <AboveSheets>
      <View style={styles.layer}>
        <ToastAnimation timeout={timeout} left={left} bottom={bottom} onDidClose={handleDidClose}>
          <View role="alert" aria-live="polite" style={styles.card}>
            <Component {...props} />
          </View>
        </ToastAnimation>
      </View>
    </AboveSheets>
  );
}

/** The overlay that holds one toast. */
export const ToastNavV2 = registerComponent(
  Object.assign(ToastOverlay, {
    componentName: 'ToastNavV2',
    options: {
      layout: { componentBackgroundColor: 'transparent' as const },
      overlay: { interceptTouchOutside: false },
    },
  }),
);

/**
 * In a strip wider than 480 the card stops growing and the strip's `alignItems` centres it; in a
 * narrower one it fills the width.
 */
const styles = StyleSheet.create({
  layer: { flex: 1, pointerEvents: 'box-none' },
  card: { width: '100%', maxWidth: 480 },
});
