import type { UnknownAction } from '@reduxjs/toolkit';
import { getStore } from '@/state/storeRef';
import type { RootState } from '@/state/types';

/** A `beforeEach` that puts a value into the app's store while the story shows, and the old one back afterwards. */
export function seedStore<Value>(
  select: (state: RootState) => Value,
  set: (value: Value) => UnknownAction,
  value: NoInfer<Value>,
) {
  return () => {
    const store = getStore();
    const before = select(store.getState());
    store.dispatch(set(value));
    return () => void store.dispatch(set(before));
  };
}
