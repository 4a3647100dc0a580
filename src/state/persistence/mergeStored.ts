import { isNil, isPlainObject } from 'es-toolkit';

const kindOf = (value: unknown) => (Array.isArray(value) ? 'list' : isNil(value) ? 'nothing' : typeof value);

/**
 * Lays stored fields over the current ones. A field that is missing, or not of the kind the app expects, keeps its
 * current value, so neither an older nor a damaged record can leave a reader with something it can't handle.
 */
export function mergeStored<Slice extends object>(current: Slice, stored: unknown): Slice {
  if (!isPlainObject(stored)) return current;
  const expected = new Map<string, unknown>(Object.entries(current));
  const soundFields = Object.entries(stored).filter(
    ([field, value]) => isNil(expected.get(field)) || kindOf(value) === kindOf(expected.get(field)),
  );
  return { ...current, ...Object.fromEntries(soundFields) };
}
