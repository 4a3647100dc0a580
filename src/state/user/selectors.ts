/*
 * Reads the signed-in user's fields and derives a few answers from them. Whether somebody is
 * signed in depends on the id alone, not on the token or its expiry. Dates are stored as ISO text
 * and parsed here, through memoized selectors, into luxon objects.
 */
import { createSelector } from '@reduxjs/toolkit';
import { DateTime } from 'luxon';

import { UserHouseholdRole } from '@common/generated/graphql';

import { getViewAsRegularUser } from '../employee/selectors';
import type { RootState } from '../types';

export const getUser = (state: RootState) => state.user;
export const getUserId = (state: RootState) => state.user.id;
export const getUserExternalId = (state: RootState) => state.user.external_id;
export const getUserName = (state: RootState) => state.user.name;
export const getUserEmail = (state: RootState) => state.user.email;
export const getUserTimezone = (state: RootState) => state.user.timezone;
export const getUserBirthday = (state: RootState) => state.user.birthday;
export const getUserHasCompletedOnboarding = (state: RootState) => state.user.has_completed_onboarding;
export const getIsDemo = (state: RootState) => state.user.is_demo;
export const getIsTemporaryDemo = (state: RootState) => state.user.is_temporary_demo;
export const getIsSuperuser = (state: RootState) => state.user.other_info.is_superuser;
/**
 * The user's real status. Whatever should respect the "view as a regular user" setting needs
 * `getEffectiveIsEmployee` instead.
 */
export const getIsEmployee = (state: RootState) => state.user.other_info.is_employee;
export const getSplitUserAttributes = (state: RootState) => state.user.split_attributes;

/**
 * Stays true after `deleteToken`, which leaves the id in place.
 */
export const getUserIsLoggedIn = (state: RootState) => Boolean(state.user.id);
/** Empty when there is none. */
export const getUserToken = (state: RootState) => state.user.token ?? '';
export const getHasSessionCookie = (state: RootState) => Boolean(state.user.session_expires_at);
/**
 * The field is absent from the initial state, so a missing value counts as not fetched.
 */
export const getHasFetchedUser = (state: RootState) => state.user.hasFetchedUser ?? false;
export const getIsHouseholdOwner = (state: RootState) => state.user.household_role === UserHouseholdRole.OWNER;
export const getEffectiveIsEmployee = (state: RootState) => getIsEmployee(state) && !getViewAsRegularUser(state);

/** The chosen short name, else the first word of the full name. */
export const getUserDisplayName = ({ user }: RootState) => user.display_name ?? user.name.split(' ')[0] ?? '';

/**
 * Each call makes a selector with a cache of its own, so the three fields do not evict one
 * another. Without the cache every read would create a new `DateTime`, which looks like a change
 * to subscribers. A missing date gives null, but by luxon's default unreadable text gives an
 * invalid `DateTime`, so a null check does not catch that.
 */
const dateSelector = (field: 'created_at' | 'tokenExpiration' | 'session_expires_at') =>
  createSelector([(state: RootState) => state.user[field]], (iso) => (iso ? DateTime.fromISO(iso) : null));

export const getUserCreatedAt = dateSelector('created_at');
export const getTokenExpirationDate = dateSelector('tokenExpiration');
export const getSessionExpiresAt = dateSelector('session_expires_at');
