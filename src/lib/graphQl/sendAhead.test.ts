/*
 * Checks what becomes of an answer that was asked for early with `sendAhead`: who receives it,
 * whether it reaches the cache, and what makes it worthless. Each test signs in through
 * `createTestStore`, stubs the network and then counts requests or reads the cache. All of them
 * share the one `client`, and with it its cache, so a test that expects an empty cache has to
 * clear it first.
 */
import { gql } from '@apollo/client';
import { delay } from 'es-toolkit';

import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';

import { hearOfOthers } from './changes';
import { client } from './client';
import { sendAhead } from './sendAhead';

const READ = gql('query Read { hasAccounts }');

/**
 * Goes past the cache, so that what it gets is either the answer sent ahead or a new request. The
 * result still lands in the cache, which later checks rely on.
 */
const ask = async () => (await client.query({ query: READ, fetchPolicy: 'network-only' })).data;

test('the first to ask gets what was sent ahead, on its way or there, and the next asks anew', async () => {
  createTestStore({ user: { id: '1', token: 'first' } });
  // The answer tells which request it belongs to: true for the first, false for the second. The
  // callback runs once a request goes out, when `requests` has long been assigned.
  const requests = stubFetch(() => ({ body: { data: { hasAccounts: requests.length === 1 } } }));

  void sendAhead(READ);
  expect(await ask()).toEqual({ hasAccounts: true });
  expect(requests).toHaveLength(1);
  expect(await ask()).toEqual({ hasAccounts: false });
  expect(requests).toHaveLength(2);
});

test('a reload of a fact, which screens read from the cache, is answered anew', async () => {
  createTestStore({ user: { id: '1', token: 'first' } });
  const requests = stubFetch(() => ({ body: { data: { hasAccounts: requests.length === 2 } } }));

  // The first request says false and the second true, so the true below proves that the fact was
  // asked for again.
  expect(await sendAhead(READ, {}, { isFact: true })).toEqual({ hasAccounts: false });
  expect(client.readQuery({ query: READ })).toEqual({ hasAccounts: false });
  expect(await ask()).toEqual({ hasAccounts: true });
});

test('an answer that a write or another sign-in has overtaken, or that is of no use, stays out of the cache', async () => {
  await client.clearStore();
  createTestStore({ user: { id: '1', token: 'early' } });
  stubFetch(() => ({ body: { data: { hasAccounts: true, save: true }, extensions: { changed: [] } } }));

  const overtaken = sendAhead(READ);
  await client.mutate({ mutation: gql('mutation Write { save }') });
  expect([await overtaken, await sendAhead(READ, {}, { isOfUse: Promise.resolve(false) })]).toEqual([
    undefined,
    undefined,
  ]);
  // The sign-in below comes after 20 ms, while `isOfUse` takes 50 ms, so the token has changed by
  // the time `sendAhead` compares it.
  const ofAnother = sendAhead(READ, {}, { isOfUse: delay(50).then(() => true) });
  await delay(20);
  createTestStore({ user: { id: '2', token: 'late' } });
  expect(await ofAnother).toBeUndefined();
  // Null means that none of the three answers above was written.
  expect(client.readQuery({ query: READ })).toBeNull();

  void sendAhead(READ);
  await ask();
  expect(client.readQuery({ query: READ })).toEqual({ hasAccounts: true });
});

test('an answer that is there already leaves what came after it as it is', async () => {
  createTestStore({ user: { id: '1', token: 'first' } });
  stubFetch(() => ({ body: { data: { hasAccounts: false } } }));

  await sendAhead(READ);
  // The server says false throughout, so a true in the cache can come from nowhere but here. The
  // first `ask` takes the early answer and leaves it; the second brings a new one, which replaces
  // it.
  client.writeQuery({ query: READ, data: { hasAccounts: true } });
  await ask();
  expect(client.readQuery({ query: READ })).toEqual({ hasAccounts: true });
  await ask();
  expect(client.readQuery({ query: READ })).toEqual({ hasAccounts: false });
});

test.each([
  ['a write', () => client.mutate({ mutation: gql('mutation Write { save }') })],
  ['another device’s write', () => void hearOfOthers(['tags'], 1)],
  ['another sign-in', () => void createTestStore({ user: { id: '2', token: 'second' } })],
])('after %s, the answer is worthless', async (_, change) => {
  createTestStore({ user: { id: '1', token: 'first' } });
  const requests = stubFetch(() => ({ body: { data: { hasAccounts: true, save: true } } }));

  void sendAhead(READ);
  await change();
  await ask();
  // One sent ahead and one by `ask`. The filter leaves out the request of the write itself.
  expect(requests.filter(({ body }) => body?.includes('query Read'))).toHaveLength(2);
});
