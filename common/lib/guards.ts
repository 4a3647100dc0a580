export type Maybe<T> = T | null | undefined;

export function isNotNil<T>(value: Maybe<T>): value is T {
  return value !== null && value !== undefined;
}

/** Exclusive or. While `first` is falsy the result is `second` itself, not a boolean made from it. */
export function xor<T>(first: unknown, second: T): T | boolean {
  return first ? !second : second;
}

export function isEnumValue<T>(members: Readonly<Record<string, T>>, value: unknown): value is T {
  return Object.values(members).some((member) => member === value);
}

/** Reads a stored or received value as a member of an enum: `ensureEnumValue(Timeframe, text, Timeframe.MONTH)`. */
export function ensureEnumValue<T>(members: Readonly<Record<string, T>>, value: unknown, fallback: NoInfer<T>): T;
export function ensureEnumValue<T>(
  members: Readonly<Record<string, T>>,
  value: unknown,
  fallback?: NoInfer<T>,
): T | undefined;
export function ensureEnumValue<T>(members: Readonly<Record<string, T>>, value: unknown, fallback?: T) {
  return isEnumValue(members, value) ? value : fallback;
}
