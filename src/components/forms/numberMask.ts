import { groupThousands } from '@common/lib/numbers';

/** Beyond this a number no longer holds every digit. */
export const MAX_DIGITS = 15;

export type NumberMask = {
  prefix?: string;
  suffix?: string;
  /** The number of decimals. */
  precision?: number;
  minValue?: number;
  maxValue?: number;
  signPosition?: 'beforePrefix' | 'afterPrefix';
};

/** A number as far as it is typed: "", "12", "12." or "12.5". A minus may stand alone. */
export type TypedNumber = { digits: string; isNegative: boolean };

export function toTypedNumber(value: number | null, precision = 0): TypedNumber {
  if (value === null || !Number.isFinite(value)) return { digits: '', isNegative: false };
  return { digits: Math.abs(value).toFixed(precision), isNegative: value < 0 };
}

export function toNumber({ digits, isNegative }: TypedNumber): number | null {
  if (digits === '') return null;
  const size = Number(`0${digits}`);
  return isNegative && size > 0 ? -size : size;
}

export function formatTypedNumber({ digits, isNegative }: TypedNumber, mask: NumberMask): string {
  const { prefix = '', suffix = '', signPosition = 'beforePrefix' } = mask;
  const sign = isNegative ? '-' : '';
  if (digits === '') return sign;
  return (signPosition === 'beforePrefix' ? sign + prefix : prefix + sign) + groupThousands(digits) + suffix;
}

/** The stretch of `previous` that was edited, and what `text` holds in its place. */
export function findEdit(text: string, previous: string): { start: number; end: number; insertion: string } {
  const shorter = Math.min(text.length, previous.length);
  let head = 0;
  while (head < shorter && text[head] === previous[head]) head += 1;
  let tail = 0;
  while (head + tail < shorter && text.at(-1 - tail) === previous.at(-1 - tail)) tail += 1;
  return { start: head, end: previous.length - tail, insertion: text.slice(head, text.length - tail) };
}

/** Turns a comma that was typed for the decimals into a point. Those between thousands stay. */
export function readDecimalComma(text: string, previous: string): string {
  const isTyped = findEdit(text, previous).insertion.includes(',') && !text.includes('.');
  return isTyped ? text.replace(/,(?=\d{0,2}\D*$)/, '.') : text;
}

/**
 * The number that an edit turned the shown text `previous` into, or nothing for an edit that must be refused.
 * `isUntouched` tells that `previous` is an old number, of which nothing was typed yet.
 */
export function readEdit(
  text: string,
  previous: string,
  mask: NumberMask,
  isUntouched = false,
): TypedNumber | undefined {
  const { prefix = '', suffix = '', precision = 0, minValue = -Infinity } = mask;
  const { insertion } = findEdit(text, previous);
  // A letter that is typed over a selected number must not erase it.
  if (insertion && !(minValue < 0 ? /[\d.-]/ : /[\d.]/).test(insertion)) return undefined;

  // A press beside an old number may leave the caret there. What is typed replaces the number all the same.
  const isBeside = (prefix !== '' && text.endsWith(previous)) || (precision > 0 && text.startsWith(previous));
  const typed = isUntouched && isBeside && /[\d.]/.test(insertion) ? insertion : text;

  const [whole = '', decimals, ...rest] = typed.replace(/[^\d.]/g, '').split('.');
  if (rest.length > 0) return undefined;
  // Erasing the 8 of 8,000 leaves the zeros to the 9 that comes next.
  const significant = insertion ? whole.replace(/^0+(?=\d)/, '') : whole;
  const digits = decimals === undefined ? significant : `${significant}.${decimals.slice(0, precision)}`;
  if (digits.length > MAX_DIGITS) return undefined;

  // A minus in the prefix is decoration; each other one turns the sign.
  const minuses = (prefix.includes('-') ? typed.replace('-', '') : typed).split('-').length - 1;
  const isSuffixErased = suffix !== '' && text + suffix === previous;
  return { digits: isSuffixErased ? digits.slice(0, -1) : digits, isNegative: minValue < 0 && minuses % 2 === 1 };
}
