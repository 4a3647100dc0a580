/*
 * Holds the three phases of a bottom overlay, so that it stays drawn while it slides out. `close`
 * starts the slide, and `onDidClose` reports its end and hides the overlay.
 */
import { useState } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useOnRouteBlur } from '@/navigation/useOnRouteFocus';
import { triggerHaptic } from '@/platform/haptics';

/** `[props, controls]`: draw `<BottomOverlay {...props}>` while `controls.isVisible`. */
export function useBottomOverlay({ closeOnRouteChange = false } = {}) {
  const [phase, setPhase] = useState<'hidden' | 'shown' | 'closing'>('hidden');

  const open = useStableCallback(() => {
    // Opening again while shown or closing gives no second haptic.
    if (phase === 'hidden') triggerHaptic('selection');
    setPhase('shown');
  });
  // A hidden overlay stays hidden; going to "closing" would draw it just to slide it out.
  const close = useStableCallback(() => setPhase((latest) => (latest === 'shown' ? 'closing' : latest)));
  useOnRouteBlur(() => closeOnRouteChange && close());

  return [
    { isClosing: phase === 'closing', onDidClose: () => setPhase('hidden') },
    { open, close, isVisible: phase !== 'hidden' },
  ] as const;
}
