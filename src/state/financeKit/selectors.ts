/*
 * Reads the time of the last FinanceKit sync, if any.
 */
import type { RootState } from '../types';

export const getLastSyncedFinanceKitAt = (state: RootState) => state.financeKit.lastSyncedFinanceKitAt;
