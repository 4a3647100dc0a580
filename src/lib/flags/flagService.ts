import { createSelector } from '@reduxjs/toolkit';
import { pick } from 'es-toolkit';

import { getDeviceUUID } from '@/lib/rest/deviceUUID';
import { isSuccess, sendRequest } from '@/lib/rest/http';
import { getSession } from '@/lib/rest/session';
import { settings } from '@/lib/settings';
import { getSplitAttributes } from '@/state/selectors';
import { getStore } from '@/state/storeRef';

import type { FlagSnapshot } from './SplitContext';

export type Treatments = FlagSnapshot['treatments'];

/** The service evaluates the flags. It knows the user by the key, so no personal attribute goes into an address. */
const SENT_ATTRIBUTES = ['mobilePlatform', 'deviceType', 'version', 'is_employee'];

const getSentAttributes = createSelector([getSplitAttributes], (attributes) =>
  JSON.stringify(pick(attributes, SENT_ATTRIBUTES)),
);

/** Calls back whenever the service would be sent other attributes than before. Gives the function that ends it. */
export function onNewAttributes(callback: () => void) {
  const store = getStore();
  let last = getSentAttributes(store.getState());
  return store.subscribe(() => {
    const next = getSentAttributes(store.getState());
    if (next === last) return;
    last = next;
    callback();
  });
}

async function getUrl(path: string, key: string) {
  const query = new URLSearchParams({
    key,
    device: await getDeviceUUID(),
    attributes: getSentAttributes(getStore().getState()),
    ...(settings.flagClientKey && { clientKey: settings.flagClientKey }),
  });
  return `${settings.flagServiceUrl || `${getSession().apiUrl}/flags`}${path}?${query}`;
}

/** The treatments in one of the service's answers; nothing for anything else. */
export function readTreatments(answer: unknown): Treatments | undefined {
  try {
    const { flags } = (typeof answer === 'string' ? JSON.parse(answer) : answer) as { flags?: Treatments };
    return flags && typeof flags === 'object' ? flags : undefined;
  } catch {
    return undefined;
  }
}

/** Resolves with nothing when the service can't be reached. */
export async function fetchTreatments(key: string) {
  const response = await sendRequest({ method: 'GET', url: await getUrl('/sdk/api', key) }).catch(() => undefined);
  return response && isSuccess(response.status) ? readTreatments(response.data) : undefined;
}

/** A socket on which the service sends all treatments when it opens, and again whenever they change. */
export async function openTreatmentStream(key: string) {
  return new WebSocket((await getUrl('/streaming', key)).replace(/^http/, 'ws'));
}
