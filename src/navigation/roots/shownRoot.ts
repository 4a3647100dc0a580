import { useSyncExternalStore } from 'react';
import type { RootChoice } from './chooseRoot';

// The store's `navigationRootIdentifier` won't do here: it is restored from the last run before any root stands.
let shownRoot: RootChoice | undefined;
const watchers = new Set<() => void>();

function watch(watcher: () => void) {
  watchers.add(watcher);
  return () => void watchers.delete(watcher);
}

/** The root on screen; nothing until start-up has set the first. */
export const getShownRoot = () => shownRoot;
export const useShownRoot = () => useSyncExternalStore(watch, getShownRoot, getShownRoot);

export function setShownRoot(root: RootChoice | undefined) {
  shownRoot = root;
  for (const watcher of watchers) watcher();
}
