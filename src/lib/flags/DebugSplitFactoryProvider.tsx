import { memoize } from 'es-toolkit';
import { type ReactNode, useMemo } from 'react';

import { createFlagClient } from './flagClient';
import { INITIAL_SNAPSHOT, SplitContext } from './SplitContext';
import { useFlagsOf, useUserKey } from './userFlags';

/** Apart from the app's own clients, so that neither sees the other's state. */
const getDebugClient = memoize(createFlagClient);

/** Reads the user's flags as `SplitFactoryProvider` does, for `App`'s `FlagProvider`, but reports no impressions. */
export function DebugSplitFactoryProvider({ children }: { children?: ReactNode }) {
  const user = useFlagsOf(getDebugClient(useUserKey()));
  const value = useMemo(() => ({ user, anonymous: INITIAL_SNAPSHOT }), [user]);
  return <SplitContext value={value}>{children}</SplitContext>;
}
