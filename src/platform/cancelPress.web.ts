function swallow(event: MouseEvent) {
  // A click without a count comes from the keyboard or a screen reader.
  if (event.detail > 0) event.stopPropagation();
}

/** A browser sends a click when the mouse is let go, also after a drag or a hold. This keeps that one from the app. */
export function cancelPress() {
  window.addEventListener('click', swallow, { capture: true, once: true });
  window.addEventListener('pointerdown', () => window.removeEventListener('click', swallow, { capture: true }), {
    capture: true,
    once: true,
  });
}

function swallowIfSecond(down: MouseEvent) {
  if (down.detail < 2) return;
  down.preventDefault();
  down.stopPropagation();
  cancelPress();
}

/**
 * For whatever opens under the pointer, or comes out from under what has closed: the second half of a double click would close
 * it, or press what is on it.
 */
export function ignoreSecondClick() {
  window.addEventListener('mousedown', swallowIfSecond, { capture: true, once: true });
}
