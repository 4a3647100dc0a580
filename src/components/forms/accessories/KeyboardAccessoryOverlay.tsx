/*
 * Opens a navigation overlay with a bar on mount, passes its children there as props and dismisses
 * it on unmount. Nothing is rendered in place, so the children live in the overlay's tree and not
 * below the caller. One registered component serves all callers, and the id made from `parentId`
 * tells their overlays apart, so it must differ between those mounted at once.
 */
import { useEffect, type PropsWithChildren } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { layer } from '@/navigation/layer/commands';
import type { Options } from '@/navigation/layer/types';
import { makeLayoutComponent } from '@/navigation/layouts';
import { registerComponent } from '@/navigation/registerComponent';
import {
  MultiplatformKeyboardAccessoryView,
  type MultiplatformKeyboardAccessoryViewProps,
} from './MultiplatformKeyboardAccessoryView';

/**
 * The outer view fills the overlay but takes no touches itself (`box-none`), so only the bar
 * catches them.
 */
function OverlayBar(props: MultiplatformKeyboardAccessoryViewProps) {
  return (
    <View style={styles.overlay}>
      <MultiplatformKeyboardAccessoryView {...props} />
    </View>
  );
}
OverlayBar.componentName = 'KeyboardAccessoryOverlay';
OverlayBar.options = {
  layout: { componentBackgroundColor: 'transparent' },
  overlay: { interceptTouchOutside: false },
} satisfies Options;

/**
 * Runs once, as the module loads, and after the name and options have been set on the component.
 */
const KeyboardAccessoryOverlayNavV2 = registerComponent(OverlayBar);

/** Shows its children in a bar above the keyboard for as long as it is mounted. */
export function KeyboardAccessoryOverlay({ parentId, children }: PropsWithChildren<{ parentId: string }>) {
  const id = `KeyboardAccessoryOverlay-${parentId}`;

  // Opens the overlay empty. When the keyboard hides, the bar is emptied but the overlay stays,
  // and the next change of the children fills it again.
  useEffect(() => {
    void layer.showOverlay({ component: makeLayoutComponent(KeyboardAccessoryOverlayNavV2, {}, undefined, id) });
    const subscription = Keyboard.addListener('keyboardDidHide', () => layer.updateProps(id, { children: null }));
    return () => {
      subscription.remove();
      void layer.dismissOverlay(id);
    };
  }, [id]);

  // Must stay below the effect above: effects run in order, so on mount the overlay is requested
  // before its props are updated.
  useEffect(() => {
    layer.updateProps(id, { children });
  }, [id, children]);

  return null;
}

const styles = StyleSheet.create({ overlay: { flex: 1, pointerEvents: 'box-none' } });
