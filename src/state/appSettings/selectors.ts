import { createSelector } from '@reduxjs/toolkit';
import { trimEnd } from 'es-toolkit';

import { settings } from '@/lib/settings';

import type { RootState } from '../types';

export const getEnvironment = (state: RootState) => state.appSettings.environment;
export const getIsLocalAuthenticationEnabled = (state: RootState) => state.appSettings.isLocalAuthenticationEnabled;
export const getActAsUserId = (state: RootState) => state.appSettings.actAsUserId;
export const getActAsUserExternalId = (state: RootState) => state.appSettings.actAsUserExternalId;

export const getActingAsUser = (state: RootState) => Boolean(getActAsUserId(state));

const BASE_ENV_MAP = {
  API_URL: settings.apiUrl,
  SEGMENT_WRITE_KEY: settings.analyticsWriteKey,
  SENTRY_ENVIRONMENT: 'production',
  SENTRY_DSN: settings.errorReportingDsn,
  ENVIRONMENT: 'production',
};

function getChosenApiUrl({ appSettings }: RootState): string | undefined {
  switch (appSettings.environment) {
    case 'production':
      return settings.apiUrl;
    case 'staging':
      return settings.stagingApiUrl;
    case 'local':
      return 'http://127.0.0.1:8000';
    case 'custom':
      // Empty without an address: whoever left production must not reach it by accident.
      return trimEnd(appSettings.customBackendEndpoint ?? '', '/');
    default:
      return undefined;
  }
}

/** The address of the chosen environment; empty while nobody has chosen one. */
export const getBackendEndpoint = (state: RootState) => getChosenApiUrl(state) ?? '';

/** The base address of every request, without a trailing slash. */
export const getApiUrl = (state: RootState) => getChosenApiUrl(state) ?? settings.apiUrl;

const getChosenEnvMap = createSelector([getApiUrl], (API_URL) => ({ ...BASE_ENV_MAP, API_URL }));

/** Environments differ only in their address. Without a state, as before the store exists, this is production. */
export const getEnvMap = (state?: RootState) => (state ? getChosenEnvMap(state) : BASE_ENV_MAP);
export const getSentryEnvironment = (state?: RootState) => getEnvMap(state).SENTRY_ENVIRONMENT;
export const getSentryDsn = (state?: RootState) => getEnvMap(state).SENTRY_DSN;
