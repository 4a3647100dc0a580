import { getActiveForceRefreshOperationId } from '@/state/persistentUi/selectors';
import {
  setActiveForceRefreshOperationId,
  setDismissedForceRefreshOperationId,
  setForceRefreshRateLimitError,
} from '@/state/persistentUi/slice';
import type { AppThunk } from '@/state/types';

/** Ends the showing of the active refresh for good, a restart included, and frees "Refresh all". */
export const dismissRefresh = (): AppThunk<void> => (dispatch, getState) => {
  const activeId = getActiveForceRefreshOperationId(getState());
  if (activeId) dispatch(setDismissedForceRefreshOperationId(activeId));
  dispatch(setActiveForceRefreshOperationId(null));
  dispatch(setForceRefreshRateLimitError(false));
};
