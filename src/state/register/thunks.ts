import { getUserAttributionData } from '@/lib/auth/getUserAttributionData';

import type { AppThunk } from '../types';
import { startSession } from '../user/thunks';
import { createProfile, setRegistrationEmail, verifyEmail } from './slice';

/** Begins a sign-up: the server mails a code to the address. */
export const fetchCreateUnverifiedUser =
  (email: string): AppThunk =>
  async (dispatch, _getState, { api }) => {
    const userAttributionData = await getUserAttributionData();
    await api.user.createUnverifiedUser({ email, userAttributionData, createVerification: true });
    dispatch(setRegistrationEmail(email));
  };

/** Asks for a new code. */
export const createVerification =
  (email: string): AppThunk =>
  (_dispatch, _getState, { api }) =>
    api.user.createVerification(email);

export const verifyEmailAction =
  (values: { email: string; code: string }): AppThunk =>
  async (dispatch, _getState, { api }) => {
    await api.user.verifyEmail(values);
    dispatch(verifyEmail(values));
  };

export const createProfileAction = createProfile;

/** Creates the account and signs its member in; the signed-out stack stays for the survey. */
export const fetchVerifyUser =
  (email: string, code: string, password: string, name?: string, timezone?: string): AppThunk =>
  async (dispatch, _getState, { api }) => {
    const user = await api.user.verifyUser(email, code, password, name, timezone, await getUserAttributionData());
    dispatch(startSession(user, { isSignUp: true }));
  };
