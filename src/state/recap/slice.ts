/*
 * Keeps the weekly recap together with the progress and the failure of generating it. A start
 * raises the loading flag and either outcome lowers it, so a recap or an error has to follow each
 * start, or the state stays loading until a reset.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import type { Common_GetWeeklyRecapQuery } from '@common/generated/graphql';

export type WeeklyRecap = NonNullable<Common_GetWeeklyRecapQuery['recap']>;

interface RecapState {
  data: WeeklyRecap | null;
  /** A recap is being generated and polled for. */
  isLoading: boolean;
  error: string | null;
}

const INITIAL_STATE: RecapState = { data: null, isLoading: false, error: null };

/**
 * The dates are for whoever generates the recap; the reducer ignores them, so the state does not
 * tell which week is under way.
 */
export const startRecapGeneration = createAction<{ startDate: string; endDate: string }>(
  'RECAP/START_RECAP_GENERATION',
);
export const receiveRecap = createAction<WeeklyRecap>('RECAP/RECEIVE_RECAP');
export const receiveRecapError = createAction<string>('RECAP/RECEIVE_RECAP_ERROR');
export const resetRecap = createAction('RECAP/RESET_RECAP');

export const recapReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(startRecapGeneration, (state) => {
      // `data` is left alone, so an earlier recap stays available while a new one is generated,
      // and also if that fails.
      state.isLoading = true;
      state.error = null;
    })
    .addCase(receiveRecap, (state, { payload }) => {
      state.data = payload;
      state.isLoading = false;
    })
    .addCase(receiveRecapError, (state, { payload }) => {
      state.error = payload;
      state.isLoading = false;
    })
    .addCase(resetRecap, () => INITIAL_STATE);
});
