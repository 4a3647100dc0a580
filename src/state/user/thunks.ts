import { handleAPIError } from '@/lib/errors/alerts';

import type { AppThunk, RootState } from '../types';
import { getUserId, getUserToken } from './selectors';
import { fetchUser, logout, updateUser, type UserState } from './slice';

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
