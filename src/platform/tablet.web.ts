/**
 * Judges by touch input and screen size, once at load.
 */
const NARROWEST_TABLET = 600;

/**
 * Taking the shorter side gives the same answer in both orientations: 820 by 1180 passes, 390 by
 * 844 doesn't.
 */
export const hasTabletScreen =
  matchMedia('(pointer: coarse)').matches && Math.min(screen.width, screen.height) >= NARROWEST_TABLET;
