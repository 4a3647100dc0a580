import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { compact } from 'es-toolkit';

import { showAlert } from '@/platform/alert';
import { ERROR_TITLE } from '@common/copy/general';
import { ErrorCode } from '@common/generated/graphql';
import { DEFAULT_ERROR_MESSAGE } from '@common/rules/texts';

import { APIError, firstErrorWithCode, getErrorMessage, getRefusalText, GraphQlMutationError } from './errors';
import { logAPIError } from './reporting';

const TRY_AGAIN = 'Please try again or report the issue.';

const TOLD_APP_WIDE = [
  ErrorCode.ACT_AS_USER_REFUSED,
  ErrorCode.TOO_MANY_REQUESTS,
  ErrorCode.SUSPICIOUS_HOUSEHOLD_BLOCKED,
  ErrorCode.DEMO_HOUSEHOLD_ACTION_BLOCKED,
];

/** Whether the client has already alerted the error, as it does for some codes on every screen. */
export const isToldAppWide = (error: unknown) =>
  CombinedGraphQLErrors.is(error) && TOLD_APP_WIDE.some((code) => firstErrorWithCode(error.errors, code));

/** Reports an error, and tells the user when it is a refused REST call. */
export function handleAPIError(error: unknown) {
  if (error instanceof APIError) showAlert(error.data.detail || DEFAULT_ERROR_MESSAGE);
  logAPIError(error);
}

/** Alerts with the error's own words. */
export function showErrorAlert(error?: unknown) {
  if (isToldAppWide(error)) return;
  showAlert(ERROR_TITLE, getErrorMessage(error) ?? 'Please try again or report this issue.');
}

/** A text as it is; for an error, general advice with its code or message in brackets. */
function getFormattedErrorMessage(error?: unknown) {
  if (typeof error === 'string') return error;
  const code = typeof error === 'object' && error && 'code' in error && error.code;
  if (code && (typeof code === 'string' || typeof code === 'number')) return `${TRY_AGAIN} (code: ${code})`;
  const message = getErrorMessage(error);
  return message ? `${TRY_AGAIN} (${message})` : TRY_AGAIN;
}

/** Alerts with general advice, for errors whose own words are not written for users. */
export function errorAlert(error?: unknown) {
  if (!isToldAppWide(error)) showAlert(ERROR_TITLE, getFormattedErrorMessage(error));
}

interface FailureWords {
  /** The screen's own words. The server's reason for a refusal stands below them. */
  title?: string;
  /** Said where the server gave no reason. */
  text?: string;
  /** Tells in a toast: what `useToast(QelToast)` gave. */
  toast?: { open: (content: { variant: 'error'; title: string; description?: string }) => void };
}

/** Tells of a failed write: a refusal in the server's words, any other failure in general ones. */
export function alertFailedWrite(error: unknown, { title, text, toast }: FailureWords = {}) {
  if (isToldAppWide(error)) return;
  const [heading = DEFAULT_ERROR_MESSAGE, description] = compact([title, getRefusalText(error) ?? text]);
  if (toast) toast.open({ variant: 'error', title: heading, description });
  else showAlert(heading, description);
}

/** For the `catch` of a form's submission: the form shows refusals itself, but says nothing of a lost request. */
export function alertUnlessRefused(error: unknown): never {
  const isInForm =
    error instanceof GraphQlMutationError || (error instanceof APIError && getRefusalText(error) !== undefined);
  if (!isInForm) alertFailedWrite(error);
  throw error;
}
