import { CombinedGraphQLErrors, ServerError } from '@apollo/client/errors';
import { compact } from 'es-toolkit';

import { showAlert } from '@/platform/alert';
import { getIsSessionOver } from '@/state/register/selectors';
import { getStoreIfReady } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { ERROR_TITLE, OUTCOME_UNKNOWN_MESSAGE } from '@common/copy/general';
import { ErrorCode } from '@common/generated/graphql';
import { DEFAULT_ERROR_MESSAGE } from '@common/rules/texts';

import {
  APIError,
  firstErrorWithCode,
  getErrorMessage,
  getRefusalText,
  GraphQlMutationError,
  isOutcomeUnknown,
} from './errors';
import { logAPIError } from './reporting';
import { nameSubject } from './subjects';

const TRY_AGAIN = 'Please try again or report the issue.';

const TOLD_APP_WIDE = [
  ErrorCode.ACT_AS_USER_REFUSED,
  ErrorCode.TOO_MANY_REQUESTS,
  ErrorCode.SUSPICIOUS_HOUSEHOLD_BLOCKED,
  ErrorCode.DEMO_HOUSEHOLD_ACTION_BLOCKED,
];

/** Whether a refused token has ended the session. The screen that asks to sign in says why, and trying again won't help. */
function hasSignedOut(error: unknown) {
  const state = getStoreIfReady()?.getState();
  if (!state || !ServerError.is(error) || error.statusCode !== 401) return false;
  return !getUserIsLoggedIn(state) || getIsSessionOver(state);
}

/** Whether the client has already told of the error, as it does of some on every screen. */
export const isToldAppWide = (error: unknown) =>
  hasSignedOut(error) ||
  (CombinedGraphQLErrors.is(error) && TOLD_APP_WIDE.some((code) => firstErrorWithCode(error.errors, code)));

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

/** What to say of a failed write for which the server gave no reason. */
export const describeFailure = (error: unknown) =>
  isOutcomeUnknown(error) ? OUTCOME_UNKNOWN_MESSAGE : DEFAULT_ERROR_MESSAGE;

/** Of these a person has read, so a form that hears of one too says nothing more. */
const toldFailures = new WeakSet<object>();

interface FailureWords {
  /** The screen's own words. The server's reason for a refusal stands below them. */
  title?: string;
  /** Said where the server gave no reason. */
  text?: string;
  /** Tells in a toast: what `useToast(QelToast)` gave. */
  toast?: { open: (content: { variant: 'error'; title: string; description?: string }) => void };
}

/**
 * Tells of a failed write: a refusal in the server's words, any other failure in general ones. Whoever's answer was lost
 * reads no more than that, whatever words the screen has. By then the person may be elsewhere, so it names what it is about.
 */
export function alertFailedWrite(error: unknown, { title, text, toast }: FailureWords = {}) {
  if (isToldAppWide(error)) return;
  if (error instanceof Error) toldFailures.add(error);
  const words = isOutcomeUnknown(error) ? [] : compact([title, getRefusalText(error) ?? text]);
  const [heading = describeFailure(error), details] = words;
  const description = nameSubject(error, heading, details);
  if (toast) toast.open({ variant: 'error', title: heading, description });
  else showAlert(heading, description);
}

/** Tells of something that was only to be fetched or looked at, so that no one wonders what was saved. */
export function alertFailedRead(error: unknown, title: string) {
  if (!isToldAppWide(error)) showAlert(title, getRefusalText(error) ?? 'Please try again in a moment.');
}

/** For the `catch` of a form's submission: the form shows refusals itself, but says nothing of other failures. */
export function alertUnlessRefused(error: unknown): never {
  const isInForm =
    error instanceof GraphQlMutationError || (error instanceof APIError && getRefusalText(error) !== undefined);
  if (!isInForm || isOutcomeUnknown(error)) alertFailedWrite(error);
  throw error;
}

/** Says what a form's own messages can't: that an answer was lost, unless the screen has said so. */
export function alertIfLost(error: unknown) {
  if (isOutcomeUnknown(error) && !toldFailures.has(error as Error)) alertFailedWrite(error);
}
