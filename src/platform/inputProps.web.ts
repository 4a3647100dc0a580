import type { MouseEvent } from 'react';

export function toggledProps(isOn: boolean): object {
  return { 'aria-pressed': isOn };
}

export const keepFocusProps: object = {
  onMouseDown: (event: MouseEvent) => {
    if (!(event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement)) {
      event.preventDefault();
    }
  },
};
