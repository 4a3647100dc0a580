import { Platform } from 'react-native';

/** Props that take a covered part of the page out of reach of the keyboard and of screen readers. */
export const covered = (isCovered: boolean): object =>
  Platform.OS === 'web' ? { inert: isCovered, 'aria-hidden': isCovered } : {};
