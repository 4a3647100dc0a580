import { useLayoutEffect } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import type { EventListener, EventName } from './eventNames';
import { events } from './events';

/** Listens to the bus while the component is mounted. The listener may be a new function in every render. */
export function useEventListener<Name extends EventName>(name: Name, listener: EventListener<Name>) {
  const latest = useStableCallback(listener);
  // Early enough to hear what the component's children emit as they mount.
  useLayoutEffect(() => {
    events.addListener(name, latest);
    return () => events.removeListener(name, latest);
  }, [name, latest]);
}
