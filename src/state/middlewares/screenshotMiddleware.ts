/*
 * Tracks each screenshot with the route on top at that moment, and leaves actions alone.
 */
import { ScreenshotEventNames } from '@common/constants/analytics';

import { track } from '@/lib/analytics/analytics';
import { onScreenshot } from '@/platform/screenshots';

import { getTopRouteName } from '../navigation/selectors';
import type { AppMiddleware } from '../types';

export const screenshotMiddleware: AppMiddleware = ({ getState }) => {
  onScreenshot(() => {
    // Covers an empty name as well as a missing one.
    const screen = getTopRouteName(getState()) || 'unknown';
    track(ScreenshotEventNames.ScreenshotTaken, { screen, scroll_x: 0, scroll_y: 0 });
  });
  // Gives back `next` itself, so dispatching gains no extra step.
  return (next) => next;
};
