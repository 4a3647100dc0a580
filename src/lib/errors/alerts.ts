import { showAlert } from '@/platform/alert';
import { DEFAULT_ERROR_MESSAGE } from '@common/copy/general';

import { APIError, getErrorMessage, GraphQlMutationError } from './errors';
import { logAPIError } from './reporting';

const ALERT_TITLE = 'Sorry, something went wrong';
const TRY_AGAIN = 'Please try again or report the issue.';

/** Reports an error, and tells the user when it is a refused REST call. */
export function handleAPIError(error: unknown) {
  if (error instanceof APIError) showAlert(error.data.detail || DEFAULT_ERROR_MESSAGE);
  logAPIError(error);
}

/** Alerts with the error's own words. */
export function showErrorAlert(error?: unknown) {
  showAlert(ALERT_TITLE, getErrorMessage(error) ?? 'Please try again or report this issue.');
}

/** A text as it is; for an error, general advice with its code or message in brackets. */
export function getFormattedErrorMessage(error?: unknown) {
  if (typeof error === 'string') return error;
  const code = typeof error === 'object' && error && 'code' in error && error.code;
  if (code && (typeof code === 'string' || typeof code === 'number')) return `${TRY_AGAIN} (code: ${code})`;
  const message = getErrorMessage(error);
  return message ? `${TRY_AGAIN} (${message})` : TRY_AGAIN;
}

/** Alerts with general advice, for errors whose own words are not written for users. */
export function errorAlert(error?: unknown) {
  showAlert(ALERT_TITLE, getFormattedErrorMessage(error));
}

/** Tells of a failed write: a refusal in the server's words, any other failure in general ones. */
export function alertFailedWrite(error: unknown) {
  showAlert(error instanceof GraphQlMutationError ? error.message : DEFAULT_ERROR_MESSAGE);
}

/** For the `catch` of a form's submission: the form shows refusals itself, but says nothing of a lost request. */
export function alertUnlessRefused(error: unknown): never {
  if (!(error instanceof GraphQlMutationError)) errorAlert(error);
  throw error;
}
