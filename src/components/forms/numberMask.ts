import { clamp, round } from 'es-toolkit';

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

/** The sign is kept apart, so that a minus typed ahead of the digits isn't lost. */
export type MaskedEntry = { value: number | null; isNegative: boolean };

const digitsOf = (text: string) => text.replace(/\D/g, '');

export function formatMaskedNumber({ value, isNegative }: MaskedEntry, mask: NumberMask): string {
  const { prefix = '', suffix = '', precision = 0, signPosition = 'beforePrefix' } = mask;
  const sign = isNegative ? '-' : '';
  if (value === null) return sign;

  const digits = Math.abs(value)
    .toFixed(precision)
    .replace(/^\d+/, (whole) => whole.replace(/\B(?=(\d{3})+$)/g, ','));
  return (signPosition === 'beforePrefix' ? sign + prefix : prefix + sign) + digits + suffix;
}

/** What `text` holds in place of the stretch of `previous` that was edited. */
function findInsertion(text: string, previous: string): string {
  const shorter = Math.min(text.length, previous.length);
  let head = 0;
  while (head < shorter && text[head] === previous[head]) head += 1;
  let tail = 0;
  while (head + tail < shorter && text.at(-1 - tail) === previous.at(-1 - tail)) tail += 1;
  return text.slice(head, text.length - tail);
}

/** A pasted "12.5" means twelve and a half, whereas typed digits fill from the right. */
function readPastedDigits(text: string, insertion: string, precision: number): string | undefined {
  if (insertion.length < 2 || !insertion.includes('.')) return undefined;
  const pasted = (text.indexOf('.') === text.lastIndexOf('.') ? text : insertion).replace(/[^\d.]/g, '');
  const decimals = pasted.length - pasted.indexOf('.') - 1;
  // More decimals than that are keystrokes which outran the formatting.
  if (decimals > Math.max(precision, 2) || !Number.isFinite(Number(pasted))) return undefined;
  return digitsOf(round(Number(pasted), precision).toFixed(precision));
}

function readDigits(text: string, previous: string, { prefix = '', suffix = '', precision = 0 }: NumberMask): string {
  const insertion = findInsertion(text, previous);
  const previousDigits = digitsOf(previous);
  const isOneKey = insertion.length === 1 && text.length === previous.length + 1;
  const isSuffixErased = suffix !== '' && text + suffix === previous;

  // A tap beside the figure leaves the caret ahead of it, where a digit was not meant to go.
  const isAheadOfFigure = Number(previousDigits) === 0 || (prefix !== '' && text.endsWith(previous));
  if (isOneKey && isAheadOfFigure) return previousDigits + digitsOf(insertion);

  const digits = isSuffixErased
    ? previousDigits.slice(0, -1)
    : (readPastedDigits(text, insertion, precision) ?? digitsOf(text));
  const isZeroErased = insertion === '' && Number(previousDigits) === 0;
  return isZeroErased ? '' : digits;
}

/** The number that an edit turned the shown text `previous` into, or nothing for an edit that must be refused. */
export function readMaskedNumber(text: string, previous: string, mask: NumberMask): MaskedEntry | undefined {
  const { prefix = '', precision = 0, minValue = -Infinity, maxValue = Infinity } = mask;
  const digits = readDigits(text, previous, mask);
  if (digits.replace(/^0+/, '').length > MAX_DIGITS) return undefined;

  // A minus in the prefix is decoration; each other one turns the sign.
  const minuses = (prefix.includes('-') ? text.replace('-', '') : text).split('-').length - 1;
  const isNegative = minValue < 0 && minuses % 2 === 1;
  if (digits === '') return { value: null, isNegative };

  const size = Number(digits) / 10 ** precision;
  return { value: clamp(isNegative && size > 0 ? -size : size, minValue, maxValue), isNegative };
}
