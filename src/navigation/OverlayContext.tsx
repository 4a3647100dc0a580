/*
 * Keeps one overlay element in state and draws it over its children, across their whole area. A
 * new element replaces the one before.
 */
import { createContext, useMemo, useState, type PropsWithChildren, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

interface OverlayContextValue {
  /** Draws an element above the screen's content; `null` takes it away. */
  setOverlayElement: (element: ReactNode) => void;
}

const OverlayContext = createContext<OverlayContextValue>({ setOverlayElement: () => {} });

export function OverlayProvider({ children }: PropsWithChildren) {
  const [element, setOverlayElement] = useState<ReactNode>(null);
  // A state setter never changes, so the value stays the same object when an overlay comes or
  // goes.
  const value = useMemo(() => ({ setOverlayElement }), []);
  return (
    <OverlayContext value={value}>
      {children}
      {element ? <View style={[StyleSheet.absoluteFill, styles.layer]}>{element}</View> : null}
    </OverlayContext>
  );
}

/**
 * Touches beside the element still reach the content beneath.
 */
const styles = StyleSheet.create({ layer: { pointerEvents: 'box-none' } });
