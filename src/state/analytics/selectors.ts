/*
 * Reads the anonymous user ID, undefined while none is set.
 */
import type { RootState } from '../types';

export const getSegmentAnonymousUserId = (state: RootState) => state.analytics.segmentAnonymousUserId;
