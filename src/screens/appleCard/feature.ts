/*
 * Contributes the Apple Card routes, and a listener that dispatches syncFinanceKitIfNecessary when
 * the app status turns active.
 */
import type { Feature } from '@/app/feature';
import { AppStateStatus } from '@/platform/appState';
import { onAppStatus } from '@/state/listeners';
import * as routes from './routes';
import { syncFinanceKitIfNecessary } from './syncFinanceKit';

export const appleCard = {
  routes,
  addListeners: () => onAppStatus(AppStateStatus.Active, (_, { dispatch }) => dispatch(syncFinanceKitIfNecessary())),
} satisfies Feature;
