import type { PropsWithChildren } from 'react';
import { ErrorBoundary } from '@/lib/errors/ErrorBoundary';
import { captureException } from '@/lib/errors/errorService';
import { setFatalErrorHasOccurred } from '@/state/appState/slice';
import { getStore } from '@/state/storeRef';

/** The root check that follows every action then brings up the error screen. */
export function handleFatalError(error: unknown) {
  captureException(error, { level: 'fatal' });
  getStore().dispatch(setFatalErrorHasOccurred(true));
}

/** All screens share one tree: a failure to draw must stop here, or it would take the error root down with it. */
export function CrashBoundary({ children }: PropsWithChildren) {
  return <ErrorBoundary onError={handleFatalError}>{children}</ErrorBoundary>;
}
