import { useTimeoutIf } from './useTimeoutIf';

/** Runs the first render's `callback` once, `delayMs` after the component has shown. */
export function useTimeout(callback: () => void, delayMs: number) {
  useTimeoutIf(callback, delayMs, true);
}
