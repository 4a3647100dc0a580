import { useEffect } from 'react';
import { createScreenState } from '@/navigation/createScreenState';
import type { NotificationItem } from './useNotifications';

export type Band = 'Needs your attention' | 'New' | 'Earlier';
type Bands = ReadonlyMap<string, Band>;

/** Gives each item that has no band yet its own. Those of a later page go below what stands there. */
export function assignBands(held: Bands, items: readonly NotificationItem[]): Bands {
  if (items.every(({ id }) => held.has(id))) return held;
  const bands = new Map(held);
  const lastHeld = items.findLastIndex(({ id }) => held.has(id));
  const hasEarlier = [...held.values()].includes('Earlier');
  for (const [index, { id, isPinned, readAt }] of items.entries()) {
    if (bands.has(id)) continue;
    const isBelow = hasEarlier && index > lastHeld;
    bands.set(id, isPinned ? 'Needs your attention' : readAt || isBelow ? 'Earlier' : 'New');
  }
  return bands;
}

const NO_BANDS: Bands = new Map();

const useHeldBands = createScreenState<Bands>();

/** The band of each item, which it keeps until `sortAnew` is called, so that reading one moves none. */
export function useSteadyBands(items: readonly NotificationItem[]) {
  const [held, setHeld] = useHeldBands(() => NO_BANDS);
  const bands = assignBands(held, items);
  useEffect(() => {
    if (bands !== held) setHeld(bands);
  }, [bands, held, setHeld]);
  return { bands, sortAnew: () => setHeld(NO_BANDS) };
}
