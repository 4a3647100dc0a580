import { withTimeout } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { lookForNewBuild } from '@/platform/newBuild';
import { captureException } from './errors/errorService';

const LOAD_TIMEOUT_MS = 30_000;

export interface Loader<Value> {
  getValue: () => Value | undefined;
  /** Begins at the first call. After a failure, the next call tries again. */
  load: () => Promise<Value>;
}

/**
 * Code that is fetched when it is first needed.
 *
 * @example createLoader(() => import('./Tags').then((m) => m.Tags))
 */
export function createLoader<Value>(fetchValue: () => Promise<Value>): Loader<Value> {
  let value: Value | undefined;
  let loading: Promise<Value> | undefined;

  return {
    getValue: () => value,
    load() {
      loading ??= withTimeout(fetchValue, LOAD_TIMEOUT_MS).then(
        (loaded) => (value = loaded),
        (error: unknown) => {
          loading = undefined;
          throw error;
        },
      );
      return loading;
    },
  };
}

/** Loads once `isDue`. Not built on Suspense, which holds content back for a moment and cannot try again. */
export function useLoader<Value>(loader: Loader<Value>, isDue = true) {
  const [value, setValue] = useState(loader.getValue);
  const [hasFailed, setHasFailed] = useState(false);

  useEffect(() => {
    if (value || hasFailed || !isDue) return;
    loader.load().then(
      (loaded) => setValue(() => loaded),
      async (error: unknown) => {
        captureException(error);
        await lookForNewBuild();
        setHasFailed(true);
      },
    );
  }, [loader, value, hasFailed, isDue]);

  return { value, hasFailed, retry: () => setHasFailed(false) };
}
