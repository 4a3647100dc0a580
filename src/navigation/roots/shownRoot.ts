import { useSyncExternalStore } from 'react';
import { createEmitter } from '@common/lib/createEmitter';
import type { CoverName } from './chooseCover';
import type { RootChoice } from './chooseRoot';

export interface Shown {
  /** Nothing while a start waits behind its cover: what may not be seen yet isn't made yet. */
  root?: RootChoice;
  cover?: CoverName;
}

// The store's `navigationRootIdentifier` won't do here: it is restored from the last run before any root stands.
let shown: Shown | undefined;
const changes = createEmitter();

/** Nothing until start-up has decided. */
export const getShown = () => shown;
export const getShownRoot = () => shown?.root;
export const useShownRoot = () => useSyncExternalStore(changes.subscribe, getShownRoot, getShownRoot);

export function setShown(next: Shown | undefined) {
  shown = next;
  changes.emit();
}
