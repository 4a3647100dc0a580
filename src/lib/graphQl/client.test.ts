/*
 * Runs a whole client, links and cache included, against a stubbed `fetch` and a test store. What
 * counts is what can be seen from outside: the requests that went out, the alerts, the error
 * reports and whether the user is still signed in. The list that `stubFetch` returns grows with
 * each request, so a test can look at it while answers are still due.
 */
import { gql } from '@apollo/client';
import { Alert } from 'react-native';

import { errorReports } from '@/lib/errors/errorService';
import { appRequests } from '@/lib/links/appRequests';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { login } from '@/state/user/slice';
import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';

import { announceUnheard } from './changes';
import { createClient } from './client';
import { getSubscriptionUrl } from './subscribe';

/**
 * Neither takes variables, so two calls of `READ` are the same question.
 */
const READ = gql('query Read { hasAccounts }');
const WRITE = gql('mutation Write { save }');
const DATA = { body: { data: { hasAccounts: true } } };

/**
 * A refusal as GraphQL gives it: the code stands in the error's extensions, not in the HTTP
 * status.
 */
const refusal = (code: string, message = '') => ({ body: { errors: [{ message, extensions: { code } }] } });
const isSignedIn = () => getUserIsLoggedIn(getStore().getState());
const alert = jest.spyOn(Alert, 'alert').mockImplementation();
const alertTitles = () => alert.mock.calls.map(([title]) => title);

let client: ReturnType<typeof createClient>;

// A new client brings new links, so nothing that they remember reaches the next test. `mockClear`
// drops the recorded alerts but keeps the empty implementation.
beforeEach(() => {
  createTestStore({ user: { id: '1', token: 'first' } });
  client = createClient();
  alert.mockClear();
  errorReports.clear();
});

test('a request goes to the chosen environment in the name of the user', async () => {
  // The client was made before this store, and still uses it, because address and headers are read
  // anew for each request.
  createTestStore({
    user: { id: '1', token: 'first' },
    appSettings: { environment: 'custom', customBackendEndpoint: 'https://api.test', actAsUserId: '7' },
  });
  const requests = stubFetch(() => DATA);
  await client.query({ query: READ });

  expect(requests[0]).toMatchObject({
    url: 'https://api.test/graphql',
    headers: { authorization: 'Token first', 'act-as-user': '7', 'device-uuid': expect.stringMatching(/^[\w-]{36}$/) },
  });
  // The scheme changes from https to wss, and the path before "/subscriptions" is kept.
  expect(getSubscriptionUrl('https://api.test/v1')).toBe('wss://api.test/v1/subscriptions');
});

describe.each([
  { failure: 'an unknown error', answer: () => refusal('BROKEN', 'Broken'), reports: 1 },
  { failure: 'a server failure', answer: () => ({ status: 500 }), reports: 1 },
  { failure: 'a lost connection', answer: () => Promise.reject(new TypeError('Failed to fetch')), reports: 0 },
])('after $failure', ({ answer, reports }) => {
  test('a query is sent once more', async () => {
    // A request is already in the list when its answer is made, so the length is 1 for the first
    // try and 2 for the repeat.
    const requests = stubFetch(() => (requests.length === 1 ? answer() : DATA));

    expect((await client.query({ query: READ })).data).toEqual({ hasAccounts: true });
    // A report bears the operation's name. For the lost connection the expected list is empty, as
    // the first failure isn't reported either.
    expect(errorReports.getRecent().map(({ transaction }) => transaction)).toEqual(Array(reports).fill('Read'));
  });

  // After a lost connection nobody knows whether the server has carried out the write, and a
  // second one could do it twice.
  test('a mutation is never sent again', async () => {
    const requests = stubFetch(answer);

    await expect(client.mutate({ mutation: WRITE })).rejects.toThrow();
    expect(requests).toHaveLength(1);
  });
});

test('the same question is sent once at a time, but anew after a change', async () => {
  const requests = stubFetch(() => DATA);
  // With this policy the cache can't answer, so what keeps the count down is the joining of equal
  // questions.
  const ask = () => client.query({ query: READ, fetchPolicy: 'network-only' });
  const before = [ask(), ask()];
  // This is told at once, without the wait for a burst. The two calls before it share one request
  // and the two after it another, though the first is still under way: four calls, two requests.
  announceUnheard();
  await Promise.all([...before, ask(), ask()]);
  expect(requests).toHaveLength(2);
});

test('a write waits for the one before it to the same record, even one that fails, and for no other', async () => {
  const mutation = gql('mutation Edit($input: Input) { save(input: $input) }');
  const edit = (input: object) => client.mutate({ mutation, variables: { input } });
  // Keeps the first write open for as long as the test needs.
  const slowAnswer = Promise.withResolvers<{ status: number }>();
  const requests = stubFetch(() => (requests.length === 1 ? slowAnswer.promise : { body: { data: { save: true } } }));
  const sentNotes = () => requests.map(({ body = '' }) => /"note":"(\w+)"/.exec(body)?.[1]);

  // `id` and `transactionId` name the same record here, so these three form one queue.
  const sameRecord = Promise.allSettled([
    edit({ id: 'a', note: 'first' }),
    edit({ transactionId: 'a', note: 'second' }),
    edit({ id: 'a', note: 'third' }),
  ]);
  // The write to "b" is answered while the first to "a" still hangs, and "second" and "third"
  // haven't been sent.
  await edit({ id: 'b', note: 'other' });
  expect(sentNotes()).toEqual(['first', 'other']);

  slowAnswer.resolve({ status: 500 });
  // The failure rejects the first write alone. The other two then go out in the order in which
  // they were made.
  expect((await sameRecord).map(({ status }) => status)).toEqual(['rejected', 'fulfilled', 'fulfilled']);
  expect(sentNotes()).toEqual(['first', 'other', 'second', 'third']);
});

describe('a 401', () => {
  test('signs the user out', async () => {
    const requests = stubFetch(() => ({ status: 401 }));

    await expect(client.query({ query: READ })).rejects.toThrow();
    expect(isSignedIn()).toBe(false);
    // Only requests to the GraphQL address count, to show that the query wasn't repeated.
    expect(requests.filter(({ url }) => url.endsWith('/graphql'))).toHaveLength(1);
  });

  test('for a token that was just replaced keeps the user, and the query goes out with the new one', async () => {
    // The new token arrives while the first request is under way, so the 401 is about a token that
    // the store no longer holds.
    stubFetch(({ headers }) => {
      if (headers.authorization === 'Token second') return DATA;
      getStore().dispatch(login({ token: 'second' }));
      return { status: 401 };
    });

    expect((await client.query({ query: READ })).data).toEqual({ hasAccounts: true });
    expect(isSignedIn()).toBe(true);
  });
});

// The first message ends in a bare code, so the alert shows a fixed text instead. The caller gets
// the error with the server's message in each case.
test.each([
  ['Please try again later: TOO_MANY_REQUESTS', false, ['Too many requests. Please try again later.']],
  ['Wait a minute.', false, ['Wait a minute.']],
  ['Wait a minute.', true, []],
])('the rate limit %j, handled by the caller: %s, alerts %j', async (message, skipGlobalRateLimitHandler, titles) => {
  const requests = stubFetch(() => refusal('TOO_MANY_REQUESTS', message));

  await expect(client.query({ query: READ, context: { skipGlobalRateLimitHandler } })).rejects.toThrow(message);
  expect(alertTitles()).toEqual(titles);
  expect(requests).toHaveLength(1);
});

test('a blocked household is signed out, told why and led to the log-in', async () => {
  const openLogin = jest.fn();
  appRequests.connect({ openLogin, openLink: jest.fn() });
  stubFetch(() => refusal('SUSPICIOUS_HOUSEHOLD_BLOCKED'));

  await expect(client.query({ query: READ })).rejects.toThrow();
  expect(isSignedIn()).toBe(false);
  expect(alertTitles()).toEqual(['We could not process your request at the moment. Please contact support.']);
  expect(openLogin).toHaveBeenCalledTimes(1);
});

// A trial of another account must leave the present session alone, whereas a refusal of the
// account in use ends it.
test('whose access to another account has ended is told once, and goes on as themselves', async () => {
  const openLogin = jest.fn();
  appRequests.connect({ openLogin, openLink: jest.fn() });
  createTestStore({ user: { id: '1', token: 'first' }, appSettings: { actAsUserId: '7' } });
  const requests = stubFetch(() => refusal('ACT_AS_USER_REFUSED', 'No longer.'));

  // The "8" from the context goes out in place of the store's "7", and its refusal causes neither
  // an alert nor a sign-out.
  const trial = client.query({ query: READ, context: { triedActAsUserId: '8' } });
  await expect(trial).rejects.toThrow('No longer.');
  expect([requests[0]?.headers['act-as-user'], isSignedIn(), alertTitles()]).toEqual(['8', true, []]);

  // Both requests are refused, yet there is one alert and the log-in opens once.
  const [query, write] = [client.query({ query: READ }), client.mutate({ mutation: WRITE })];
  await Promise.all([query, write].map((request) => expect(request).rejects.toThrow()));
  expect(isSignedIn()).toBe(false);
  expect(getStore().getState().appSettings.actAsUserId).toBeUndefined();
  expect(alertTitles()).toEqual(['No longer.']);
  expect(openLogin).toHaveBeenCalledTimes(1);
});

test('a demo household is told at most once in two seconds', async () => {
  stubFetch(() => refusal('DEMO_HOUSEHOLD_ACTION_BLOCKED'));
  const now = jest.spyOn(Date, 'now');
  const alertCounts = [];
  // The second try comes 1.5 seconds after the alert and stays silent. The third comes 2.1 seconds
  // after the alert but 0.6 after the second try, so a silent try doesn't start the time again.
  for (const time of [10_000, 11_500, 12_100]) {
    now.mockReturnValue(time);
    await expect(client.mutate({ mutation: WRITE })).rejects.toThrow();
    alertCounts.push(alert.mock.calls.length);
  }
  // The real clock is back before the check, so a failed check can't leave the false one behind.
  now.mockRestore();

  expect(alertCounts).toEqual([1, 1, 2]);
});
