/*
 * Keeps an editable list in a small store of its own, which the hook creates once per component
 * and reads through `useSyncExternalStore`. Every change goes through `setItems`, which swaps the
 * array and tells the subscribers. Initial values enter by the same path as items added by hand.
 */
import { isEqual } from 'es-toolkit';
import { useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { createEmitter } from '@common/lib/createEmitter';

type ArrayItem<T> = {
  /** Unique in its list and kept through changes: a React key. */
  key: string;
  value: T;
  remove: () => void;
  modify: (change: (value: T) => T) => void;
};

/** Kept outside React's state so that an item can be read, changed or removed in the same turn that added it. */
function createItemList<T>() {
  // Replaced, never changed in place: React sees a change only by a new array.
  let items: ArrayItem<T>[] = [];
  let lastKey = 0;
  // Set by the first item added, from either source, and never reset. An empty start leaves it
  // false, so values that arrive late are still taken.
  let isInitialised = false;
  let appliedValues: readonly T[] = [];
  const { subscribe, emit } = createEmitter();

  function setItems(next: ArrayItem<T>[]) {
    items = next;
    emit();
  }

  const getItem = (key: string) => items.find((item) => item.key === key);
  const removeItem = (key: string) => setItems(items.filter((item) => item.key !== key));

  function updateItem(key: string, change: (value: T) => T) {
    setItems(items.map((item) => (item.key === key ? { ...item, value: change(item.value) } : item)));
  }

  function addItem(value: T): string {
    // Numbers are not reused, so an old item's functions cannot hit a later one.
    const key = `item-${++lastKey}`;
    const modify = (change: (value: T) => T) => {
      if (!getItem(key)) throw new Error('tried to modify a deleted item');
      updateItem(key, change);
    };
    isInitialised = true;
    setItems([...items, { key, value, modify, remove: () => removeItem(key) }]);
    return key;
  }

  function applyInitialValues(values: readonly T[], mayReplace: boolean) {
    // Compares with the values last applied, not with the present items. After ['a'] and an added
    // "x", a new but equal ['a'] keeps both, so callers may build the array at every render.
    if ((isInitialised && !mayReplace) || isEqual(values, appliedValues)) return;
    appliedValues = values;
    setItems([]);
    values.forEach((value) => addItem(value));
  }

  return { getItems: () => items, addItem, getItem, updateItem, removeItem, applyInitialValues, subscribe };
}

/** A keyed, editable list that starts from `initialValues`, also when they arrive late. */
export function useItemArray<T>(initialValues?: readonly T[] | null, { clearOnNewInitialValues = true } = {}) {
  const [list] = useState(() => {
    const created = createItemList<T>();
    // Applied here too, so that the first render already has the items.
    created.applyInitialValues(initialValues ?? [], clearOnNewInitialValues);
    return created;
  });

  useLayoutEffect(() => {
    list.applyInitialValues(initialValues ?? [], clearOnNewInitialValues);
  }, [list, initialValues, clearOnNewInitialValues]);

  const items = useSyncExternalStore(list.subscribe, list.getItems);
  return [items, list.addItem, list.getItem, list.updateItem, list.removeItem] as const;
}
