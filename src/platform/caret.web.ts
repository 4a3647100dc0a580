const countDigits = (text: string) => text.replace(/[^\d.]/g, '').replace(/^0+(?=\d)/, '').length;

/** Keeps the caret of a number's input behind its digit while the number is formatted. A browser moves it to the end. */
export function keepCaretInNumber(): void {
  const input = document.activeElement;
  if (!(input instanceof HTMLInputElement)) return;
  const { value, selectionStart } = input;
  const digitsAhead = countDigits(value.slice(0, selectionStart ?? 0));
  const textAhead =
    selectionStart === value.length ? /^.*[\d.]/ : new RegExp(`^[^\\d.]*(?:[\\d.][^\\d.]*?){${digitsAhead}}`);
  queueMicrotask(() => {
    const caret = textAhead.exec(input.value)?.[0].length;
    if (caret !== undefined) input.setSelectionRange(caret, caret);
  });
}

/** Selects again what a refused edit has replaced. A browser leaves the caret at the end. */
export function restoreSelection(start: number, end: number): void {
  const input = document.activeElement;
  if (input instanceof HTMLInputElement) queueMicrotask(() => input.setSelectionRange(start, end));
}
