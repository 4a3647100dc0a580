import { isEqual } from 'es-toolkit';
import { useState } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { runSubmission, type SentWrite } from './submissions';

/**
 * For what a person submits. While the same values stand there after an answer was lost, they are in doubt: they may have
 * been saved, so no check may keep them from being sent again as they were. The server then does no write twice. Nor does
 * it add a changed one to the first without a word.
 */
export function useSubmission<Values>() {
  const [doubt, setDoubt] = useState<{ values: Values; sent: readonly SentWrite[] }>();
  const isInDoubt = (values: Values) => doubt !== undefined && isEqual(doubt.values, values);

  const run = useStableCallback(<Result>(values: Values, submit: () => Result) =>
    runSubmission(submit, doubt?.sent ?? [], (sent) => {
      // One that sent nothing, as after a "No" to its question, settles nothing.
      if (sent.length > 0) setDoubt(sent.some(({ isLost }) => isLost) ? { values, sent } : undefined);
    }),
  );

  return { isInDoubt, run };
}
