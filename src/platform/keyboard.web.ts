// More than a browser's own bars take, less than any keyboard.
const MIN_KEYBOARD_HEIGHT = 150;

/** A browser sends no keyboard events, but its on-screen keyboard shrinks the visual viewport. */
export function onKeyboardVisibilityChange(listener: (isVisible: boolean) => void): () => void {
  const viewport = window.visualViewport;
  if (!viewport) return () => {};

  // Times the scale, because zooming in shrinks the viewport too.
  const report = () => listener(window.innerHeight - viewport.height * viewport.scale > MIN_KEYBOARD_HEIGHT);
  viewport.addEventListener('resize', report);
  return () => viewport.removeEventListener('resize', report);
}

/** Whether a field that takes the focus brings up a keyboard that covers half the screen. */
export const hasScreenKeyboard = matchMedia('(pointer: coarse)').matches;
