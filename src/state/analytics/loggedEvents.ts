import { createAction } from '@reduxjs/toolkit';

/** What the user was shown of an error, or what a provider's linking component tells of itself. */
type LoggedEvent = Record<string, unknown> | undefined;

// No reducer handles these: middlewares and development tools see them pass.
export const logErrorSurfaced = createAction<LoggedEvent>('ANALYTICS/LOG_ERROR_SURFACED');
export const logPlaidEvent = createAction<LoggedEvent>('ANALYTICS/LOG_PLAID_EVENT');
export const logFinicityConnectOpened = createAction<LoggedEvent>('ANALYTICS/LOG_FINICITY_CONNECT_OPENED');
export const logFinicityConnectEvent = createAction<LoggedEvent>('ANALYTICS/LOG_FINICITY_CONNECT_EVENT');
export const logFinicityConnectComplete = createAction<LoggedEvent>('ANALYTICS/LOG_FINICITY_CONNECT_COMPLETE');
export const logFinicityConnectErrored = createAction<LoggedEvent>('ANALYTICS/LOG_FINICITY_CONNECT_ERRORED');
