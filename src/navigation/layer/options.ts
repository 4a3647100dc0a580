import { isPlainObject } from 'es-toolkit';
import type { Options } from './types';

function merge(base: Record<string, unknown>, over: Record<string, unknown>) {
  const result = { ...base };
  for (const [key, value] of Object.entries(over)) {
    if (value === undefined) continue;
    const earlier = result[key];
    // A component is one thing: the props of two must not mix.
    const isGroup = key !== 'component' && isPlainObject(earlier) && isPlainObject(value);
    result[key] = isGroup ? merge(earlier, value) : value;
  }
  return result;
}

/** Later options win field by field; lists replace, and `undefined` keeps what was there. */
export function combineOptions(...list: (Options | undefined)[]): Options {
  return list.reduce<Options>((base, over) => (over ? merge({ ...base }, { ...over }) : base), {});
}
