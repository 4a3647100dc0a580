import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { getStoreIfReady } from '@/state/storeRef';

export const MONEY_MASK = '$****';
export const PERCENT_MASK = '**.*%';
export const COUNT_MASK = '****';

/** Whether privacy mode is on at this moment. Not a subscription: switching the mode restarts the app. */
export function shouldMaskValues(): boolean {
  const store = getStoreIfReady();
  return store !== undefined && getIsPrivacyMode(store.getState());
}

/** The twin of a formatter that gives `mask` while privacy mode is on. */
export function masked<Args extends unknown[]>(format: (...args: Args) => string, mask: string) {
  return (...args: Args): string => (shouldMaskValues() ? mask : format(...args));
}
