import { useState } from 'react';
import { getShouldPromptLocalAuth } from '@/state/appState/selectors';
import { getStore } from '@/state/storeRef';
import { getShownRoot } from './roots/shownRoot';

type Request = () => void;

const waiting: Request[] = [];

const mustWait = () => !getShownRoot() || getShouldPromptLocalAuth(getStore().getState());

/** Runs a request at once, unless the first root is yet to come or the lock is due. */
export function whenUnlocked(request: Request) {
  if (mustWait()) waiting.push(request);
  else request();
}

export function openWaitingRequests() {
  if (waiting.length > 0 && !mustWait()) waiting.splice(0).forEach(whenUnlocked);
}

export function dropWaitingRequests() {
  waiting.length = 0;
}

const atOnce = (request: Request) => request();

/**
 * For what a screen shows above all others. Its work can end after the lock has taken its place, and the result
 * must not lie over the lock. The screens of other roots, the lock's own among them, never wait.
 */
export function useLockGate() {
  const [isSignedInScreen] = useState(() => getShownRoot()?.userId !== undefined);
  return isSignedInScreen ? whenUnlocked : atOnce;
}
