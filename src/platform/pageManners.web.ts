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
  const isOfText =
    getComputedStyle(event.target).userSelect === 'text' && event.target.contains(selection?.anchorNode ?? null);
  if (isOfText) event.stopPropagation();
}

export function installPageManners() {
  // Without a limit, lists add their lower rows once the page is idle, and on a slow phone it may never be.
  InteractionManager.setDeadline(ROWS_TURN_MS);
  window.addEventListener('keydown', scrollByKey, true);
  window.addEventListener('mouseover', nameIcon);
  window.addEventListener('click', keepSelection, true);
  return () => {
    window.removeEventListener('keydown', scrollByKey, true);
    window.removeEventListener('mouseover', nameIcon);
    window.removeEventListener('click', keepSelection, true);
  };
}
