import { useStableCallback } from './useStableCallback';
import { useTimeoutIf } from './useTimeoutIf';

/** Runs the latest `callback` once `condition` has held for `delayMs`. */
export function useTimeoutWhen(condition: boolean, delayMs: number, callback: () => void) {
  useTimeoutIf(useStableCallback(callback), delayMs, condition);
}
