/** A set of listeners. `subscribe` has the shape that `useSyncExternalStore` takes. */
export function createEmitter<Args extends unknown[] = []>() {
  const listeners = new Set<(...args: Args) => void>();
  return {
    subscribe: (listener: (...args: Args) => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    emit: (...args: Args) => {
      for (const listener of [...listeners]) listener(...args);
    },
  };
}
