import { createTV, extendTailwindMerge } from 'tailwind-variants/config';
import { columnPx, radiusPx, shadowScale, spacePx, textScale } from './tokens';

export type ClassValue = string | number | boolean | null | undefined | ClassValue[] | { [className: string]: unknown };

// Tokens that are not colours must be named here, or the merge takes them for colours.
const twMergeConfig = {
  extend: {
    theme: {
      text: Object.keys(textScale),
      spacing: Object.keys(spacePx),
      container: Object.keys(columnPx),
      radius: Object.keys(radiusPx),
      shadow: Object.keys(shadowScale),
    },
  },
};

const merge = extendTailwindMerge(twMergeConfig);

function join(value: ClassValue): string {
  if (typeof value === 'string') return value;
  if (!value || typeof value !== 'object') return '';
  const classes = Array.isArray(value) ? value.map(join) : Object.keys(value).filter((name) => value[name]);
  return classes.filter(Boolean).join(' ');
}

/** Joins classes; of two that set the same property the later one stays: `cn('p-default', roomy && 'p-xl')`. */
export const cn = (...values: ClassValue[]): string => merge(join(values));

/** Makes a class function from a variant table. */
export const tv = createTV({ twMergeConfig });
