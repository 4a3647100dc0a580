/*
 * Exercises the REST layer from `api` down to a stubbed `fetch`, with the real modules in between.
 * Before each test the store is made anew, with a user who holds the token `first` and acts as
 * user 7. The tests then look at what reached `fetch`, at whether the user is still signed in, and
 * at what the error service recorded. The device id outlives the new stores, since `getDeviceUUID`
 * keeps its first result.
 */
import { noop } from 'es-toolkit';

import { APIError } from '@/lib/errors/errors';
import { captureMessage, errorReports } from '@/lib/errors/errorService';
import { trackCustomerIOLinkClicked } from '@/lib/links/trackCustomerIOLinkClicked';
import { storage } from '@/platform/storage';
import { getStore } from '@/state/storeRef';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { login } from '@/state/user/slice';
import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';

import { api } from './api';
import { apiGroups } from './apiGroups';
import { fetchWithTimeout } from './http';
import { onOutageEnd } from './outage';

const API = 'https://api.test';

beforeEach(() => {
  createTestStore({
    user: { id: '1', token: 'first' },
    client: { deviceUUID: 'this-device' },
    appSettings: { environment: 'custom', customBackendEndpoint: API, actAsUserId: '7' },
  });
});

test('a call sends JSON from a device whose id is stored, and gives the answer', async () => {
  const requests = stubFetch(() => ({ body: { ok: true } }));

  expect(await api.post('/things/', { data: { a: 1 }, queryParams: { q: 'a&b', none: undefined } })).toEqual({
    ok: true,
  });
  // The undefined `none` is left out, and the `&` within a value is encoded so that it doesn't
  // start another parameter.
  expect(requests).toMatchObject([
    { url: `${API}/things/?q=a%26b`, body: '{"a":1}', headers: { 'Device-UUID': 'this-device' } },
  ]);
  expect(await storage.getItem('quorvanDeviceUUID')).toBe('this-device');
});

// Only a GET of `/users/me/` counts as reading one's identity, so the PATCH acts as the other
// user. The last address merely begins like the API's; the slash that `buildRequest` expects after
// the base address tells the two apart.
test.each([
  // method, path, options, sends the token, acts as the other user
  ['get', '/users/me/', {}, true, false],
  ['post', 'auth/logout/', {}, true, false],
  ['patch', '/users/me/', {}, true, true],
  ['get', '/users/me/things', {}, true, true],
  ['get', '/things', { skipAuth: true }, false, true],
  ['get', '/things', { overrideHeaders: { Other: 'header' } }, false, false],
  ['get', `${API}.elsewhere.test/things`, {}, false, false],
] as const)('%s %s with %j', async (method, path, options, sendsToken, actsAsUser) => {
  const requests = stubFetch(() => ({}));
  await api[method](path, options);

  expect(requests[0]?.headers.Authorization).toBe(sendsToken ? 'Token first' : undefined);
  expect(requests[0]?.headers['Act-As-User']).toBe(actsAsUser ? '7' : undefined);
});

test.each([
  { from: 'the API', call: () => api.get('/things'), staysSignedIn: false },
  { from: 'another host', call: () => api.get('https://elsewhere.test/things'), staysSignedIn: true },
  { from: 'a call without the token', call: () => api.get('/things', { skipAuth: true }), staysSignedIn: true },
  { from: 'a replaced token', call: () => api.get('/replace'), staysSignedIn: true },
])('after a 401 from $from the user is signed in: $staysSignedIn', async ({ call, staysSignedIn }) => {
  stubFetch(({ url }) => {
    // A new login arrives while the request is under way. The 401 then refuses `first`, which is
    // no longer current, and must not end the session of `second`.
    if (url.endsWith('/replace')) getStore().dispatch(login({ token: 'second' }));
    return { status: 401 };
  });

  await expect(call()).rejects.toBeInstanceOf(APIError);
  expect(getUserIsLoggedIn(getStore().getState())).toBe(staysSignedIn);
});

test('a refusal carries its body, and its breadcrumb no secret', async () => {
  stubFetch(() => ({ status: 400, body: { detail: 'Too short.', token: 'secret-3' } }));
  const values = { token: 'secret-1', new_password: 'secret-2', confirm_password: 'secret-2' };

  await expect(apiGroups.user.resetPassword(values)).rejects.toMatchObject({
    status: 400,
    data: { detail: 'Too short.' },
  });
  // The report made here takes along the breadcrumbs so far, the last of which belongs to the
  // refused call.
  captureMessage('Later');
  const breadcrumb = errorReports.getRecent().at(-1)?.breadcrumbs.at(-1);
  expect(breadcrumb).toMatchObject({ message: 'API error', data: { responseCode: 400 } });
  expect(JSON.stringify(breadcrumb)).not.toContain('secret');
});

// Three failures in a row make an outage and two don't, and only the first success after it is
// told. A 500 is the server's own answer, so it doesn't count, and neither do failures of another
// host.
test.each([
  // how the server's requests go, times that its return is told
  ['down down up', 0],
  ['down down down up up', 1],
  ['502 503 504 200', 1],
  ['500 500 500 200', 0],
  ['elsewhere elsewhere elsewhere up', 0],
])('after "%s" the server has returned %d times', async (outcomes, times) => {
  // The status is read from the end of the address: `/502` gives 502, while `/up` gives no number
  // and so 200.
  stubFetch(({ url }) =>
    /down|elsewhere/.test(url) ? Promise.reject(new TypeError()) : { status: +url.slice(-3) || 200 },
  );
  const onReturn = jest.fn();
  const unfollow = onOutageEnd(onReturn);
  for (const outcome of outcomes.split(' ')) {
    const host = outcome === 'elsewhere' ? 'https://elsewhere.test' : API;
    await fetchWithTimeout(`${host}/${outcome}`).catch(noop);
  }
  unfollow();
  expect(onReturn).toHaveBeenCalledTimes(times);
});

test.each(['headers', 'body'])('a request that stalls at the %s ends after 40 seconds', async (part) => {
  jest.useFakeTimers();
  globalThis.fetch = async (_url, request) => {
    // Settles only when the request is aborted, so nothing but the timeout can end the wait.
    const stall = () => new Promise<never>((_, reject) => request?.signal?.addEventListener('abort', reject));
    return part === 'headers' ? stall() : Object.assign(new Response(), { text: stall });
  };
  // The handler is attached before the clock moves, so the rejection is already handled when it
  // comes.
  const outcome = fetchWithTimeout(API).catch((error: unknown) => error);
  await jest.advanceTimersByTimeAsync(40_000);
  jest.useRealTimers();

  expect(await outcome).toMatchObject({ message: 'Network request failed' });
});

// An id that could change the path or add a query causes no request at all, while a plain one
// reaches both addresses.
test.each([
  ['aZ0-_=', [`${API}/notifications/sent/aZ0-_=/`, `${API}/click/aZ0-_=`]],
  ['../../users/me', []],
  ['a?b', []],
  ['a\n', []],
])('the id %j from a link is sent to %j', async (id, urls) => {
  const requests = stubFetch(() => ({}));
  await apiGroups.notification.updateSentNotification({ id, opened: true });
  await trackCustomerIOLinkClicked(id);

  expect(requests.map(({ url }) => url)).toEqual(urls);
});
