import { useState } from 'react';

import { useStableCallback } from './useStableCallback';

/** `[isLoading, run]`: the flag is on while any run of `operation` is pending. A failure reaches the caller of `run`. */
export function useLoading<Args extends unknown[], Result>(operation: (...args: Args) => Result) {
  const [pendingCount, setPendingCount] = useState(0);

  const run = useStableCallback(async (...args: Args): Promise<Awaited<Result>> => {
    setPendingCount((count) => count + 1);
    try {
      return await operation(...args);
    } finally {
      setPendingCount((count) => count - 1);
    }
  });

  return [pendingCount > 0, run] as const;
}
