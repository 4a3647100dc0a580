import { debounce, noop } from 'es-toolkit';
import { useEffectEvent, useLayoutEffect } from 'react';
import { layer } from './layer/commands';
import { onLayerEvent } from './layer/events';
import { getItem } from './layer/items';
import { useNavigationContext } from './NavigationContext';

interface ScrollingView {
  scrollTop: number;
  scrollHeight: number;
  clientHeight: number;
  clientWidth: number;
  scrollTo: (place: { y: number; animated: boolean }) => void;
}

type BrowserView = ScrollingView & HTMLElement;

interface List {
  getScrollResponder: () => unknown;
}

interface Place {
  top: number;
  height: number;
  /** The screen that showed the list there until it was closed. */
  leftBy?: string;
  isTaken: boolean;
}

/** What a list shows may still be on its way, and come in parts. */
const LONGEST_RETURN_MS = 3000;
/** A list that hasn't grown for so long is complete. */
const STILL_MS = 500;
/** A window that changes its size scrolls its lists as well, a moment before another root takes their place. */
const REST_MS = 1000;

/** Those of the lists of each screen, in the order in which they are drawn. */
const places = new WeakMap<object, Place[]>();

function takePlace(screen: object) {
  const known = places.get(screen) ?? [];
  places.set(screen, known);
  const place = known.find(({ isTaken }) => !isTaken) ?? { top: 0, height: 0, isTaken: false };
  if (!known.includes(place)) known.push(place);
  place.isTaken = true;
  return place;
}

const isOfBrowser = (view: ScrollingView): view is BrowserView => 'style' in view;

function getView(list: List | null | undefined) {
  const responder = list?.getScrollResponder() as { getNativeScrollRef?: () => ScrollingView | null } | undefined;
  return responder?.getNativeScrollRef?.() ?? undefined;
}

/**
 * Leads a view to a place, as far as it reaches by now, and on while it grows. It ends with the first scroll of somebody
 * else, who is not to be taken back.
 */
function leadTo(findTop: () => number, view: ScrollingView, onEnd: () => void) {
  const start = performance.now();
  let grownAt = start;
  let height = 0;
  let reached = view.scrollTop;
  let frame = 0;

  function step() {
    const now = performance.now();
    if (view.scrollHeight !== height) grownAt = now;
    height = view.scrollHeight;
    const top = findTop();
    const hasMoved = Math.abs(view.scrollTop - Math.min(reached, height - view.clientHeight)) > 1;
    const isThere = Math.abs(view.scrollTop - top) <= 1;
    if (hasMoved || now - start > LONGEST_RETURN_MS || (isThere && now - grownAt > STILL_MS)) {
      stop();
      return onEnd();
    }
    if (!isThere) view.scrollTo({ y: top, animated: false });
    reached = view.scrollTop;
    frame = requestAnimationFrame(step);
  }

  function stop() {
    cancelAnimationFrame(frame);
    if (isOfBrowser(view)) view.style.overflowAnchor = '';
  }

  // A browser would scroll by itself when something above grows.
  if (isOfBrowser(view)) view.style.overflowAnchor = 'none';
  step();
  return stop;
}

/**
 * Has a list begin where it was left when its screen comes back, as in a new root or by the browser's Back (see
 * `createScreenState`). One that is drawn as a whole, and not row by row, may have another height then, as in columns.
 */
export function useKeptPlace(getList: () => List | null | undefined, { isWhole = false } = {}) {
  const { componentId } = useNavigationContext();
  const findView = useEffectEvent(() => getView(getList()));

  useLayoutEffect(() => {
    const screen = getItem(componentId)?.identity;
    const view = findView();
    if (!screen || !view) return;
    const place = takePlace(screen);
    // What a screen draws later, such as its next step, begins at the top.
    let isDue = place.top > 0 && place.leftBy !== componentId;
    if (!isDue) place.top = 0;
    let returnedTo: number | undefined;
    let stop = noop;

    const findTop = () => (isWhole ? (place.top / place.height) * view.scrollHeight : place.top);
    const comeBack = () => {
      // Nothing is laid out in a covered screen.
      if (!isDue || layer.isCovered(componentId)) return;
      stop();
      stop = leadTo(findTop, view, () => {
        isDue = false;
        returnedTo = view.scrollTop;
      });
    };
    comeBack();
    const stopListening = isDue ? onLayerEvent('willAppear', comeBack) : noop;

    // Before its first scroll, a list may not be laid out yet.
    let width: number | undefined;
    const note = () => {
      width = view.clientWidth;
      // The place where it was left is more exact than what another layout has made of it.
      if (isDue || view.scrollTop === returnedTo) return;
      place.top = view.scrollTop;
      place.height = view.scrollHeight;
    };
    const noteLater = debounce(note, REST_MS);
    const isResized = () => isOfBrowser(view) && width !== undefined && view.clientWidth !== width;
    const handleScroll = () => (isResized() ? noteLater() : note());
    if (isOfBrowser(view)) view.addEventListener('scroll', handleScroll);

    return () => {
      stop();
      stopListening();
      if (isOfBrowser(view)) view.removeEventListener('scroll', handleScroll);
      noteLater.cancel();
      if (!isResized()) note();
      place.isTaken = false;
      if (!isDue) place.leftBy = componentId;
    };
  }, [componentId, isWhole]);
}
