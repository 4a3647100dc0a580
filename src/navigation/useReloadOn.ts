import { useEffect, useRef } from 'react';
import { onChanges, runReload } from '@/lib/graphQl/changes';
import type { Topic } from '@/lib/graphQl/topics';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useOnRouteBlur, useOnRouteFocus } from './useOnRouteFocus';

/**
 * Reloads what the calling screen shows after a change to one of the topics, wherever it was made. A covered screen
 * waits for its return, and reloads then in any case, since other members and the banks change things too.
 * A query's `refetch` will do, since failures are its own.
 */
export function useReloadOn(topics: readonly Topic[] | 'anything', reload: () => unknown) {
  const isCovered = useRef(false);
  const run = useStableCallback(() => runReload(reload));

  const noteChange = useStableCallback((changed: readonly Topic[]) => {
    if (!isCovered.current && (topics === 'anything' || topics.some((topic) => changed.includes(topic)))) run();
  });
  useEffect(() => onChanges((changes) => noteChange(changes.flatMap((change) => change.topics))), [noteChange]);

  useOnRouteBlur(() => (isCovered.current = true));
  useOnRouteFocus(() => {
    if (isCovered.current) run();
    isCovered.current = false;
  });
}
