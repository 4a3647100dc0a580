import { noop } from 'es-toolkit';
import InteractionManager from 'react-native-web/dist/exports/InteractionManager';

/** Where each key leads, from the place and the height of an area. */
const PLACES: Partial<Record<string, (area: Element) => number>> = {
  PageDown: ({ scrollTop, clientHeight }) => scrollTop + 0.9 * clientHeight,
  PageUp: ({ scrollTop, clientHeight }) => scrollTop - 0.9 * clientHeight,
  Home: () => 0,
  End: ({ scrollHeight }) => scrollHeight,
};
/** There, "Home" and "End" lead to those of the text. */
const TEXT_FIELDS = 'input, textarea, [contenteditable]';

/** How long lists may add rows before others have their turn. */
const ROWS_TURN_MS = 10;

const canScroll = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY);

function findScroller(element: Element | null): Element | null {
  return !element || canScroll(element) ? element : findScroller(element.parentElement);
}

/** The page itself never scrolls, only an area in it, which the browser finds just while the focus lies inside. */
function scrollByKey({ key, target }: KeyboardEvent) {
  const findPlace = PLACES[key];
  if (!findPlace || !(target instanceof Element) || findScroller(target)) return;
  if (!key.startsWith('Page') && target.matches(TEXT_FIELDS)) return;
  const area = findScroller(document.elementFromPoint(innerWidth / 2, innerHeight / 2));
  if (area) area.scrollTop = findPlace(area);
}

/** A control that shows no text tells its name under the mouse. */
function nameIcon({ target }: MouseEvent) {
  const control = target instanceof Element && target.closest<HTMLElement>('button, a, [role="tab"], [role="switch"]');
  if (control && !control.innerText.trim()) control.title = control.ariaLabel ?? '';
}

/** Selecting a text in a row ends in a click, which must not open the row. */
function keepSelection(event: MouseEvent) {
  const selection = getSelection();
  if (selection?.isCollapsed || !(event.target instanceof Element)) return;
  const { userSelect, webkitUserSelect } = getComputedStyle(event.target);
  // Safari knows only the second.
  const isText = (userSelect || webkitUserSelect) === 'text';
  if (isText && event.target.contains(selection?.anchorNode ?? null)) event.stopPropagation();
}

/** In place of `field-sizing`, which browsers have learnt late: text areas are as high as their texts. */
function fitTextAreas() {
  for (const area of document.getElementsByTagName('textarea')) {
    const scroller = findScroller(area.parentElement);
    const place = scroller?.scrollTop ?? 0;
    area.style.height = '0';
    area.style.height = `${area.scrollHeight}px`;
    // While it had no height, the page was shorter.
    scroller?.scrollTo({ top: place, behavior: 'instant' });
  }
}

function followTextAreas() {
  // A text that the app changes is one of the page's nodes too.
  const changes = new MutationObserver(fitTextAreas);
  changes.observe(document, { subtree: true, childList: true, characterData: true });
  window.addEventListener('input', fitTextAreas);
  return () => {
    changes.disconnect();
    window.removeEventListener('input', fitTextAreas);
  };
}

export function installPageManners() {
  // Without a limit, lists add their lower rows once the page is idle, and on a slow phone it may never be.
  InteractionManager.setDeadline(ROWS_TURN_MS);
  window.addEventListener('keydown', scrollByKey, true);
  window.addEventListener('mouseover', nameIcon);
  window.addEventListener('click', keepSelection, true);
  const leaveTextAreas = CSS.supports('field-sizing', 'content') ? noop : followTextAreas();
  return () => {
    leaveTextAreas();
    window.removeEventListener('keydown', scrollByKey, true);
    window.removeEventListener('mouseover', nameIcon);
    window.removeEventListener('click', keepSelection, true);
  };
}
