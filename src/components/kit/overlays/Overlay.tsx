import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

/** A layer over the screen that it is a child of. Touches beside its children reach the screen. */
export function Overlay({ children }: { children?: ReactNode }) {
  return <View style={[StyleSheet.absoluteFill, styles.layer]}>{children}</View>;
}

const styles = StyleSheet.create({ layer: { zIndex: 10, overflow: 'hidden', pointerEvents: 'box-none' } });
