import { useSyncExternalStore } from 'react';
import { createEmitter } from '@common/lib/createEmitter';
import type { RootChoice } from './chooseRoot';

// The store's `navigationRootIdentifier` won't do here: it is restored from the last run before any root stands.
let shownRoot: RootChoice | undefined;
const changes = createEmitter();

/** The root on screen; nothing until start-up has set the first. */
export const getShownRoot = () => shownRoot;
export const useShownRoot = () => useSyncExternalStore(changes.subscribe, getShownRoot, getShownRoot);

export function setShownRoot(root: RootChoice | undefined) {
  shownRoot = root;
  changes.emit();
}
