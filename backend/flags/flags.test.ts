/*
 * Runs a flag change through a test server: one household listens on the streaming socket while a
 * flag is posted for it, and a second one then reads its own flags over REST.
 */
import { on } from 'node:events';
import { WebSocket } from 'ws';
import { setUpTestServer } from '../testing/testServer.ts';

const server = setUpTestServer();

const BANNER = 'show-outage-banner';

test("a household's change of a flag reaches its running app, and no other household", async () => {
  const [home, other] = [await server.createHousehold(), await server.createHousehold()];
  const socket = new WebSocket(`${server.url().replace('http', 'ws')}/flags/streaming?key=${home.user.external_id}`);
  // The iterator queues messages from here on, so one that arrives before the test asks for it
  // isn't lost.
  const messages = on(socket, 'message');
  const nextBanner = async () => JSON.parse(String((await messages.next()).value?.[0])).flags[BANNER];
  expect(await nextBanner()).toEqual({ treatment: 'off', config: null });

  const flag = { name: BANNER, treatment: 'on', config: { message: 'Slow today' } };
  await home.rest('POST', `/test/flags?householdId=${home.householdId}`, flag);
  // The config goes in as an object and comes out as JSON text, since toTreatment stringifies it.
  expect(await nextBanner()).toEqual({ treatment: 'on', config: '{"message":"Slow today"}' });
  expect((await other.rest('GET', `/flags/sdk/api?key=${other.user.external_id}`)).body).toMatchObject({
    flags: { [BANNER]: { treatment: 'off' } },
  });
  socket.close();
});
