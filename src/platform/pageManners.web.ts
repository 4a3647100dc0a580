import InteractionManager from 'react-native-web/dist/exports/InteractionManager';

const PAGE_SHARE = 0.9;

/** How long lists may add rows before others have their turn. */
const ROWS_TURN_MS = 10;

const canScroll = (element: Element) =>
  element.scrollHeight > element.clientHeight && /auto|scroll/.test(getComputedStyle(element).overflowY);

function findScroller(element: Element | null): Element | null {
  return !element || canScroll(element) ? element : findScroller(element.parentElement);
}

/** The page itself never scrolls, only an area in it, which the browser finds just while the focus lies inside. */
function scrollByPage({ key, target }: KeyboardEvent) {
  if (key !== 'PageDown' && key !== 'PageUp') return;
  if (!(target instanceof Element) || findScroller(target)) return;
  const area = findScroller(document.elementFromPoint(innerWidth / 2, innerHeight / 2));
  area?.scrollBy({ top: (key === 'PageDown' ? PAGE_SHARE : -PAGE_SHARE) * area.clientHeight });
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
  window.addEventListener('keydown', scrollByPage, true);
  window.addEventListener('mouseover', nameIcon);
  window.addEventListener('click', keepSelection, true);
  return () => {
    window.removeEventListener('keydown', scrollByPage, true);
    window.removeEventListener('mouseover', nameIcon);
    window.removeEventListener('click', keepSelection, true);
  };
}
