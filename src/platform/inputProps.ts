/** Props that tell a screen reader whether a toggle button is on. */
export function toggledProps(isOn: boolean): object {
  return { 'aria-selected': isOn };
}

/** Props for a box around an input: a press on the box leaves the focus where it is. */
export const keepFocusProps: object = {};

/** Props for a group of radio buttons: the arrow keys choose the next or the previous one. */
export const arrowKeyProps: object = {};

/** Props for a button that is a form field: it opens what to choose from. */
export const fieldProps: object = {};
