import { DateTime } from 'luxon';
import { isIOS, isIpad } from '@/platform/device';
import { FinanceKitSync } from '@/platform/financeKitSync';
import { getLastSyncedFinanceKitAt } from '@/state/financeKit/selectors';
import { setLastSyncedFinanceKitAt } from '@/state/financeKit/slice';
import type { AppThunk } from '@/state/types';
import { AppleFinanceKitSyncInitiator } from '@common/constants/appleCard';
import { toISODate } from '@common/lib/dates';

const DAYS_BACK = 14;

/** Fetches what the phone's own accounts have brought, at most once an hour. A failure is tried again next time. */
export const syncFinanceKitIfNecessary = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  if (!isIOS || isIpad) return;
  if (!(await FinanceKitSync.isAuthorized().catch(() => false))) return;

  const now = DateTime.now();
  const lastSync = getLastSyncedFinanceKitAt(getState());
  if (lastSync && now.diff(DateTime.fromISO(lastSync)).as('hours') < 1) return;
  try {
    await FinanceKitSync.performSync(AppleFinanceKitSyncInitiator.AppResume, toISODate(now.minus({ days: DAYS_BACK })));
    dispatch(setLastSyncedFinanceKitAt(now.toISO()));
  } catch {
    // Nothing is stored, so the next return to the app tries again.
  }
};
