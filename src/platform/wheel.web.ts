import type { Wheel } from './wheel';

const ZOOM_PER_POINT = 0.002;
/** A pinch on a trackpad arrives as a wheel that turns little with the control key held. */
const ZOOM_PER_PINCHED_POINT = 0.01;
const LINE_HEIGHT = 16;

export function followWheel(view: unknown, onWheel: (wheel: Wheel) => void) {
  if (!(view instanceof HTMLElement)) return () => {};
  const handle = (event: WheelEvent) => {
    event.preventDefault();
    const { left, top, width, height } = view.getBoundingClientRect();
    const turn = event.deltaMode === WheelEvent.DOM_DELTA_LINE ? event.deltaY * LINE_HEIGHT : event.deltaY;
    onWheel({
      x: event.clientX - left - width / 2,
      y: event.clientY - top - height / 2,
      zoom: Math.exp(-turn * (event.ctrlKey ? ZOOM_PER_PINCHED_POINT : ZOOM_PER_POINT)),
    });
  };
  view.addEventListener('wheel', handle, { passive: false });
  return () => view.removeEventListener('wheel', handle);
}

/** An inverted list takes every turn of the wheel for itself, so the vertical ones are kept from it. */
export function passOnVerticalWheel(view: unknown) {
  if (!(view instanceof HTMLElement)) return;
  const keepFromList = (event: WheelEvent) => {
    if (Math.abs(event.deltaY) > Math.abs(event.deltaX)) event.stopPropagation();
  };
  view.addEventListener('wheel', keepFromList, { capture: true, passive: true });
}
