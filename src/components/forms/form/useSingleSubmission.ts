import { isEqual } from 'es-toolkit';
import { useEffect, useReducer, useRef } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { AppStateStatus, onAppStateChange } from '@/platform/appState';

/** Lets only one submission run at a time. `hasUnsaved` tells of changes that nobody has to press a button for. */
export function useSingleSubmission(submitForm: () => Promise<unknown>, values: unknown, hasUnsaved: () => boolean) {
  const isRunning = useRef(false);
  const request = useRef<{ isLate: boolean }>(undefined);
  const sentValues = useRef<unknown>(undefined);
  const [turn, nextTurn] = useReducer((count: number) => count + 1, 0);

  const submit = useStableCallback(async (): Promise<void> => {
    if (isRunning.current) return;
    isRunning.current = true;
    sentValues.current = values;
    try {
      await submitForm();
    } finally {
      isRunning.current = false;
      // Not left to an effect: the user may have closed the screen since making the last edit.
      serveRequest();
    }
  });

  /** Submits once the changes made so far have been rendered, or after the run under way if it lacks some of them. */
  const submitSoon = useStableCallback(() => {
    request.current = { isLate: isRunning.current };
    nextTurn();
  });

  const serveRequest = useStableCallback((): void => {
    if (!request.current || isRunning.current) return;
    const isRepeat = request.current.isLate && isEqual(sentValues.current, values);
    request.current = undefined;
    if (!isRepeat) void submit();
  });
  useEffect(serveRequest, [serveRequest, turn]);
  // A field often loses the focus because its screen is closing, or goes with the screen before it has lost it.
  useUnmount(() => {
    if (hasUnsaved()) request.current ??= { isLate: isRunning.current };
    serveRequest();
  });
  const saveNow = useStableCallback(() => {
    if (!hasUnsaved()) return;
    // There may be no time to wait for the run under way.
    if (isRunning.current && !isEqual(sentValues.current, values)) void submitForm();
    else void submit();
  });
  // The system may end an app there without another word.
  useEffect(() => onAppStateChange((status) => void (status !== AppStateStatus.Active && saveNow())), [saveNow]);

  return { submit, submitSoon };
}
