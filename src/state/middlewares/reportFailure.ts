import { captureException } from '@/lib/errors/errorService';

/** For the `catch` of work that nobody waits for. */
export const reportFailure = (message: string) => (cause: unknown) => {
  captureException(new Error(message, { cause }));
};

/** For a request that the next launch repeats anyway. The REST client has left its breadcrumb already. */
export const ignoreFailure = () => {};
