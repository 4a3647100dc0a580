import { getIsSessionOver } from '@/state/register/selectors';
import { setIsSessionOver, setSignedOutBecause, type SignOutReason } from '@/state/register/slice';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn, getUserToken } from '@/state/user/selectors';

import { sendRequest } from './http';
import { getSession, signOut } from './session';

const ASK_TIMEOUT_MS = 5000;

let isLeaving = false;

/**
 * Says whether the member is about to leave the household. From then on the server refuses their token, and they stay to
 * read the farewell: what showed it signs them out.
 */
export function setLeaving(value: boolean) {
  isLeaving = value;
}

/** The server tells it to whoever held the token, unless signing in again will do. */
async function askWhy(apiUrl: string, token: string) {
  const request = { method: 'POST', url: `${apiUrl}/auth/ended-session/`, timeout: ASK_TIMEOUT_MS };
  const headers = { 'Content-Type': 'application/json' };
  const { data } = await sendRequest({ ...request, headers, body: JSON.stringify({ token }) });
  return (data as { reason?: SignOutReason } | undefined)?.reason;
}

let hasUnsavedInput = () => false;

/** Tells of forms, which the clients know nothing of. Start-up connects the two. */
export function connectUnsavedInput(hasInput: () => boolean) {
  hasUnsavedInput = hasInput;
}

let isSessionNeeded = () => true;

/** Tells whether the screen in front is for whoever is signed in. Any other stands when their session turns out to be over. */
export function connectNeedOfSession(isNeeded: () => boolean) {
  isSessionNeeded = isNeeded;
}

/**
 * Signs out where the token has ended elsewhere. The reason follows: the server's, or else the given one. If signing in
 * again will do, a form that is being filled in stays open beneath the question for the password.
 */
export function followEndOfToken(token: string, otherwise?: SignOutReason) {
  const { dispatch, getState } = getStore();
  if (isLeaving || !isSessionNeeded() || getIsSessionOver(getState())) return;
  const { apiUrl } = getSession();
  const isKept = otherwise === 'sessionEnded' && hasUnsavedInput();
  if (isKept) dispatch(setIsSessionOver(true));
  else signOut();
  void askWhy(apiUrl, token)
    .catch(() => undefined)
    .then((reason = otherwise) => {
      if (!reason || (isKept && reason === 'sessionEnded')) return;
      if (isKept) signOut();
      dispatch(setSignedOutBecause(reason));
    });
}

/** Answers a 401. The refusal of a token that has since been replaced says nothing about the new one. */
export function signOutIfTokenIsCurrent(sentToken: string) {
  const state = getStore().getState();
  if (getUserIsLoggedIn(state) && sentToken === getUserToken(state)) followEndOfToken(sentToken, 'sessionEnded');
}
