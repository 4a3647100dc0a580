import {
  createNavigationContainerRef,
  type NavigationContainerRef,
  type ParamListBase,
} from '@react-navigation/native';
import type { Tree } from './tree';

const containerRef = createNavigationContainerRef<ParamListBase>();

/**
 * The container empties its ref during each of its renders, as on a change of theme. A command that a screen gave in
 * that moment would wait for good, and all others behind it. One that has unmounted says itself that it isn't ready.
 */
export function attachContainer(container: NavigationContainerRef<ParamListBase> | null) {
  if (container) containerRef.current = container;
}

/** The page that stands before the first root. */
export const BLANK_PAGE_ID = 'blank';

const waiting: (() => void)[] = [];

/** Not `getRootState`, which leaves out navigators that are not mounted. Only complete states are ever put in. */
export const readTree = () => (containerRef.isReady() ? (containerRef.getState() as Tree) : undefined);

/**
 * Every command hands the whole state back in one reset. Single actions would silently lose what is meant
 * for a tab that was never shown, or for a root that was set in the same turn.
 */
export function commit(tree: Tree) {
  containerRef.resetRoot(tree);
}

/** Runs a command at once, or in its turn when the container is ready. */
export function withTree(command: (tree: Tree) => void) {
  const tree = readTree();
  if (tree && waiting.length === 0) command(tree);
  else waiting.push(() => runNow(command));
}

function runNow(command: (tree: Tree) => void) {
  const tree = readTree();
  if (tree) command(tree);
}

export function runWaitingCommands() {
  while (waiting.length > 0) waiting.shift()?.();
}
