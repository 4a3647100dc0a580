import { isNil, isPlainObject } from 'es-toolkit';

/** Whether a field holds nothing. False and 0 are values. */
export const isEmptyValue = (value: unknown) =>
  Array.isArray(value) || isPlainObject(value) ? Object.keys(value).length === 0 : isNil(value) || value === '';
