import { useEffect, useRef } from 'react';
import { onChanges, runReload } from '@/lib/graphQl/changes';
import type { Topic } from '@common/rules/topics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';
import { useOnRouteBlur, useOnRouteFocus } from './useOnRouteFocus';

/**
 * Reloads what the calling screen shows after a change to one of the topics, wherever it was made. A covered screen
 * waits for its return, and reloads then in any case, since other members and the banks change things too. So does the
 * screen in view when the app comes back from the background.
 * A query's `refetch` will do, since failures are its own.
 */
export function useReloadOn(topics: readonly Topic[] | 'anything', reload: () => unknown) {
  const isCovered = useRef(false);
  const load = useRef({ isRunning: false, isDue: false }).current;
  const run = useStableCallback(() => {
    // The client would only join a load that is under way, whose answer may be older than this change.
    load.isDue = load.isRunning;
    if (load.isRunning) return;
    load.isRunning = true;
    runReload(async () => {
      try {
        await reload();
      } finally {
        load.isRunning = false;
        if (load.isDue) run();
      }
    });
  });

  const noteChange = useStableCallback((changed: readonly Topic[]) => {
    if (!isCovered.current && (topics === 'anything' || topics.some((topic) => changed.includes(topic)))) run();
  });
  useEffect(() => onChanges((changes) => noteChange(changes.flatMap((change) => change.topics))), [noteChange]);

  useEffect(() => {
    let wasAway = false;
    return onAppStateChange((status) => {
      if (status === AppStateStatus.Background) wasAway = true;
      if (status !== AppStateStatus.Active || !wasAway) return;
      wasAway = false;
      if (!isCovered.current) run();
    });
  }, [run]);

  useOnRouteBlur(() => (isCovered.current = true));
  useOnRouteFocus(() => {
    if (isCovered.current) run();
    isCovered.current = false;
  });
}
