import { ApolloLink, Observable } from '@apollo/client';

/** After this long, what is left waits for its own turn, and a press or a frame comes first. */
const LONGEST_TURN_MS = 16;

/** Hands over together what came while the app was busy, so that the screens are drawn once for all of it. */
export function createGatherLink() {
  const waiting: (() => void)[] = [];

  function handOver() {
    const start = performance.now();
    while (waiting.length > 0 && performance.now() - start < LONGEST_TURN_MS) waiting.shift()?.();
    if (waiting.length > 0) setTimeout(handOver);
  }

  return new ApolloLink(
    (operation, forward) =>
      new Observable((observer) => {
        const take = (give: () => void) => {
          if (waiting.push(give) === 1) setTimeout(handOver);
        };
        return forward(operation).subscribe({
          next: (result) => take(() => observer.next(result)),
          error: (error) => take(() => observer.error(error)),
          complete: () => take(() => observer.complete()),
        });
      }),
  );
}
