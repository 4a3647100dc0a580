import { useRef, useState } from 'react';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useOnRouteReturn } from '@/navigation/useOnRouteFocus';

/**
 * `[given, give]`: takes one answer and ignores the next, so that a double tap can't store two or open two screens.
 * It takes another after a failure, and when the person comes back to the screen.
 */
export function useAnswerOnce<Answer>(submit: (answer: Answer) => Promise<void> | void) {
  const toast = useToast(QelToast);
  const [given, setGiven] = useState<Answer>();
  const isBusy = useRef(false);

  function release() {
    isBusy.current = false;
    setGiven(undefined);
  }
  useOnRouteReturn(release);

  async function give(answer: Answer) {
    if (isBusy.current) return;
    isBusy.current = true;
    setGiven(answer);
    try {
      await submit(answer);
    } catch (error) {
      release();
      alertFailedWrite(error, { toast });
    }
  }

  return [given, (answer: Answer) => void give(answer)] as const;
}
