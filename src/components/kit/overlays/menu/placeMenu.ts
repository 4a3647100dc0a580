export type Anchor = { x: number; y: number; width: number; height: number };

const MENU_WIDTH = 256;
const EDGE_MARGIN = 12;
const GAP = 4;

/** Hangs a menu under its anchor, or over it when there is more room above, and keeps it clear of the phone's bars. */
export function placeMenu(
  anchor: Anchor,
  window: { width: number; height: number },
  bars: { top: number; bottom: number },
) {
  const width = Math.min(MENU_WIDTH, window.width - 2 * EDGE_MARGIN);
  const isOnTheRight = anchor.x + anchor.width / 2 > window.width / 2;
  const wantedLeft = isOnTheRight ? anchor.x + anchor.width - width : anchor.x;
  const left = Math.max(EDGE_MARGIN, Math.min(wantedLeft, window.width - width - EDGE_MARGIN));

  // An anchor may be taller than the window, so the menu never starts beyond its middle third.
  const top = Math.min(anchor.y + anchor.height + GAP, (window.height * 2) / 3);
  const bottom = window.height - anchor.y + GAP;
  return top <= bottom
    ? { width, left, top, maxHeight: window.height - top - EDGE_MARGIN - bars.bottom }
    : { width, left, bottom, maxHeight: window.height - bottom - EDGE_MARGIN - bars.top };
}
