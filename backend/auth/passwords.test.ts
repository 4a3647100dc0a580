/*
 * Checks stored hashes, the fair order of slow work, and what happens to other requests while a
 * log-in is being checked. The first tests call the functions directly; the last two run against a
 * test server and depend on catching a log-in midway.
 */
import { scryptSync } from 'node:crypto';
import { setUpTestServer } from '../testing/testServer.ts';
import { hashPassword, verifyPassword } from './passwords.ts';
import { updateSignIn } from './signIns.ts';
import { inTurn } from './turns.ts';

/** How hashes were stored before their cost was raised. */
function hashAsBefore(password: string) {
  // At scrypt's default block size of 8, this cost takes 128 * 8 * 32768 bytes, which is 32 MiB
  // and already Node's default limit, so `maxmem` is raised.
  const options = { cost: 2 ** 15, maxmem: 2 ** 27 };
  // Four parts, without the parallelization that `hashPassword` appends; `verifyPassword` then
  // takes it as 1.
  return ['scrypt', 2 ** 15, 'salt', scryptSync(password, 'salt', 32, options).toString('hex')].join('$');
}

test('hashes of today and of earlier open with their password only', async () => {
  for (const hash of [await hashPassword('secret-1'), hashAsBefore('secret-1')]) {
    expect([await verifyPassword('secret-1', hash), await verifyPassword('secret-2', hash)]).toEqual([true, false]);
  }
  expect(await verifyPassword('', null)).toBe(false);
});

test('peers take turns, and a flood from one is cut short without turning it away afterwards', async () => {
  // Holds whatever has started, so that the rest must queue until all 61 requests are in.
  const gate = Promise.withResolvers<void>();
  const order: string[] = [];
  const ask = (peer: string) =>
    inTurn(peer, async () => {
      order.push(peer);
      await gate.promise;
    });
  const flood = Array.from({ length: 60 }, () => ask('crowd'));
  const settled = Promise.allSettled([...flood, ask('member')]);
  gate.resolve();
  const refused = (await settled).filter(({ status }) => status === 'rejected');
  expect(refused).toHaveLength(8);
  // Asked last, after 60 others, yet among the first five to run.
  expect(order.indexOf('member')).toBeLessThan(5);
  await ask('crowd');
});

describe('during the slow check', () => {
  const server = setUpTestServer();

  test("a password that is changed meanwhile doesn't let anybody in", async () => {
    const home = await server.createHousehold();
    const [before, after] = [await hashPassword(home.password), await hashPassword('another-one-2')];
    await updateSignIn(home.scope.db, home.user.id, { passwordHash: before });
    const logIn = home.rest('POST', '/auth/login/', { username: home.email, password: home.password });
    // A row here shows that the log-in has counted its try, so the password is swapped after it
    // began.
    const isCounted = () => server.services().database.selectFrom('attemptCount').select('count').executeTakeFirst();
    while (!(await isCounted())) await new Promise(setImmediate);
    await updateSignIn(home.scope.db, home.user.id, { passwordHash: after });
    expect((await logIn).status).toBe(400);
  });

  test("another member's request waits for no log-in", async () => {
    const home = await server.createHousehold();
    let done = 0;
    const logIns = Array.from({ length: 10 }, async (_, index) => {
      const credentials = { username: `nobody${index}@example.com`, password: 'guess' };
      expect((await server.newDevice().rest('POST', '/auth/login/', credentials)).status).toBe(400);
      done += 1;
    });
    // Once one log-in is done, the others are under way or waiting. The query must then be
    // answered before eight of the ten are done.
    await Promise.race(logIns);
    await home.graphql('{ me { id } }');
    expect(done).toBeLessThan(8);
    await Promise.all(logIns);
  });
});
