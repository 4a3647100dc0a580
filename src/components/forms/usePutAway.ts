import { useEffect } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';

/** Runs the latest `save` when the app leaves the foreground: the system may end it there without another word. */
export function usePutAway(save: () => void) {
  const run = useStableCallback(save);
  useEffect(() => onAppStateChange((status) => void (status !== AppStateStatus.Active && run())), [run]);
}
