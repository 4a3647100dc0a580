/*
 * Runs the query hooks and the paging helpers against a client with a working cache, while the
 * network and the clock are faked. Hooks rendered in one test share that client and stay mounted,
 * so they act like screens that are open together. Answers take 10 ms of fake time, so a test sees
 * the wait and then passes time to end it. The number of requests tells an answer from the cache
 * apart from a new one.
 */
import { gql, type TypedDocumentNode } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { passTime } from '@test/passTime';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { range } from 'es-toolkit';
import type { ReactNode } from 'react';

import { createTestStore } from '@test/createTestStore';
import { type SentRequest, stubFetch } from '@test/stubFetch';

import { hearOfOthers } from './changes';
import { createClient } from './client';
import { mergeNextPage, mergeNextRelayPage } from './paging';
import { usePagedQuery } from './usePagedQuery';
import { usePollQueryUntil } from './usePollQueryUntil';
import { useQuery } from './useQuery';
import { useQueryWithCacheExpiration } from './useQueryWithCacheExpiration';

const STATUS: TypedDocumentNode<{ status: string }, { id?: string }> = gql('query Status($id: ID) { status(id: $id) }');

const variablesOf = ({ body }: SentRequest) => JSON.parse(body ?? '').variables;
const statusAnswer = (status: string) => ({ body: { data: { status } } });

/**
 * Replaced before each test, so that no cached answer carries over. `wrapper` reads it when it
 * renders, not when it is defined.
 */
let client: ReturnType<typeof createClient>;
const wrapper = ({ children }: { children: ReactNode }) => <ApolloProvider client={client}>{children}</ApolloProvider>;

beforeEach(() => {
  // Microtasks, `nextTick` and `setImmediate` stay real, so promises can settle while the fake
  // clock stands still.
  jest.useFakeTimers({ doNotFake: ['queueMicrotask', 'nextTick', 'setImmediate'] });
  createTestStore();
  client = createClient();
});

afterEach(() => jest.useRealTimers());

/** Answers after a moment, so that the wait can be seen. */
const stubSlowFetch: typeof stubFetch = (answer) =>
  stubFetch(async (request) => {
    const read = await answer(request);
    // The answer is worked out before this wait, so it shows the server as it was when asked, not
    // as it is on arrival. The test that drops a row while a page is on its way depends on that.
    await new Promise((resolve) => setTimeout(resolve, 10));
    return read;
  });

describe('useQuery', () => {
  test('keeps the last data while new variables load, and completes once for each load', async () => {
    stubSlowFetch((request) => statusAnswer(`of ${variablesOf(request).id}`));
    const onCompleted = jest.fn();
    const { result, rerender } = await renderHook(
      (id: string) => useQuery(STATUS, { variables: { id }, onCompleted }),
      {
        wrapper,
        initialProps: 'a',
      },
    );
    expect(result.current).toMatchObject({ data: undefined, isLoadingInitialData: true });

    await passTime(50);
    await rerender('b');
    // The data is still that of 'a', which is why `isDataAvailable` is false although `data` is
    // set.
    expect(result.current).toMatchObject({
      data: { status: 'of a' },
      isLoadingInitialData: false,
      isDataAvailable: false,
      isNetworkRequestInFlight: true,
    });

    await passTime(50);
    // A write to the cache changes what is shown without a load, so `onCompleted` stays at its two
    // calls, one for each id.
    await act(() => client.writeQuery({ query: STATUS, variables: { id: 'b' }, data: { status: 'edited' } }));
    await passTime(50);
    expect(result.current.data).toEqual({ status: 'edited' });
    expect(onCompleted.mock.calls).toEqual([[{ status: 'of a' }], [{ status: 'of b' }]]);
  });

  test('tells of a failure once, and of nothing while it is skipped', async () => {
    stubSlowFetch(() => ({ status: 500 }));
    const callbacks = { onCompleted: jest.fn(), onError: jest.fn() };
    const { rerender } = await renderHook((skip: boolean) => useQuery(STATUS, { skip, ...callbacks }), {
      wrapper,
      initialProps: true,
    });
    await passTime(50);
    expect(callbacks.onError).not.toHaveBeenCalled();

    await rerender(false);
    await passTime(50);
    // Rendering again with the same options must not report the same failure a second time.
    await rerender(false);
    expect(callbacks.onError).toHaveBeenCalledTimes(1);
    expect(callbacks.onCompleted).not.toHaveBeenCalled();
  });
});

test('who would do with the cache asks once more after a change, since what showed it may be covered', async () => {
  let status = 'before';
  const requests = stubSlowFetch(() => statusAnswer(status));
  const openScreen = async () => {
    const { result } = await renderHook(() => useQuery(STATUS, { fetchPolicy: 'cache-first' }), { wrapper });
    await passTime(50);
    return [result.current.data?.status, requests.length];
  };
  // The elements are awaited in order, so the second screen opens after the first has its answer,
  // and a count that stays at 1 shows that it used the cache.
  expect([await openScreen(), await openScreen()]).toEqual([
    ['before', 1],
    ['before', 1],
  ]);
  status = 'after';
  hearOfOthers(['transactions'], 1);
  // The first screen to open after the change asks the server, which makes 2, and the next one
  // takes that answer from the cache.
  expect([await openScreen(), await openScreen()]).toEqual([
    ['after', 2],
    ['after', 2],
  ]);
});

test('screens share cached data until it expires, and then ask once', async () => {
  const requests = stubSlowFetch(() => statusAnswer('fine'));
  const openScreen = async () => {
    await renderHook(() => useQueryWithCacheExpiration(STATUS, { cacheExpiration: { minutes: 10 } }), { wrapper });
    await passTime(50);
    return requests.length;
  };

  expect([await openScreen(), await openScreen()]).toEqual([1, 1]);
  // Eleven minutes are past the ten allowed. Four screens are open at the end, yet they have cost
  // one more request in total.
  await passTime(11 * 60_000);
  expect([await openScreen(), await openScreen()]).toEqual([2, 2]);
});

describe('usePollQueryUntil', () => {
  async function renderPoll(options: { pollTimeoutMs?: number; stopOnTimeout?: boolean } = {}) {
    const job = { status: 'running', onComplete: jest.fn(), onTimeoutReached: jest.fn(), onEnd: jest.fn() };
    // `job.status` is read at each request, so a test moves the job on by setting it.
    const requests = stubSlowFetch(() => statusAnswer(job.status));
    const { onComplete, onTimeoutReached } = job;
    const { result } = await renderHook(
      () =>
        usePollQueryUntil(STATUS, {
          pollUntil: ({ status }) => status === 'done',
          onComplete,
          onTimeoutReached,
          ...options,
        }),
      { wrapper },
    );
    // `void` hides the promise from `act`, which would otherwise wait for a poll that cannot go on
    // until the test passes time.
    const start = () => act(() => void result.current[0]().then(job.onEnd));
    return { job, requests, start };
  }

  test('asks from its start until the job is done, and takes no earlier answer for the next job', async () => {
    const { job, requests, start } = await renderPoll();
    await passTime(1000);
    expect(requests).toHaveLength(0);

    // When the second round starts, the last answer of the first was 'done'. If the hook took it
    // for the new job, `onComplete` would already stand at 2 where 1 is expected.
    for (const round of [1, 2]) {
      job.status = 'running';
      await start();
      await passTime(1200);
      expect(job.onComplete).toHaveBeenCalledTimes(round - 1);

      job.status = 'done';
      await passTime(600);
      expect(job.onComplete).toHaveBeenCalledTimes(round);
      expect(job.onEnd).toHaveBeenCalledTimes(round);
    }
    const sent = requests.length;
    await passTime(2000);
    expect(requests).toHaveLength(sent);
  });

  test.each([true, false])('tells of the time-out once; stopOnTimeout: %s', async (stopOnTimeout) => {
    const { job, requests, start } = await renderPoll({ pollTimeoutMs: 1200, stopOnTimeout });
    await start();
    await passTime(100);
    // With the 100 ms before it this makes 1300, past the limit of 1200. The two seconds that
    // follow would show a second call of `onTimeoutReached`.
    await passTime(1200);
    const sent = requests.length;
    await passTime(2000);

    expect(job.onTimeoutReached.mock.calls).toEqual([[{ status: 'running' }]]);
    expect(requests.length === sent).toBe(stopOnTimeout);
  });
});

describe('usePagedQuery', () => {
  type Row = { __typename: 'Transaction'; id: string; notes: string };
  type Page = { allTransactions: { totalCount: number; results: Row[] } };
  const LIST: TypedDocumentNode<Page, { search: string; offset: number; limit: number }> = gql(`
    query List($search: String, $offset: Int, $limit: Int) {
      allTransactions(filters: { search: $search }) { totalCount results(offset: $offset, limit: $limit) { id notes } }
    }
  `);
  const getItems = (page: Page) => page.allTransactions.results;
  const getTotalCount = (page: Page) => page.allTransactions.totalCount;

  async function renderList() {
    // Seven rows in pages of 3 make pages of 3, 3 and 1. Tests change this object between requests
    // to add, drop or withhold rows.
    const server = { ids: range(7).map(String), isDown: false };
    const requests = stubSlowFetch((request) => {
      const { search, offset, limit } = variablesOf(request);
      const results = server.ids
        .slice(offset, offset + limit)
        .map((id) => ({ __typename: 'Transaction', id: search + id, notes: '' }));
      const allTransactions = { __typename: 'TransactionList', totalCount: server.ids.length, results };
      return server.isDown ? { status: 500 } : { body: { data: { allTransactions } } };
    });
    const { result, rerender } = await renderHook(
      (search: string) => usePagedQuery(LIST, { variables: { search }, pageSize: 3, getItems, getTotalCount }),
      { wrapper, initialProps: '' },
    );
    const run = async (action: () => unknown) => {
      await act(() => void action());
      // A page that `createLaterPages` loads needs 10 ms for its answer and two steps of 17 ms, 44
      // in all, so it shows within this wait.
      await passTime(50);
      return result.current.items.map(({ id }) => id).join(' ');
    };
    await passTime(50);
    // `fetchNextPage` is looked up when `nextPage` is called, so each call uses the function of
    // the latest render.
    return { server, requests, result, rerender, run, nextPage: () => run(result.current.fetchNextPage) };
  }

  test('asks for each page once and leaves the earlier ones alone', async () => {
    const { requests, result, run, nextPage } = await renderList();
    // The spy starts after the first page has loaded, so the writes counted below are those of the
    // later pages: 3 rows and then 1, not the joined list of 6 or 7.
    const write = jest.spyOn(client.cache, 'write');
    const readFirstPage = () => client.readQuery({ query: LIST, variables: { search: '', offset: 0, limit: 3 } });
    const firstPage = readFirstPage();

    // Both calls come before any answer, and together they may send one request, for offset 3.
    expect(await run(() => [result.current.fetchNextPage(), result.current.fetchNextPage()])).toBe('0 1 2 3 4 5');
    expect(await nextPage()).toBe('0 1 2 3 4 5 6');
    await nextPage();

    expect(result.current.hasNextPage).toBe(false);
    // `toBe` wants the same object, not an equal one, so it fails if loading later pages changed
    // anything in the first.
    expect(readFirstPage()).toBe(firstPage);
    expect(requests.map((request) => variablesOf(request).offset)).toEqual([0, 3, 6]);
    expect(write.mock.calls.map(([{ result: page }]) => getItems(page as Page).length)).toEqual([3, 1]);
  });

  test('an edit shows on a later page and changes that row alone', async () => {
    const { result, run, nextPage } = await renderList();
    await nextPage();
    const before = result.current.items;

    await run(() => client.cache.modify({ id: 'Transaction:4', fields: { notes: () => 'Lunch' } }));
    // Rows are compared by identity, so a row that was rebuilt without need would turn up here
    // even with the same content.
    expect(result.current.items.filter((row) => !before.includes(row))).toMatchObject([{ id: '4', notes: 'Lunch' }]);
  });

  test('an edit that leaves out a field has its page asked for again', async () => {
    const { requests, result, run, nextPage } = await renderList();
    await nextPage();
    // Without `notes`, row 4 no longer answers the whole query, so its page is asked for again at
    // offset 3. The six rows stay on show.
    await run(() => client.cache.modify({ id: 'Transaction:4', fields: { notes: (_, { DELETE }) => DELETE } }));
    expect(requests.map((request) => variablesOf(request).offset)).toEqual([0, 3, 3]);
    expect(result.current.items).toHaveLength(6);
  });

  test('a failed page can be asked for again, and a row that slid onto it shows once', async () => {
    const { server, result, nextPage } = await renderList();
    server.isDown = true;
    expect(await nextPage()).toBe('0 1 2');
    expect(result.current).toMatchObject({ isLoadingNextPage: false, nextPageError: expect.any(Error) });

    server.isDown = false;
    // The new row moves the others down by one, so offset 3 now gives 2, 3 and 4. Row 2 is already
    // shown and must not appear twice.
    server.ids.unshift('new');
    expect(await nextPage()).toBe('0 1 2 3 4');
    expect(result.current.nextPageError).toBeUndefined();
  });

  test('a refetch keeps the pages; a refresh or other variables start again', async () => {
    const { server, result, rerender, run, nextPage } = await renderList();
    await nextPage();
    // The server now holds 1 to 6. A refetch reloads both pages as 1 2 3 and 4 5 6, while a
    // refresh goes back to the first alone.
    server.ids.shift();

    expect(await run(result.current.refetch)).toBe('1 2 3 4 5 6');
    expect(await run(result.current.refresh)).toBe('1 2 3');
    await act(result.current.fetchNextPage);
    // No time is passed before the search changes, so a page of the old search may still be under
    // way, and its rows must not show among the new ones.
    await rerender('x');
    await waitFor(() => expect(result.current.items.map(({ id }) => id)).toEqual(['x1', 'x2', 'x3']));
  });

  test('a page on its way is as new as the others after a refetch', async () => {
    const { server, result, run, nextPage } = await renderList();
    await run(() => {
      result.current.fetchNextPage();
      setTimeout(() => {
        // The answer for offset 3 was worked out 5 ms earlier with row 4 in it. Asked for again,
        // that page holds 3, 5 and 6.
        server.ids.splice(4, 1);
        void result.current.refetch();
      }, 5);
    });
    expect(await nextPage()).toBe('0 1 2 3 5 6');
  });

  test('no row is skipped after a deletion, whose reload comes later than the next page', async () => {
    const { server, result, run, nextPage } = await renderList();
    server.ids = range(12).map(String);
    await nextPage();
    await run(() => client.cache.evict({ id: 'Transaction:1' }));
    server.ids.splice(1, 1);
    // Five rows are left on show, and offset 5 of the shortened server list starts at row 6.
    // Offset 6 would start at 7 and skip it.
    expect(await nextPage()).toBe('0 2 3 4 5 6 7 8');
    // After this reload the pages at offsets 3 and 5 both hold row 6, which must still show once.
    await run(result.current.refetch);
    await nextPage();
    expect(await nextPage()).toBe('0 2 3 4 5 6 7 8 9 10 11');
  });

  test('a total that is too high ends with the rows that there are', async () => {
    const allTransactions = {
      __typename: 'TransactionList',
      totalCount: 100,
      results: [{ __typename: 'Transaction', id: '1', notes: '' }],
    };
    // The same single row comes back whatever the offset, so the second request brings nothing new
    // and ends the list, and the remaining calls send none.
    const requests = stubSlowFetch(() => ({ body: { data: { allTransactions } } }));
    const { result } = await renderHook(
      () => usePagedQuery(LIST, { variables: { search: '' }, pageSize: 3, getItems, getTotalCount }),
      { wrapper },
    );
    await passTime(50);
    for (let page = 0; page < 4; page++) {
      await act(result.current.fetchNextPage);
      await passTime(50);
    }
    expect(requests).toHaveLength(2);
  });
});

test('mergeNextPage leaves out the rows that are already held', () => {
  // The new page is given first and the held rows second. Row b is on both and keeps its place
  // among the held ones.
  expect(mergeNextPage([{ id: 'b' }, { id: 'c' }])([{ id: 'a' }, { id: 'b' }])).toEqual([
    { id: 'a' },
    { id: 'b' },
    { id: 'c' },
  ]);
});

test('mergeNextRelayPage joins the edges, and goes on from the new page', () => {
  const page = (id: string, hasNextPage: boolean) => ({ edges: [{ node: { id } }], pageInfo: { hasNextPage } });
  // The earlier page said that more would follow, but the new page's `pageInfo` wins, or the list
  // would never end.
  expect(mergeNextRelayPage(page('b', false))(page('a', true))).toEqual({
    edges: [{ node: { id: 'a' } }, { node: { id: 'b' } }],
    pageInfo: { hasNextPage: false },
  });
});
