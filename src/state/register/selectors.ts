/*
 * Reads single fields of the register slice, with nothing derived or cached. The profile, the
 * answer about a partner and the reason for a sign-out are undefined until an action sets them, so
 * callers have to allow for that.
 */
import type { RootState } from '../types';

export const getEmail = (state: RootState) => state.register.email;
export const getCode = (state: RootState) => state.register.code;
export const getName = (state: RootState) => state.register.name;
export const getProfile = (state: RootState) => state.register.profile;
export const getForceShowLoggedOutNavigator = (state: RootState) => state.register.forceShowLoggedOutNavigator;
/**
 * The selector says "Permissions" where the state field says "Permission", so a search for one
 * spelling misses the other.
 */
export const getShouldShowInitialNotificationPermissionsRequest = (state: RootState) =>
  state.register.shouldShowInitialNotificationPermissionRequest;
export const getManageFinancesWithPartner = (state: RootState) => state.register.manageFinancesWithPartner;
export const getShouldShowPartnerInvite = (state: RootState) => state.register.shouldShowPartnerInvite;
export const getShouldShowInitialBiometricSetup = (state: RootState) => state.register.shouldShowInitialBiometricSetup;
export const getIsBiometricSetupInProgress = (state: RootState) => state.register.isBiometricSetupInProgress;
export const getIsSessionOver = (state: RootState) => state.register.isSessionOver;
export const getSignedOutBecause = (state: RootState) => state.register.signedOutBecause;
