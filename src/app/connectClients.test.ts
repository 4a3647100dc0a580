/*
 * Connects the real client to a stubbed server that is down and then returns, and counts requests
 * under fake timers.
 */
import { gql } from '@apollo/client';
import { noop } from 'es-toolkit';
import { client } from '@/lib/graphQl/client';
import { createTestStore } from '@test/createTestStore';
import { stubFetch } from '@test/stubFetch';
import { connectClients } from './connectClients';

test('while the server is down it is asked every five seconds, and what failed comes back with it', async () => {
  jest.useFakeTimers();
  createTestStore({ user: { id: '1', token: 'first' } });
  connectClients();
  let isDown = true;
  const requests = stubFetch(() =>
    isDown ? Promise.reject(new TypeError()) : { body: { data: { hasAccounts: true } } },
  );
  const query = client.watchQuery({ query: gql('query Read { hasAccounts }') });
  query.subscribe({ error: noop });
  client.mutate({ mutation: gql('mutation Write { save }') }).catch(noop);
  await jest.advanceTimersByTimeAsync(16_000);
  const countOf = (name: string) => requests.filter(({ body = '' }) => body.includes(name)).length;
  // In 16 seconds there are three probes, at 5, 10 and 15, which have no body and so count under
  // neither name: 3 + 2 + 1 = 6.
  expect([requests.length, countOf('Read'), countOf('Write')]).toEqual([6, 2, 1]);

  isDown = false;
  await jest.advanceTimersByTimeAsync(60_000);
  expect(query.getCurrentResult().data).toEqual({ hasAccounts: true });
  // One more probe gets through and one refetch of the query follows, so 6 becomes 8. The probing
  // then stops, and the failed mutation isn't sent again.
  expect([requests.length, countOf('Read'), countOf('Write')]).toEqual([8, 3, 1]);
});
