import { useLayoutEffect } from 'react';
import type { useRowOrder as useRowOrderOnPhone } from './rowOrder';

/** A list that has stood still for this long is at rest. */
const REST_MS = 100;

const indices = new WeakMap<Element, number>();
let changed = new Set<Element>();
let scrolledAt = -Infinity;

function getView(list: Element) {
  let scroller = list.parentElement;
  while (scroller && getComputedStyle(scroller).overflowY === 'visible') scroller = scroller.parentElement;
  return (scroller ?? document.documentElement).getBoundingClientRect();
}

/** Whether an element can be seen, and not just beneath the pinned header. */
function isShown(element: Element, view: DOMRect) {
  const { left, top, width, height } = element.getBoundingClientRect();
  const [x, y] = [left + width / 2, top + height / 2];
  return y > view.top && y < view.bottom && element.contains(document.elementFromPoint(x, y));
}

/**
 * Gives back the focus that a row lost by its move. Without one, the keys that scroll would go nowhere. If the row now
 * stands for another one out of sight, the first that can be seen gets it, so that Tab goes on from there.
 */
function restoreFocus(focused: HTMLElement, list: Element) {
  const view = getView(list);
  const inSight = [focused, ...list.querySelectorAll<HTMLElement>('[tabindex="0"], button, a[href]')];
  const next = inSight.find((element) => isShown(element, view)) ?? focused;
  next.focus({ preventScroll: true });
}

/** Moves only what has changed, since a row that moves loses the focus. The others are in order from before. */
function sortChanged() {
  const moving = changed;
  changed = new Set();
  const focused = document.activeElement;
  for (const list of new Set([...moving].map((row) => row.parentElement))) {
    const rows = [...(list?.children ?? [])].sort((a, b) => (indices.get(b) ?? 0) - (indices.get(a) ?? 0));
    let next: Element | undefined;
    for (const row of rows) {
      // Whoever hears of the lost focus may take rows away, which these two, unlike `insertBefore`, put up with.
      if (moving.has(row) && row.nextElementSibling !== (next ?? null)) {
        if (next) next.before(row);
        else list?.append(row);
      }
      next = row;
    }
    const hasLostFocus = focused !== document.activeElement && document.activeElement === document.body;
    if (hasLostFocus && focused instanceof HTMLElement && list?.contains(focused)) restoreFocus(focused, list);
  }
}

/**
 * A fling brings rows with every frame, and to move each takes a good part of it, so they wait until the list rests. A row
 * that moved while it is pressed would miss its click.
 */
function sortAtRest() {
  const isMoving = performance.now() - scrolledAt < REST_MS;
  if (isMoving || document.querySelector(':active')) setTimeout(sortAtRest, REST_MS);
  else sortChanged();
}

document.addEventListener('scroll', () => (scrolledAt = performance.now()), { capture: true, passive: true });
// Tab finds them in order at any time.
document.addEventListener('keydown', sortChanged, { capture: true });

/** Tab and screen readers go by the page, in which a recycled row would keep the place of what it showed before. */
export const useRowOrder: typeof useRowOrderOnPhone = (row, index) =>
  useLayoutEffect(() => {
    if (!(row.current instanceof Element)) return;
    indices.set(row.current, index);
    if (changed.size === 0) queueMicrotask(sortAtRest);
    changed.add(row.current);
  }, [row, index]);
