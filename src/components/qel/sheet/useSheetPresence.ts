import { useEffect, useEffectEvent, useRef, useState } from 'react';

/** How long the sheet takes to rise or to leave. */
export const SLIDE_MS = 280;
// The slide reports nothing when it is cut short or frames stand still, so no phase waits for it alone.
const SETTLE_MS = SLIDE_MS + 120;

export type SheetHandle = {
  /** Completes when the sheet has risen. */
  present: () => Promise<void>;
  /** Completes when the sheet has gone and `onDismiss` has run. */
  dismiss: () => Promise<void>;
};

type Phase = 'closed' | 'open' | 'closing';

/** The life of a sheet, kept apart from its animation so that each showing ends in exactly one `onDismiss`. */
export function useSheetPresence(onDismiss?: () => void) {
  const [phase, setPhase] = useState<Phase>('closed');
  const [machine] = useState(() => createMachine(setPhase));
  const wasShown = useRef(false);
  const notifyDismissed = useEffectEvent(() => onDismiss?.());

  useEffect(() => {
    if (phase !== 'closed') {
      wasShown.current = true;
      const timer = setTimeout(phase === 'open' ? machine.didRise : machine.didLeave, SETTLE_MS);
      return () => clearTimeout(timer);
    }
    // Told only now that the sheet is off the screen: owners often navigate in `onDismiss`.
    if (!wasShown.current) return;
    wasShown.current = false;
    notifyDismissed();
    machine.didNotify();
  }, [phase, machine]);

  useEffect(() => machine.release, [machine]);

  return { phase, handle: machine.handle, didLeave: machine.didLeave };
}

function createMachine(show: (phase: Phase) => void) {
  let phase: Phase | 'notifying' = 'closed';
  let wantsOpen = false;
  let hasRisen = false;
  const waitingToRise: (() => void)[] = [];
  const waitingToLeave: (() => void)[] = [];
  const resolveAll = (waiting: (() => void)[]) => waiting.splice(0).forEach((resolve) => resolve());

  function open() {
    phase = 'open';
    hasRisen = false;
    show('open');
  }

  function release() {
    resolveAll(waitingToRise);
    resolveAll(waitingToLeave);
  }

  const handle: SheetHandle = {
    present() {
      wantsOpen = true;
      if (phase === 'closed') open();
      if (phase === 'open' && hasRisen) return Promise.resolve();
      return new Promise((resolve) => waitingToRise.push(resolve));
    },
    dismiss() {
      wantsOpen = false;
      if (phase === 'closed') return Promise.resolve();
      if (phase === 'open') {
        phase = 'closing';
        show('closing');
      }
      return new Promise((resolve) => waitingToLeave.push(resolve));
    },
  };

  return {
    handle,
    release,
    didRise() {
      hasRisen = true;
      resolveAll(waitingToRise);
    },
    didLeave() {
      if (phase === 'closed' || phase === 'notifying') return;
      // Leaving while open is the user's swipe.
      if (phase === 'open') wantsOpen = false;
      phase = 'notifying';
      show('closed');
    },
    /** A `present` that came while the sheet was leaving takes effect here. */
    didNotify() {
      phase = 'closed';
      if (!wantsOpen) return release();
      resolveAll(waitingToLeave);
      open();
    },
  };
}
