let question: object | undefined;

/**
 * Runs what puts a picker, the camera, a permission prompt or a provider's page in front of the app. Android counts that
 * as leaving it, and the lock must not throw away the form that awaits the answer.
 */
export async function awaitAnswer<Answer>(ask: () => Promise<Answer>): Promise<Answer> {
  const own = (question = {});
  try {
    return await ask();
  } finally {
    if (question === own) question = undefined;
  }
}

/** Whether the app is being left for such a question. Each of them excuses one trip only. */
export function takeAwaitedTrip(): boolean {
  const isAwaited = question !== undefined;
  question = undefined;
  return isAwaited;
}
