/*
 * Keeps a single anonymous user ID, absent at first and replaced by the payload whenever
 * setSegmentAnonymousUserId is dispatched.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

interface AnalyticsState {
  segmentAnonymousUserId?: string;
}

const INITIAL_STATE: AnalyticsState = {};

export const setSegmentAnonymousUserId = createAction<string>('ANALYTICS/SET_SEGMENT_ANONYMOUS_USER_ID');

export const analyticsReducer = createReducer(INITIAL_STATE, (builder) => {
  builder.addCase(setSegmentAnonymousUserId, (state, { payload }) => {
    state.segmentAnonymousUserId = payload;
  });
});
