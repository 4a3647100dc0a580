import type { ApolloClient, DefaultContext, ErrorLike, OperationVariables, TypedDocumentNode } from '@apollo/client';
import { createEmitter } from '@common/lib/createEmitter';
import { delay, noop } from 'es-toolkit';

type Snapshot<TData> = {
  pages: readonly TData[];
  /** The offset of the last page. */
  lastOffset: number;
  isLoading: boolean;
  error?: ErrorLike;
};

/** Just longer than a frame, so that no two steps share one. */
const STEP_MS = 17;

const EMPTY = { pages: [], lastOffset: 0, isLoading: false, error: undefined };

/**
 * The pages of a list after its first. The cache is watched for each by itself, so that a new page costs the others
 * nothing, while an edited row still shows on whichever page it stands.
 */
export function createLaterPages<TData, TVariables extends OperationVariables>(
  client: ApolloClient,
  query: TypedDocumentNode<TData, TVariables>,
) {
  type Options = { variables: TVariables; context?: DefaultContext };
  type Page = { data: TData; refetch: () => Promise<unknown>; stop: () => void };

  const { subscribe, emit } = createEmitter();
  const watchedQuery = client.cache.transformDocument(query);
  let pages: Page[] = [];
  let snapshot: Snapshot<TData> = EMPTY;
  /** How often the list has started again, which ends what was under way. */
  let starts = 0;
  /** How often the pages were asked for again, after which one that was under way may be too old. */
  let refetches = 0;

  function update(changes: Partial<Snapshot<TData>>) {
    snapshot = { ...snapshot, ...changes };
    emit();
  }
  const getPages = () => pages.map(({ data }) => data);

  async function store(options: Options, isOver: () => boolean) {
    const { data } = await client.query({ ...options, query, fetchPolicy: 'no-cache' });
    if (!isOver()) client.writeQuery({ query, variables: options.variables, data });
    // Without it, the query fails.
    return data as TData;
  }

  function watch(data: TData, options: Options, isOver: () => boolean) {
    const page: Page = { data, refetch: () => store(options, isOver), stop: () => undefined };
    page.stop = client.cache.watch<TData, TVariables>({
      query: watchedQuery,
      variables: options.variables,
      optimistic: true,
      immediate: true,
      callback({ complete, result }) {
        if (complete) page.data = result;
        if (!pages.includes(page)) return;
        if (complete) update({ pages: getPages() });
        // A row has been given a record of which not all is known. Should this fail, the next reload brings it.
        else void page.refetch().catch(noop);
      },
    });
    return page;
  }

  async function load(options: Options) {
    if (snapshot.isLoading) return;
    const start = starts;
    const askedAt = refetches;
    const isOver = () => start !== starts;
    update({ isLoading: true, error: undefined });
    try {
      // To store, to read and to draw a page are steps in frames of their own: all at once, they would hold up a fling.
      const data = await store(options, isOver);
      await delay(STEP_MS);
      if (isOver()) return;
      const page = watch(data, options, isOver);
      await delay(STEP_MS);
      if (isOver()) return page.stop();
      pages = [...pages, page];
      update({ pages: getPages(), lastOffset: Number(options.variables.offset), isLoading: false });
      if (askedAt !== refetches) await page.refetch().catch(noop);
    } catch (error) {
      if (!isOver()) update({ isLoading: false, error: error as ErrorLike });
    }
  }

  function clear() {
    starts++;
    pages.forEach(({ stop }) => stop());
    pages = [];
    update(EMPTY);
  }

  function refetch() {
    refetches++;
    return Promise.all(pages.map((page) => page.refetch()));
  }

  return {
    load,
    clear,
    refetch,
    getSnapshot: () => snapshot,
    subscribe,
  };
}
