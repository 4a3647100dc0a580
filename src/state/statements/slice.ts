import { createAction, createReducer } from '@reduxjs/toolkit';

/** Where a statement file that is opened with the app is to be imported. */
export type AppleCardIntent = { accountId: string } | { createAccount: true };

interface StatementsState {
  appleCardIntent?: AppleCardIntent;
}

const INITIAL_STATE: StatementsState = {};

export const setAppleCardIntent = createAction<AppleCardIntent | undefined>('STATEMENTS/SET_APPLE_CARD_INTENT');

export const statementsReducer = createReducer(INITIAL_STATE, (builder) => {
  builder.addCase(setAppleCardIntent, (state, { payload }) => {
    state.appleCardIntent = payload;
  });
});
