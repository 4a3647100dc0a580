import { withTimeout } from 'es-toolkit';
import { captureMessage } from '@/lib/errors/errorService';
import { whenRestored } from '@/state/persistence/persistRoot';
import { getPersistor } from '@/state/storeRef';

const LONGEST_WAIT_MS = 7000;

/** A widget's task may start the process, and then runs before the stored state is back. */
export async function waitForStoreRehydration(): Promise<void> {
  const persistor = getPersistor();
  if (!persistor || persistor.getState().bootstrapped) return;
  try {
    await withTimeout(() => whenRestored(persistor), LONGEST_WAIT_MS);
  } catch {
    captureMessage('Android Widget: Error waiting for store rehydration', { level: 'warning' });
  }
}
