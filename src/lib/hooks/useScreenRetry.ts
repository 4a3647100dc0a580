import { useMemo } from 'react';

import { useLoading } from './useLoading';

type ScreenRetryOptions = {
  error: unknown;
  retryFn?: () => unknown;
  message?: string;
  description?: string;
  buttonText?: string;
};

/** Turns a query's failure into the `screenError` that a screen shows in place of its content. */
export function useScreenRetry({ error, retryFn, message, description, buttonText }: ScreenRetryOptions) {
  const [isRetrying, onRetry] = useLoading(async () => {
    try {
      await retryFn?.();
    } catch {
      // The caller's `error` stays set, and with it the error view.
    }
  });

  const screenError = useMemo(
    () => (error ? { message, description, buttonText, onRetry } : undefined),
    [error, message, description, buttonText, onRetry],
  );

  return { isRetrying, screenError };
}
