/*
 * Queues an event when a flag's treatment differs from the last one reported for the same key, and
 * leaves the sending to an outbox that gets the flag service's address and a delay of 30 seconds.
 */
import { createOutbox } from '@/lib/outbox';
import { getDeviceUUID } from '@/lib/rest/deviceUUID';
import { settings } from '@/lib/settings';

import type { FlagSnapshot } from './SplitContext';

const BATCH_DELAY_MS = 30_000;

/** That somebody was given a treatment. */
type Impression = { key: string; device: string; flag: string; treatment: string; time: string };

const impressions = createOutbox<Impression>({
  getUrl: () => `${settings.flagServiceUrl}/events/api`,
  getAuthorization: () => settings.flagClientKey && `Bearer ${settings.flagClientKey}`,
  delayMs: BATCH_DELAY_MS,
});

const lastTreatments = new Map<string, string>();

/** Many components ask for a flag, but only a new treatment is news. */
export async function report(key: string, flags: readonly string[], { treatments }: FlagSnapshot) {
  // The only wait comes before the loop, so two calls at once can't both find the same treatment
  // new.
  const device = await getDeviceUUID();
  for (const flag of flags) {
    const treatment = treatments[flag]?.treatment;
    const place = `${key}/${flag}`;
    // For one key and flag, "on", "on", "off", "on" makes three events, since just the last
    // treatment is kept.
    if (!treatment || treatment === lastTreatments.get(place)) continue;
    lastTreatments.set(place, treatment);
    impressions.add({ key, device, flag, treatment, time: new Date().toISOString() });
  }
}
