import { useSyncExternalStore } from 'react';

import { getActAsUserExternalId } from '@/state/appSettings/selectors';
import { useSelector } from '@/state/hooks';
import type { RootState } from '@/state/types';
import { getUser } from '@/state/user/selectors';

import type { createFlagClient } from './flagClient';

/** Stands for nobody in particular: the service then goes by the device's id, which every request carries. */
export const ANONYMOUS_KEY = 'anonymous';

const getUserKey = (state: RootState) => getActAsUserExternalId(state) || getUser(state).external_id || ANONYMOUS_KEY;

/** The key by which the service knows whoever uses the app. */
export const useUserKey = () => useSelector(getUserKey);

export function useFlagsOf(client: ReturnType<typeof createFlagClient>) {
  return useSyncExternalStore(client.subscribe, client.getSnapshot);
}
