import type { ComponentType } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { layer } from '@/navigation/layer/commands';
import { registerComponent } from '@/navigation/registerComponent';
import { AboveSheets } from '@/platform/AboveSheets';
import { ToastAnimation } from './ToastAnimation';

type ToastOverlayProps<CardProps> = {
  Component: ComponentType<CardProps>;
  props: CardProps;
  timeout: number;
  style: ViewStyle;
  onDidClose: (overlayId: string) => void;
  componentId: string;
};

function ToastOverlay<CardProps extends object>({
  Component,
  props,
  timeout,
  style,
  onDidClose,
  componentId,
}: ToastOverlayProps<CardProps>) {
  const handleDidClose = () => {
    layer.dismissOverlay(componentId);
    onDidClose(componentId);
  };

  return (
    <AboveSheets>
      <View style={styles.layer}>
        <ToastAnimation timeout={timeout} style={[styles.strip, style]} onDidClose={handleDidClose}>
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

const styles = StyleSheet.create({
  layer: { flex: 1, pointerEvents: 'box-none' },
  strip: { alignItems: 'center', pointerEvents: 'box-none' },
  card: { width: '100%', maxWidth: 480 },
});
