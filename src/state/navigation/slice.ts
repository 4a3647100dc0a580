import { createAction, createReducer } from '@reduxjs/toolkit';

interface NavigationState {
  /** The route that last came into view; empty after a modal was dismissed. */
  topRouteName?: string;
}

const INITIAL_STATE: NavigationState = {};

export const setTopRouteName = createAction<string>('NAVIGATION/SET_TOP_ROUTE_NAME');

export const navigationReducer = createReducer(INITIAL_STATE, (builder) => {
  builder.addCase(setTopRouteName, (state, { payload }) => {
    state.topRouteName = payload;
  });
});
