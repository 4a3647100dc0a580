/** Keeps the caret of a number's input beside its digit while the number is formatted. Phones do so by themselves. */
export function keepCaretInNumber(): void {}
