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

/**
 * Takes a screen out of sight. A browser then spends nothing on it, and keeps how far it was scrolled. With `display: none`,
 * lists would find that their rows have no height: they would draw all of them, and begin at the top again. Older browsers
 * know only the first of the two, and leave what is invisible out of reach as well.
 */
export const outOfSight = 'web:invisible web:[content-visibility:hidden]';
