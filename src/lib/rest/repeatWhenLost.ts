import { delay } from 'es-toolkit';
import { isOutcomeUnknown } from '@/lib/errors/errors';

/** A connection that was cut is mostly back within a moment. */
export const CUT_MS = 1500;

/** Sends once more by itself what got no answer. `send` has to send what the server knows again, or what does no harm twice. */
export async function repeatWhenLost<Answer>(send: () => Promise<Answer>, signal?: AbortSignal): Promise<Answer> {
  try {
    return await send();
  } catch (error) {
    if (!isOutcomeUnknown(error) || signal?.aborted) throw error;
    await delay(CUT_MS);
    if (signal?.aborted) throw error;
    return send();
  }
}
