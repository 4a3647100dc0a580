import { memoize } from 'es-toolkit';
import { createTV } from 'tailwind-variants/lite';
import { twMerge } from 'tailwind-variants/merge';
import { columnPx, radiusPx, shadowScale, spacePx, textScale } from './tokens';

export type ClassValue = string | number | boolean | null | undefined | ClassValue[] | { [className: string]: unknown };

const TOKENS = Object.keys({ ...spacePx, ...columnPx, ...radiusPx, ...textScale, ...shadowScale }).join('|');
const TOKEN = new RegExp(`(text|shadow)?-(${TOKENS})(?=\\s|$)`, 'g');
const VALUE = new RegExp(`\\[(?:length:|shadow:)?(${TOKENS})\\]`, 'g');

/** Without them, "text-20" and "shadow-inset" would be colours. */
const KINDS: Record<string, string> = { text: 'length:', shadow: 'shadow:' };

/**
 * The merge doesn't know our tokens, but any value in brackets, so it is given "p-[gutter]" for "p-gutter". To teach it the
 * tokens instead would take longer at each start than any of the app's own modules.
 */
const merge = memoize((classes: string) =>
  twMerge(
    classes.replace(TOKEN, (_, utility: string = '', token: string) => `${utility}-[${KINDS[utility] ?? ''}${token}]`),
  ).replace(VALUE, '$1'),
);

function join(value: ClassValue): string {
  if (typeof value === 'string') return value;
  if (!value || typeof value !== 'object') return '';
  const classes = Array.isArray(value) ? value.map(join) : Object.keys(value).filter((name) => value[name]);
  return classes.filter(Boolean).join(' ');
}

/** Joins classes; of two that set the same property the later one stays: `cn('p-default', roomy && 'p-xl')`. */
export const cn = (...values: ClassValue[]): string => merge(join(values));

/** Makes a class function from a variant table. */
export const tv = createTV({ twMerge: merge });
