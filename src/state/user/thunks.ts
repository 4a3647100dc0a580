import { analytics, reportConversionEmail } from '@/lib/analytics/analytics';
import { handleAPIError } from '@/lib/errors/alerts';
import { APIError, isOutcomeUnknown } from '@/lib/errors/errors';
import { announceUnheard } from '@/lib/graphQl/changes';
import { repeatWhenLost } from '@/lib/rest/repeatWhenLost';
import type { LoginCredentials, UserApi, UserRecord } from '@/lib/rest/userApi';

import { setForceShowLoggedOutNavigator, setIsSessionOver } from '../register/slice';
import type { AppThunk, RootState } from '../types';
import { getUserEmail, getUserId, getUserIsLoggedIn, getUserToken } from './selectors';
import { fetchUser, login, logout, updateUser, type UserState } from './slice';

const LOGIN_OBSTACLES = [
  'MFA_REQUIRED',
  'CAPTCHA_REQUIRED',
  'PASSWORD_NEEDS_RESET',
  'EMAIL_OTP_REQUIRED',
  'SUSPICIOUS_HOUSEHOLD_BLOCKED',
] as const;

/** Nothing after any other failure, of which the person has been told. */
export type LoginResult = 'LOGGED_IN' | (typeof LOGIN_OBSTACLES)[number] | undefined;

type ValuesOf<Operation extends keyof UserApi> = Parameters<UserApi[Operation]>[0];

/** A late answer carries its user and token: merged after a log-out, it would sign them in again. */
const isSameSignIn = (before: RootState, now: RootState) =>
  getUserId(before) === getUserId(now) && getUserToken(before) === getUserToken(now);

export const fetchUserAction =
  (): AppThunk =>
  async (dispatch, getState, { api }) => {
    const before = getState();
    const user = await api.user.getUser();
    if (isSameSignIn(before, getState())) dispatch(fetchUser(user));
  };

export const updateUserAction =
  (values: Partial<Pick<UserState, 'timezone'>>): AppThunk =>
  async (dispatch, getState, { api }) => {
    const before = getState();
    const user = await api.user.updateUser(values);
    if (isSameSignIn(before, getState())) dispatch(updateUser(user));
  };

/** Ends the sign-in on the server, and on this device whatever the server answers. */
export const logoutAction =
  (): AppThunk =>
  async (dispatch, _getState, { api }) => {
    try {
      await api.user.logout();
    } catch (error) {
      handleAPIError(error);
    }
    dispatch(logout());
  };

/**
 * Signs in whom the server has let in. A new member stays on the signed-out stack for the rest of the sign-up. Whoever has
 * signed in again goes on where they were, and nobody else does.
 */
export const startSession =
  (user: UserRecord, { isSignUp = false } = {}): AppThunk<void> =>
  (dispatch, getState) => {
    const isAgain = getUserId(getState()) === user.id;
    if (getUserIsLoggedIn(getState()) && !isAgain) dispatch(logout());
    // The root is chosen again after every action, so this one comes first.
    dispatch(setForceShowLoggedOutNavigator(isSignUp));
    dispatch(login(isSignUp ? { ...user, signedUpAndVerified: true } : user));
    if (isAgain) {
      dispatch(setIsSessionOver(false));
      announceUnheard();
    }
    analytics.identifyUser(user);
    reportConversionEmail(user.email);
  };

/** One attempt to sign in; it never rejects. */
export const loginAction =
  (credentials: LoginCredentials): AppThunk<Promise<LoginResult>> =>
  async (dispatch, _getState, { api }) => {
    try {
      dispatch(startSession(await api.user.login(credentials)));
      return 'LOGGED_IN';
    } catch (error) {
      const obstacle = LOGIN_OBSTACLES.find((code) => error instanceof APIError && error.data.error_code === code);
      if (!obstacle) handleAPIError(error);
      return obstacle;
    }
  };

/**
 * The answer's token takes the place of the old one, which the server has ended. When that answer is lost, signing in with
 * the new password gives another, if the password was changed.
 */
export const changePasswordAction =
  (values: ValuesOf<'changePassword'>): AppThunk =>
  async (dispatch, getState, { api }) => {
    const username = getUserEmail(getState());
    const user = await api.user.changePassword(values).catch((failure: unknown) => {
      if (!username || !isOutcomeUnknown(failure)) throw failure;
      return repeatWhenLost(() => api.user.login({ username, password: values.new_password })).catch(() => {
        throw failure;
      });
    });
    dispatch(setForceShowLoggedOutNavigator(false));
    dispatch(login(user));
  };

export const resetPasswordAction =
  (values: ValuesOf<'resetPassword'>): AppThunk =>
  (_dispatch, _getState, { api }) =>
    api.user.resetPassword(values);

export const sendForgotPasswordEmailAction =
  (values: ValuesOf<'sendForgotPasswordEmail'>): AppThunk<ReturnType<UserApi['sendForgotPasswordEmail']>> =>
  (_dispatch, _getState, { api }) =>
    api.user.sendForgotPasswordEmail(values);

export const sendCreatePasswordEmailAction =
  (): AppThunk =>
  (_dispatch, _getState, { api }) =>
    api.user.sendCreatePasswordEmail();
