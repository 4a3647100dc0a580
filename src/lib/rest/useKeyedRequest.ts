import { isEqual } from 'es-toolkit';
import { useRef } from 'react';
import { isOutcomeUnknown } from '@/lib/errors/errors';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { randomUUID } from '@/platform/uuid';

/**
 * Gives a function that sends a REST write under a key. The same content keeps its key until there is an answer, so the
 * server does once what a person repeats because the answer was lost.
 */
export function useKeyedRequest() {
  const lost = useRef<{ content: unknown; key: string }>(undefined);

  return useStableCallback(async <Answer>(content: unknown, send: (idempotencyKey: string) => Promise<Answer>) => {
    const key = lost.current && isEqual(lost.current.content, content) ? lost.current.key : randomUUID();
    lost.current = undefined;
    try {
      return await send(key);
    } catch (error) {
      if (isOutcomeUnknown(error)) lost.current = { content, key };
      throw error;
    }
  });
}
