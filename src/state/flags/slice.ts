import { createAction, createReducer } from '@reduxjs/toolkit';

interface FlagsState {
  /** Markers that the app sets for itself, such as a dismissed notice. Never the flag service's treatments. */
  flags: Record<string, boolean>;
}

const INITIAL_STATE: FlagsState = { flags: {} };

export const setFlag = createAction<{ flag: string; value: boolean }>('FLAGS/SET_FLAG');

export const flagsReducer = createReducer(INITIAL_STATE, (builder) => {
  builder.addCase(setFlag, (state, { payload }) => {
    state.flags[payload.flag] = payload.value;
  });
});
