import { ApolloLink, Observable } from '@apollo/client';

/** Hands over together what came while the app was busy, so that the screens are drawn once for all of it. */
export function createGatherLink() {
  let waiting: (() => void)[] = [];

  function handOver() {
    const due = waiting;
    waiting = [];
    for (const give of due) give();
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
