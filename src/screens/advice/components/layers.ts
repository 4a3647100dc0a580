import { StyleSheet } from 'react-native';

/** For what lies over a row's own button: presses fall through to it, except on what can be pressed itself. */
export const layers = StyleSheet.create({
  passThrough: { pointerEvents: 'box-none' },
  untouchable: { pointerEvents: 'none' },
});
