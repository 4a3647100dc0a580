/*
 * Supplies the ARIA state, DOM handlers and data attribute that browser elements need for these
 * roles.
 */
import type { MouseEvent } from 'react';

export function toggledProps(isOn: boolean): object {
  return { 'aria-pressed': isOn };
}

/**
 * Cancelling mousedown stops the focus from moving; text inputs are exempt, so a press there still
 * places the caret.
 */
export const keepFocusProps: object = {
  onMouseDown: (event: MouseEvent) => {
    if (!(event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement)) {
      event.preventDefault();
    }
  },
};

const ARROW_STEPS: Partial<Record<string, number>> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

export const arrowKeyProps: object = {
  onKeyDown: (event: KeyboardEvent & { currentTarget: HTMLElement }) => {
    const step = ARROW_STEPS[event.key];
    if (!step || event.altKey || event.ctrlKey || event.metaKey) return;
    const radios = [...event.currentTarget.querySelectorAll<HTMLElement>('[role="radio"]:not([aria-disabled="true"])')];
    const index = radios.findIndex((radio) => radio === event.target);
    if (index < 0) return;
    event.preventDefault();
    // Of three radios, ArrowLeft on the first gives -1, which at() reads as the last; ArrowRight
    // on the last gives 3 % 3 = 0.
    const next = radios.at((index + step) % radios.length);
    next?.focus();
    next?.click();
  },
};

export const fieldProps: object = { dataSet: { field: '' } };
