import { useEffect, useEffectEvent } from 'react';

/** Starts a timer whenever `condition` turns true, with the callback and delay of that render. */
export function useTimeoutIf(callback: () => void, delayMs: number, condition: boolean) {
  const startTimer = useEffectEvent(() => setTimeout(callback, delayMs));

  useEffect(() => {
    if (!condition) return;
    const timer = startTimer();
    return () => clearTimeout(timer);
  }, [condition]);
}
