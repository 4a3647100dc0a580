/*
 * Records the chosen icon in the store, then asks the system to switch, and turns to the first
 * icon if that is refused.
 */
import { noop } from 'es-toolkit';
import { AppIconManager } from '@/platform/appIcon';
import { setAlternateAppIconName } from '@/state/persistentUi/slice';
import type { AppThunk } from '@/state/types';
import type { AppIconName } from './appIcons';

/** Without a name, the app's first icon comes back. */
export const changeAppIcon =
  (name?: AppIconName): AppThunk<Promise<void>> =>
  async (dispatch) => {
    // Comes before the wait, so that the screen marks the icon at once.
    dispatch(setAlternateAppIconName(name));
    try {
      await AppIconManager?.setAlternateIconName(name);
    } catch {
      // A second refusal is swallowed, so the thunk still resolves.
      await AppIconManager?.setAlternateIconName().catch(noop);
    }
  };
