import type { ApolloClient, DefaultContext, ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { createEmitter } from '@common/lib/createEmitter';

type Snapshot<TData> = { pages: readonly TData[]; isLoading: boolean; error?: ErrorLike };

/**
 * The pages of a list after its first. Each is a watched query of its own, so that a new page is
 * written to the cache alone, while an edited row still shows on whichever page it stands.
 */
export function createLaterPages<TData, TVariables extends OperationVariables>(
  client: ApolloClient,
  query: TypedDocumentNode<TData, TVariables>,
) {
  const { subscribe, emit } = createEmitter();
  let watches: { stop: () => void; refetch: () => Promise<unknown> }[] = [];
  let snapshot: Snapshot<TData> = { pages: [], isLoading: false };
  let drawing: ReturnType<typeof setTimeout> | undefined;

  function update(changes: Partial<Snapshot<TData>>) {
    snapshot = { ...snapshot, ...changes };
    emit();
  }

  function load(options: { variables: TVariables; context?: DefaultContext }) {
    if (snapshot.isLoading) return;
    const index = snapshot.pages.length;
    // A page that failed is still watched, and gives way to this attempt.
    watches[index]?.stop();
    update({ isLoading: true, error: undefined });

    const page = client.watchQuery<TData, TVariables>({
      ...options,
      query,
      fetchPolicy: 'network-only',
      nextFetchPolicy: 'cache-first',
      notifyOnNetworkStatusChange: false,
    });
    const subscription = page.subscribe((result) => {
      const isNew = index === snapshot.pages.length;
      if (result.dataState === 'complete' && !result.error) {
        const show = () => {
          const pages = [...snapshot.pages];
          pages[index] = result.data;
          update(isNew ? { pages, isLoading: false, error: undefined } : { pages });
        };
        if (!isNew) return show();
        // In a task of its own, so that a frame can come between: to store and to draw it at once would hold up a fling.
        clearTimeout(drawing);
        drawing = setTimeout(show);
      } else if (result.error && isNew) {
        update({ isLoading: false, error: result.error });
      }
    });
    watches[index] = { stop: () => subscription.unsubscribe(), refetch: () => page.refetch() };
  }

  function clear() {
    clearTimeout(drawing);
    watches.forEach(({ stop }) => stop());
    watches = [];
    update({ pages: [], isLoading: false, error: undefined });
  }

  return {
    load,
    clear,
    refetch: () => Promise.all(watches.map(({ refetch }) => refetch())),
    getSnapshot: () => snapshot,
    subscribe,
  };
}
