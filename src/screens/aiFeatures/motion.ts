import { Easing } from '@/platform/motion';

/** Dips below the start and overshoots the end. */
export const CUSTOM_EASE_IN_OUT_BACK = Easing.bezier(0.3, -0.38, 0, 1.65);
export const LOADING_ANIMATION_DURATION_MS = 500;
export const LOADING_ANIMATION_DELAY_MS = 300;
