export type Wheel = {
  /** From the view's middle. */
  x: number;
  y: number;
  /** How much larger the turn makes what is under the pointer: above 1 zooms in. */
  zoom: number;
};

/** Calls `onWheel` for each turn of a mouse's wheel, and each pinch on a trackpad, over a view. Phones have neither. */
export function followWheel(_view: unknown, _onWheel: (wheel: Wheel) => void): () => void {
  return () => {};
}

/** The `ref` of a view around a list that scrolls sideways: a turn of the wheel over it scrolls the page all the same. */
export function passOnVerticalWheel(_view: unknown) {}
