import { setSignedOutBecause, type SignOutReason } from '@/state/register/slice';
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

/** Signs out where the token has ended elsewhere. The reason follows: the server's, or else the given one. */
export function followEndOfToken(token: string, otherwise?: SignOutReason) {
  if (isLeaving) return;
  const { apiUrl } = getSession();
  signOut();
  void askWhy(apiUrl, token)
    .catch(() => undefined)
    .then((reason = otherwise) => reason && getStore().dispatch(setSignedOutBecause(reason)));
}

/** Answers a 401. The refusal of a token that has since been replaced says nothing about the new one. */
export function signOutIfTokenIsCurrent(sentToken: string) {
  const state = getStore().getState();
  if (getUserIsLoggedIn(state) && sentToken === getUserToken(state)) followEndOfToken(sentToken, 'sessionEnded');
}
