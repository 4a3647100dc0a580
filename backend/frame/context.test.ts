import { REQUEST_MS, setUpTestServer } from '../testing/testServer.ts';
import type { Context } from './context.ts';
import type { Feature } from './feature.ts';
import { memberRoute } from './rest.ts';

let isBehind = false;
let onStuck: () => void;
let goOn: Promise<void>;

const rename = ({ db }: Pick<Context, 'db'>, name: string) => db.updateTable('household').set({ name }).execute();

const probe: Feature = {
  name: 'probe',
  async catchUp(scope) {
    if (!isBehind) return;
    await rename(scope, 'Half done');
    throw new Error('behind');
  },
  routes: [
    memberRoute('POST', '/probe/effect', async (context) => {
      context.afterCommit(() => {
        throw new Error('no effect');
      });
      context.sendMail({ to: 'probe@example.com', subject: 'Sent all the same', text: '' });
      await rename(context, 'Kept');
    }),
    memberRoute('POST', '/probe/stray', ({ services }) => services.database.selectFrom('user').selectAll().execute()),
    memberRoute('POST', '/probe/slow', async (context) => {
      await rename(context, 'Written');
      onStuck();
      await goOn;
    }),
    memberRoute('POST', '/probe/stuck', async (context) => {
      await rename(context, 'Never');
      onStuck();
      await new Promise(() => undefined);
    }),
  ],
};

const server = setUpTestServer({ features: [probe] });

const NAME = '{ myHousehold { name } }';
const named = (name: string) => ({ myHousehold: { name } });

/** A household whose next query has nothing to write, such as the month that is over. */
async function createCaughtUp() {
  const home = await server.createHousehold();
  await home.graphql(NAME);
  return home;
}

let log: jest.SpyInstance;
beforeEach(() => void (log = jest.spyOn(console, 'error').mockImplementation()));
afterEach(() => log.mockRestore());

test('what follows a write can fail without the write', async () => {
  const home = await server.createHousehold();
  expect((await home.rest('POST', '/probe/effect')).status).toBe(204);
  expect(await home.graphql(NAME)).toEqual(named('Kept'));
  expect(server.lastMail('probe@example.com')).toBeDefined();
  expect(log).toHaveBeenCalledWith(expect.any(String), new Error('no effect'));
});

test('a feature that fails to catch up is undone and logged, and the request answered', async () => {
  const home = await server.createHousehold();
  isBehind = true;
  expect(await home.graphql(NAME)).toEqual(named('The Morgans'));
  isBehind = false;
  expect(log).toHaveBeenCalledWith(expect.stringContaining('probe'), new Error('behind'));
});

test("a request that asks the server's database instead of its own fails, where it would wait for itself", async () => {
  const home = await server.createHousehold();
  expect((await home.rest('POST', '/probe/stray')).status).toBe(500);
  expect(String(log.mock.calls[0]?.[1])).toContain("use the request's own db");
});

test('a query is answered while somebody writes, as things were before; what it has to write waits its turn', async () => {
  const home = await createCaughtUp();
  const [written, ending] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
  [onStuck, goOn] = [written.resolve, ending.promise];
  const write = home.rest('POST', '/probe/slow');
  await written.promise;
  expect(await home.graphql(NAME)).toEqual(named('The Morgans'));

  isBehind = true;
  const behind = home.graphql(NAME);
  ending.resolve();
  expect((await write).status).toBe(204);
  expect(await behind).toEqual(named('Written'));
  isBehind = false;
  expect(log).toHaveBeenCalledTimes(1);
});

test('a request that never comes to an end is ended, undone and told, and the others go on', async () => {
  const home = await createCaughtUp();
  const { promise, resolve } = Promise.withResolvers<void>();
  onStuck = resolve;
  jest.useFakeTimers({ doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate', 'setInterval', 'Date'] });
  const [stuck, waiting] = [home.rest('POST', '/probe/stuck'), promise.then(() => home.graphql(NAME))];
  await promise;
  jest.advanceTimersByTime(REQUEST_MS);
  jest.useRealTimers();
  expect(await stuck).toMatchObject({ status: 503, body: { detail: expect.stringContaining('nothing was changed') } });
  expect(await waiting).toEqual(named('The Morgans'));
});
