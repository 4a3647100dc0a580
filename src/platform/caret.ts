/** Keeps the caret of a number's input beside its digit while the number is formatted. Phones do so by themselves. */
export function keepCaretInNumber(): void {}

/** Selects again what a refused edit has replaced. Phones do so by themselves. */
export function restoreSelection(_start: number, _end: number): void {}
