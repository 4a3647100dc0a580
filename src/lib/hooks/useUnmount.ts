import { useEffect } from 'react';
import { useStableCallback } from './useStableCallback';

/** Runs the latest `callback` once, when the component goes away. */
export function useUnmount(callback: () => void) {
  const run = useStableCallback(callback);
  useEffect(() => run, [run]);
}
