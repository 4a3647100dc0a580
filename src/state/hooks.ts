import { isPlainObject } from 'es-toolkit';
import {
  shallowEqual,
  useDispatch as useUntypedDispatch,
  useSelector as useUntypedSelector,
  useStore as useUntypedStore,
} from 'react-redux';

import type { AppDispatch, AppStore, RootState, Selector } from './types';

export const useDispatch = useUntypedDispatch.withTypes<AppDispatch>();
export const useSelector = useUntypedSelector.withTypes<RootState>();
export const useStore = useUntypedStore.withTypes<AppStore>();

/** The values of several selectors, in their order: `const [id, name] = useSelectors([getUserId, getUserName])`. */
export function useSelectors<Values extends unknown[]>(selectors: {
  [Index in keyof Values]: Selector<Values[Index]>;
}): Values {
  return useSelector((state) => selectors.map((select) => select(state)), shallowEqual) as Values;
}

type MaybeNil<Value> = [value: NonNullable<Value>, hasValue: true] | [value: null | undefined, hasValue: false];

const isLookup = (value: unknown): value is (key: unknown) => unknown => typeof value === 'function';

const withHasValue = <Value>(value: Value): MaybeNil<Value> =>
  value === null || value === undefined ? [value as null | undefined, false] : [value, true];

/** `[value, hasValue]`. For a selector that gives a lookup function, a lookup that gives that pair. */
export function useMaybeNilSelector<Key, Value>(selector: Selector<(key: Key) => Value>): (key: Key) => MaybeNil<Value>;
export function useMaybeNilSelector<Value>(selector: Selector<Value>): MaybeNil<Value>;
export function useMaybeNilSelector(selector: Selector<unknown>) {
  const value = useSelector(selector);
  return isLookup(value) ? (key: unknown) => withHasValue(value(key)) : withHasValue(value);
}

/** `[value, isNotEmpty]`. Only an empty text, list or record is empty; a missing value is not. */
export function useMaybeEmptySelector<Value>(selector: Selector<Value>): [value: Value, isNotEmpty: boolean] {
  const value = useSelector(selector);
  const isEmpty = value === '' || ((Array.isArray(value) || isPlainObject(value)) && Object.keys(value).length === 0);
  return [value, !isEmpty];
}
