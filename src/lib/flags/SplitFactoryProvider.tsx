import { noop } from 'es-toolkit';
import { type ReactNode, useMemo } from 'react';

import { settings } from '@/lib/settings';

import { getFlagClient } from './flagClient';
import { type FlagSnapshot, SplitContext } from './SplitContext';
import { ANONYMOUS_KEY, useFlagsOf, useUserKey } from './userFlags';

/** Gives the flag hooks their answers, and follows sign-ins and the service's changes. */
export function SplitFactoryProvider({ children }: { children?: ReactNode }) {
  const userKey = useUserKey();
  const user = useFlagsOf(getFlagClient(userKey));
  const anonymous = useFlagsOf(getFlagClient(ANONYMOUS_KEY));

  const value = useMemo(() => {
    function reportImpressions(names: readonly string[], source: FlagSnapshot) {
      const key = source === user ? userKey : ANONYMOUS_KEY;
      import('./impressions').then(({ report }) => report(key, names, source)).catch(noop);
    }
    // The household server, which serves the flags when no service is set, analyses no experiments.
    return { user, anonymous, onEvaluate: settings.flagServiceUrl ? reportImpressions : undefined };
  }, [user, anonymous, userKey]);

  return <SplitContext value={value}>{children}</SplitContext>;
}
