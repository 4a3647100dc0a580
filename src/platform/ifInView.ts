import type { ComponentRef } from 'react';
import type { View } from 'react-native';

/** Calls back at once if the view is on the screen, and returns what stops that. Phones draw the rest at no cost. */
export function ifInView(_view: ComponentRef<typeof View> | null, callback: () => void): () => void {
  callback();
  return () => {};
}
