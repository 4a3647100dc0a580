import { useEffect, useState, type DependencyList } from 'react';

/** The last value that `factory` delivered. It stays while a new one is pending and when the factory fails. */
export function useMemoAsync<T>(factory: () => Promise<T>, dependencies: DependencyList): T | undefined {
  const [value, setValue] = useState<T>();

  useEffect(() => {
    let isCurrent = true;
    factory().then(
      (result) => isCurrent && setValue(() => result),
      () => undefined,
    );
    return () => {
      isCurrent = false;
    };
    // oxlint-disable-next-line react/exhaustive-deps -- the caller names them, as with `useMemo`
  }, dependencies);

  return value;
}
