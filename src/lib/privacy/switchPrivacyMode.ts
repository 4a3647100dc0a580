import { DemoModeEventNames } from '@common/constants/analytics';

import { restartApp } from '@/platform/restart';
import { setPrivacyMode } from '@/state/persistentUi/slice';
import { flushStore, getStore } from '@/state/storeRef';

import { track } from '../analytics/analytics';

/** Texts are masked as they are formatted, so only a restart reaches all of those that are on screen already. */
export async function switchPrivacyMode(isEnabled: boolean, source: 'action unavailable' | 'settings'): Promise<void> {
  track(DemoModeEventNames.ToggleUpdated, { demoModeEnabled: isEnabled, source });
  getStore().dispatch(setPrivacyMode(isEnabled));
  await flushStore();
  restartApp();
}
