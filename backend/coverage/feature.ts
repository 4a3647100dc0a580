import type { Feature } from '../frame/feature.ts';

/** For which time each account is known, and what may be compared or averaged. */
export const coverage: Feature = { name: 'coverage' };
