import { getStore } from '@/state/storeRef';
import { chooseCover } from './roots/chooseCover';
import { getShownRoot } from './roots/shownRoot';

type Request = () => void;

const waiting: Request[] = [];

// By the state, which is ahead of the screen: those that follow the store hear of a lock before it lies there.
const mustWait = () => !getShownRoot() || chooseCover(getStore().getState()) !== undefined;

/** Runs a request at once, unless the first root is yet to come, or the lock or the offline screen covers it. */
export function whenUncovered(request: Request) {
  if (mustWait()) waiting.push(request);
  else request();
}

export function openWaitingRequests() {
  if (waiting.length > 0 && !mustWait()) waiting.splice(0).forEach(whenUncovered);
}

export function dropWaitingRequests() {
  waiting.length = 0;
}

/** The same for a screen, whose work can end while a cover lies over it. Without a root, as in a test, it never waits. */
export function fromScreen(request: Request) {
  if (getShownRoot()) whenUncovered(request);
  else request();
}
