import { useDeferredValue } from 'react';
import { Platform } from 'react-native';

/** Props that take a covered part of the page out of reach of the keyboard and of screen readers. */
export const covered = (isCovered: boolean): object =>
  Platform.OS === 'web' ? { inert: isCovered, 'aria-hidden': isCovered } : {};

/**
 * The same for a whole page. A browser then styles all of it anew, so what covers it comes a moment before. What is in front
 * again is in reach at once, or it couldn't take the focus.
 */
export function useCovered(isCovered: boolean) {
  const wasCovered = useDeferredValue(isCovered);
  return covered(isCovered && wasCovered);
}
