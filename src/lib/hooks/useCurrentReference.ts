import { useInsertionEffect, useRef } from 'react';

/** A reference to the value of the latest render, for effects and handlers that must not restart with it. */
export function useCurrentReference<T>(value: T): { readonly current: T } {
  const reference = useRef(value);
  // The earliest kind of effect, so that the children's effects already see the new value.
  useInsertionEffect(() => {
    reference.current = value;
  });
  return reference;
}
