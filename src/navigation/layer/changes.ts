import { Platform } from 'react-native';
import { endDetour, sweep } from './build';
import { BLANK_PAGE_ID, commit, readTree, runWaitingCommands } from './container';
import { announce } from './events';
import { syncHistory } from './history';
import { firstScreenOf, frontOf, stackOf, trimGonePages, withRoutes, type Tree } from './tree';

let drawn: Tree | undefined;

/** True until something of the root that stands has been drawn. */
export const isRootNew = () => !drawn || drawn.routes[0]?.key !== readTree()?.routes[0]?.key;

const frontStackKey = (tree: Tree) => stackOf(tree, frontOf(tree.routes.at(-1)) ?? '')?.key;
const openModals = (tree: Tree) => tree.routes.slice(1).filter((page) => !page.params?.gone);

/** Events come only from comparing the tree before and after, whether a command or a swipe changed it. */
export function handleTreeDrawn() {
  const tree = readTree();
  if (!tree || tree.routes[0]?.key === BLANK_PAGE_ID) return;
  const pages = trimGonePages(tree.routes);
  if (pages !== tree.routes) return commit(withRoutes(tree, pages));
  // A swipe and the phone's own back arrow pop without a command.
  const returned = endDetour(tree);
  if (returned !== tree) return commit(returned);

  // Modals that another root sweeps away are not told as dismissed.
  const before = drawn?.routes[0]?.key === pages[0]?.key ? drawn : undefined;
  drawn = tree;
  const stillOpen = new Set(openModals(tree).map(({ key }) => key));
  const dismissed = before ? openModals(before).filter(({ key }) => !stillOpen.has(key)) : [];
  // Only a push, a pop and a sheet move; a tab or a root is there at once.
  const moves = !!before && (frontStackKey(before) === frontStackKey(tree) || before.routes.length !== pages.length);
  announce(frontOf(pages.at(-1)), dismissed.reverse().map(firstScreenOf), moves && Platform.OS !== 'web');

  // Read again: a listener may have given commands.
  sweep(readTree()?.routes ?? pages);
  syncHistory();
}

/** A container that was mounted anew carries on with the tree of the last one. */
export function handleContainerReady() {
  if (drawn) commit(drawn);
  runWaitingCommands();
}
