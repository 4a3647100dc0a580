import { createContext, use } from 'react';

/** The context between a compound component and its parts, with a reader that fails outside the root. */
export function createPartContext<Value>(misuseMessage: string) {
  const Context = createContext<Value | null>(null);

  function usePartContext(): Value {
    const value = use(Context);
    if (value === null) throw new Error(misuseMessage);
    return value;
  }

  return [Context, usePartContext] as const;
}
