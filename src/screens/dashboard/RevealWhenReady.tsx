import { createContext, use, useLayoutEffect, useState, type PropsWithChildren } from 'react';
import Animated, { type CSSTransitionProperties } from '@/platform/motion';
import { ALL_WIDGETS_READY } from '@/lib/events/eventNames';
import { events } from '@/lib/events/events';
import { useTimeoutIf } from '@/lib/hooks/useTimeoutIf';

/** After this long the cards show, and those still loading hold their room. */
const LONGEST_WAIT_MS = 800;

const FADE = { transitionProperty: 'opacity', transitionDuration: 150 } satisfies CSSTransitionProperties;

const RevealContext = createContext(true);

/** False while the cards that are in view load unseen. */
export const useIsRevealed = () => use(RevealContext);

/**
 * Lets the cards load unseen for a moment, so that they appear together instead of pushing each other about. After
 * `firstAnswers` they need no moment more.
 */
export function RevealWhenReady({ hasWaited = false, children }: PropsWithChildren<{ hasWaited?: boolean }>) {
  const [isShown, setIsShown] = useState(false);
  // A layout effect, because cards whose data is there already report from their first effects.
  useLayoutEffect(() => {
    const reveal = () => setIsShown(true);
    events.addListener(ALL_WIDGETS_READY, reveal);
    return () => events.removeListener(ALL_WIDGETS_READY, reveal);
  }, []);
  useTimeoutIf(() => setIsShown(true), LONGEST_WAIT_MS, !isShown);

  return (
    <Animated.View aria-busy={!isShown} style={[FADE, { opacity: isShown || hasWaited ? 1 : 0 }]}>
      <RevealContext value={isShown}>{children}</RevealContext>
    </Animated.View>
  );
}
