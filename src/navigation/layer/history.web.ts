import { tabsState, withPop } from './build';
import { commit, readTree } from './container';
import type { Cover, Guide, Page } from './history';
import { getItem, getOptions, setItemIdentity } from './items';
import { getCoverId } from './overlays';
import { frontOf, idOf, pathTo, screensOf, stackOf, withRoutes, type Tree } from './tree';

/*
 * The browser's history follows the layer: each screen that comes in front gets an entry, and one that closes goes back
 * to the entry of the screen beneath. Back and Forward then bring the screens of their entry in front.
 */

/** What an entry showed. It stays in memory: of screens and their props, only the address enters the history. */
interface Entry {
  /** The identity of the screen in front, or the cover over it. */
  subject: object;
  /** The name of that screen. */
  name?: string;
  /** The identity of the first screen in the root's stack. */
  base?: object;
  place: unknown;
  /** Left by a link, which leads back to it even if it has closed. */
  isLeft?: boolean;
}

/** A browser doesn't tell when it has no entry to go to. */
const LONGEST_MOVE_MS = 1000;

let guide: Guide = { read: () => ({ session: '' }), open: () => {}, findReturn: () => undefined };
let getCovers: () => Cover[] = () => [];

/** Sparse after a reload: the entries of an earlier visit have only their address. */
const entries: (Entry | undefined)[] = [];
let index = readEntryNumber() ?? 0;
/** Where a move of our own leads, until the browser has made it. */
let destination: number | undefined;
/** How far one leads that was given up. A busy browser may make it yet, and then nobody has pressed Back. */
let lateDistance: number | undefined;
let timer: ReturnType<typeof setTimeout> | undefined;
let session: string | undefined;
let openSubjects = new Set<object>();

export function setGuide(next: Guide) {
  guide = next;
}

/** The number of the browser's entry; nothing for one that isn't ours, such as after a "#" was typed. */
function readEntryNumber() {
  const state: unknown = history.state;
  const entry = typeof state === 'object' && state !== null && 'entry' in state ? state.entry : undefined;
  return typeof entry === 'number' ? entry : undefined;
}

const identityOf = (id: string | undefined) => getItem(id ?? '')?.identity;

const getFrontId = (tree = readTree()) => frontOf(tree?.routes.at(-1)) ?? '';
const getSubject = (tree = readTree()) => getCovers().at(-1) ?? identityOf(getFrontId(tree));

const listScreens = (tree: Tree) => tree.routes.flatMap(screensOf);

function readPage(tree: Tree): Page {
  const fronts = tree.routes.toReversed().flatMap((page) => {
    const stack = stackOf(tree, frontOf(page) ?? '');
    return stack ? stack.routes.toReversed() : [page];
  });
  return guide.read(
    fronts.flatMap((route) => {
      const { name, passProps = {} } = getItem(frontOf(route) ?? '') ?? {};
      return name ? { name, passProps } : [];
    }),
  );
}

const isShown = (address = location.href) => new URL(address, location.href).href === location.href;

function write(isNew: boolean, address?: string) {
  if (isNew) history.pushState({ entry: index }, '', address);
  else if (!isShown(address) || readEntryNumber() !== index) history.replaceState({ entry: index }, '', address);
}

function moveTo(target: number): void {
  const distance = target - (readEntryNumber() ?? index);
  index = target;
  // With 0, it would reload the page.
  if (distance === 0) return syncHistory();
  destination = target;
  history.go(distance);
  timer = setTimeout(() => {
    lateDistance = distance;
    destination = undefined;
    entries.length = 0;
    index = readEntryNumber() ?? 0;
    syncHistory();
  }, LONGEST_MOVE_MS);
}

/** To be called before a link is followed: it may close the screen that it stands on. */
export function leaveEntry() {
  const shown = entries[index];
  if (shown) shown.isLeft = true;
}

/** To be called whenever another screen or cover may have come in front. */
export function syncHistory(): void {
  const tree = readTree();
  const subject = getSubject(tree);
  if (!tree || !subject) return;
  const page = readPage(tree);
  if (page.title) document.title = page.title;
  if (page.session === undefined || destination !== undefined) return;

  const isOtherSession = session !== undefined && session !== page.session;
  session = page.session;
  if (isOtherSession) {
    entries.length = 0;
    if (index > 0) return moveTo(0);
  }

  const wasOpen = openSubjects.has(subject);
  openSubjects = new Set([...getCovers(), ...listScreens(tree).flatMap((id) => identityOf(id) ?? [])]);
  const shown = entries[index];
  const isOther = shown !== undefined && shown.subject !== subject;
  const hasClosed = isOther && !shown.isLeft && !openSubjects.has(shown.subject);
  if (hasClosed && wasOpen) {
    const beneath = entries.findLastIndex((entry, number) => number < index && entry?.subject === subject);
    if (beneath >= 0) return moveTo(beneath);
  }
  // A screen that was closed for another, such as a form for what it has made, gives its entry to that one.
  const isReplaced = hasClosed && (wasOpen || (shown.base !== undefined && openSubjects.has(shown.base)));
  const isNew = isOther && !isReplaced;
  if (isNew) entries.length = ++index;

  const base = identityOf(frontOf(stackOf(tree, frontOf(tree.routes[0]) ?? '')?.routes[0]));
  entries[index] = { subject, name: getItem(getFrontId(tree))?.name, base, place: page.place };
  write(isNew, page.address);
}

/** Closes what lies above an open screen, and selects its tab. */
function reveal(state: Tree, id: string): Tree {
  const position = state.routes.findIndex((route) => idOf(route) === id || pathTo(route.state, id).length > 0);
  const routes = state.routes.map((route, other) =>
    other === position && route.state ? { ...route, state: reveal(route.state, id) } : route,
  );
  if (state.type === 'tab') return tabsState(state.key, routes, position);
  return state.type === 'stack' ? withRoutes(state, routes.slice(0, position + 1)) : { ...state, routes };
}

const forbidsLeaving = (id: string) => Object.values(getOptions(id).hardwareBack ?? {}).includes(false);

/** A jump ahead opens a page together with the list that it belongs to, which has no entry of its own. */
function findBeneath(tree: Tree) {
  const [, beneath = ''] = stackOf(tree, getFrontId(tree))?.routes.toReversed().map(frontOf) ?? [];
  const { name, passProps = {} } = getItem(beneath) ?? {};
  return name && isShown(guide.read([{ name, passProps }]).address) ? beneath : undefined;
}

/** Brings up what the entry at `index` stands for, unless the screen in front forbids leaving. */
function showEntry(tree: Tree, from: number) {
  const entry = entries[index];
  const openId =
    listScreens(tree).find((id) => identityOf(id) === entry?.subject) ?? (index < from ? findBeneath(tree) : undefined);
  if (openId) {
    const popped = withPop(tree, getFrontId(tree));
    const next = popped && frontOf(popped.routes.at(-1)) === openId ? popped : reveal(tree, openId);
    const kept = new Set(listScreens(next));
    const left = [getFrontId(tree), ...listScreens(tree).filter((id) => !kept.has(id))];
    if (!left.some(forbidsLeaving)) commit(next);
    return;
  }
  if (listScreens(tree).some(forbidsLeaving)) return;
  entries[index] = undefined;
  guide.open(location.pathname, index < from ? entry?.place : undefined);
  // A screen that comes back finds what was kept for it, such as the place of its list.
  const id = getFrontId();
  if (entry && entry.name === getItem(id)?.name && !listScreens(tree).includes(id)) setItemIdentity(id, entry.subject);
}

function handlePopState() {
  clearTimeout(timer);
  const from = index;
  const number = readEntryNumber();
  const isOwnMove = number !== undefined && (number === destination || number - from === lateDistance);
  destination = lateDistance = undefined;
  if (number === undefined) entries.length = ++index;
  else index = number;
  if (isOwnMove || number === undefined) return syncHistory();

  const tree = readTree();
  const page = tree && readPage(tree);
  // Under a cover everything stays in its place. Some way further back, the browser would leave the app.
  if (getCoverId() && entries[from]) return moveTo(from);
  if (!page || page.session === undefined) {
    // What comes after the lock of a start takes this entry.
    entries[index] = undefined;
    return;
  }

  const subject = getSubject();
  const entry = entries[index];
  const hasOnlyAddress = !entry || (index > from && !openSubjects.has(entry.subject));
  const goReturn = entry && hasOnlyAddress ? guide.findReturn(entry.subject, entry.place) : undefined;
  if (entry?.subject === subject || (hasOnlyAddress && !goReturn && isShown(page.address))) {
    // Left by a screen that has closed, or by an earlier visit: there is nothing to stop at.
    entries[index] = entries[from];
    return history.go(Math.sign(index - from));
  }

  // An alert lies above everything, and closing it is its "cancel".
  const alert = document.querySelector<HTMLDialogElement>('dialog[open]');
  const cover = getCovers().at(-1);
  if (alert) alert.close();
  else if (cover) cover();
  else if (goReturn) goReturn();
  else showEntry(tree, from);

  // By then, a cover that could be closed has gone.
  setTimeout(() => {
    if (getSubject() === subject) moveTo(from);
    else syncHistory();
  });
}

export function followHistory(covers: () => Cover[]) {
  getCovers = covers;
  window.addEventListener('popstate', handlePopState);
  return () => window.removeEventListener('popstate', handlePopState);
}
