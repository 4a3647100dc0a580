/*
 * Checks that a subscription notices a silent socket and opens another, and what each socket tells
 * the server when it connects. A stub takes the place of the global `WebSocket` and records its
 * side in `sockets`, through which the test reads the opening message and stops the answers. The
 * queries run on real timers, and the pings and retries on fake ones.
 */
import { gql } from '@apollo/client';
import { createTestStore } from '@test/createTestStore';
import { passTime } from '@test/passTime';
import { stubFetch } from '@test/stubFetch';

import { hearOfOthers } from './changes';
import { createClient } from './client';

const READ = gql('{ hasAccounts }');
const LISTEN = gql('subscription { onHouseholdChanged { toldAt } }');

/** A server's side of each socket that was opened. */
const sockets: { init: unknown; isAnswering: boolean }[] = [];

class StubSocket {
  static readonly CONNECTING = 0;
  static readonly OPEN = 1;
  static readonly CLOSING = 2;
  static readonly CLOSED = 3;
  readyState = StubSocket.OPEN;
  side = { init: undefined as unknown, isAnswering: true };
  onopen = () => {};
  onmessage = (_event: { data: string }) => {};

  constructor() {
    // The list holds the same object as the socket, so setting `isAnswering` from the test
    // silences a socket that is already open.
    sockets.push(this.side);
    // Waits for a timer, because the handlers are assigned after the constructor has returned.
    setTimeout(() => this.onopen());
  }

  send(text: string) {
    const { type, payload } = JSON.parse(text) as { type: string; payload?: unknown };
    // Other messages, such as the subscription itself, get no answer.
    const answer = { connection_init: 'connection_ack', ping: 'pong' }[type];
    if (type === 'connection_init') this.side.init = payload;
    if (answer && this.side.isAnswering) setTimeout(() => this.onmessage({ data: JSON.stringify({ type: answer }) }));
  }

  /**
   * Reports nothing, so the replacement can't depend on the socket telling of its own end.
   */
  close() {}
}

test('a socket that has gone silent is replaced, and the next one says what has been heard by then', async () => {
  Object.assign(global, { WebSocket: StubSocket });
  createTestStore({ user: { id: '1', token: 'first' } });
  const client = createClient();
  const moments = [1200, 1000, 1100];
  stubFetch(() => ({ body: { data: { hasAccounts: true }, extensions: { readAt: moments.shift() } } }));
  // Each request takes one moment away. An answer from the cache would take none, and the loop
  // would never end.
  while (moments.length > 0) await client.query({ query: READ, fetchPolicy: 'network-only' });

  jest.useFakeTimers();
  const subscription = client.subscribe({ query: LISTEN }).subscribe({});
  await passTime(120_000);
  // Pings were answered for two minutes, so there is still one socket. Of 1200, 1000 and 1100 it
  // names the earliest, not the latest to arrive.
  expect(sockets.map(({ init }) => init)).toEqual([{ token: 'first', heardUntil: 1000 }]);

  hearOfOthers([], 5000);
  sockets[0]!.isAnswering = false;
  // The next ping goes out within 20 s, its answer is awaited for 10 s, and the first retry waits
  // 1 s, so a new socket is open after about 31 s at the latest.
  await passTime(40_000);
  expect(sockets.map(({ init }) => init)).toEqual([expect.anything(), { token: 'first', heardUntil: 5000 }]);
  subscription.unsubscribe();
});
