import { useEffect, useState } from 'react';

import { onOutageEnd } from '@/lib/rest/outage';

/** A picture with this key that failed while the server was out of reach is fetched anew once it answers again. */
export function usePictureRetry() {
  const [key, setKey] = useState(0);
  const [hasFailed, setHasFailed] = useState(false);

  useEffect(() => {
    if (!hasFailed) return undefined;
    return onOutageEnd(() => {
      setHasFailed(false);
      setKey((previous) => previous + 1);
    });
  }, [hasFailed]);

  return { key, hasFailed, noteFailure: () => setHasFailed(true) };
}
