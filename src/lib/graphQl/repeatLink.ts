import { ApolloLink } from '@apollo/client';
import { delay } from 'es-toolkit';
import { defer, retry, throwError } from 'rxjs';
import { isAnswerLost } from '@/lib/errors/errors';
import { CUT_MS } from '@/lib/rest/repeatWhenLost';
import { waitInFront } from '@/platform/appState';

declare module '@apollo/client' {
  interface DefaultContext {
    /** Asked when an answer was lost: whether to send the same once more, before anybody hears of it. */
    repeatsWhenLost?: () => boolean;
  }
}

/** Sends again by itself what nobody else would. What goes out after it in order waits for that, too. */
export const createRepeatLink = () =>
  new ApolloLink((operation, forward) => {
    const { repeatsWhenLost } = operation.getContext();
    return defer(() => forward(operation)).pipe(
      retry({
        count: 1,
        delay: (error: unknown) =>
          isAnswerLost(error) && repeatsWhenLost?.() ? waitInFront(delay(CUT_MS)) : throwError(() => error),
      }),
    );
  });
