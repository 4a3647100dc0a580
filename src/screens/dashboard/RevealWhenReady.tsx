import { createContext, use, useLayoutEffect, useState, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { ALL_WIDGETS_READY } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { useTimeoutIf } from '@/lib/hooks/useTimeoutIf';

/** After this long, those below the fold wait no more. */
const LONGEST_WAIT_MS = 800;

const RevealContext = createContext(true);

/** False until the cards that are in view have their data. */
export const useIsRevealed = () => use(RevealContext);

/** Tells the cards below the fold when those in view stand. */
export function RevealWhenReady({ children }: PropsWithChildren) {
  const [isRevealed, setIsRevealed] = useState(false);
  // A layout effect, because cards whose data is there already report from their first effects.
  useLayoutEffect(() => {
    const reveal = () => setIsRevealed(true);
    events.addListener(ALL_WIDGETS_READY, reveal);
    return () => events.removeListener(ALL_WIDGETS_READY, reveal);
  }, []);
  useTimeoutIf(() => setIsRevealed(true), LONGEST_WAIT_MS, !isRevealed);

  return (
    <View aria-busy={!isRevealed}>
      <RevealContext value={isRevealed}>{children}</RevealContext>
    </View>
  );
}
