import { useDeferredValue } from 'react';
import { Platform } from 'react-native';

/** Props that take a covered part of the page out of reach of the keyboard and of screen readers. */
export const covered = (isCovered: boolean): object =>
  Platform.OS === 'web' ? { inert: isCovered, 'aria-hidden': isCovered } : {};

/** The same for a whole page. A browser then styles all of it anew, so what covers it comes and goes a moment before. */
export const useCovered = (isCovered: boolean) => covered(useDeferredValue(isCovered));
