import { isEqual, isPlainObject, mapValues, omit } from 'es-toolkit';

import { isNotNil, type Maybe } from './guards';

/** The keys in which two records differ deeply, with the values of the first. Empty when they are equal. */
export function objectDifference<T extends object>(record: T, base: Partial<T>): Partial<T> {
  const difference: Partial<T> = {};
  for (const key of Object.keys({ ...record, ...base }) as (keyof T)[]) {
    if (!isEqual(record[key], base[key])) difference[key] = record[key];
  }
  return difference;
}

/** Gives a function that copies a value without these keys, at any depth: `omitDeep(['__typename'])(config)`. */
export const omitDeep = (keys: readonly string[]) =>
  function copy<T>(value: T): T {
    if (Array.isArray(value)) return value.map(copy) as T;
    return isPlainObject(value) ? (mapValues(omit(value, [...keys]), copy) as T) : value;
  };

/** "a=1&b=two%20words", without a leading "?". Absent values are left out. */
export function createQueryString(params: Readonly<Record<string, Maybe<string | number | boolean>>>): string {
  return Object.entries(params)
    .flatMap(([key, value]) => (isNotNil(value) ? `${encodeURIComponent(key)}=${encodeURIComponent(value)}` : []))
    .join('&');
}
