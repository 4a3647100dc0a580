import { type ReactNode, useMemo, useSyncExternalStore } from 'react';

import { getActAsUserExternalId } from '@/state/appSettings/selectors';
import { useSelector } from '@/state/hooks';
import type { RootState } from '@/state/types';
import { getUser } from '@/state/user/selectors';

import { getFlagClient } from './flagClient';
import { SplitContext } from './SplitContext';

/** Stands for nobody in particular: the service then goes by the device's id, which every request carries. */
const ANONYMOUS_KEY = 'anonymous';

const getUserKey = (state: RootState) => getActAsUserExternalId(state) || getUser(state).external_id || ANONYMOUS_KEY;

function useFlagsOf(key: string) {
  const client = getFlagClient(key);
  return useSyncExternalStore(client.subscribe, client.getSnapshot);
}

/** Gives the flag hooks their answers, and follows sign-ins and the service's changes. */
export function SplitFactoryProvider({ children }: { children?: ReactNode }) {
  const user = useFlagsOf(useSelector(getUserKey));
  const anonymous = useFlagsOf(ANONYMOUS_KEY);
  const value = useMemo(() => ({ user, anonymous }), [user, anonymous]);
  return <SplitContext value={value}>{children}</SplitContext>;
}
