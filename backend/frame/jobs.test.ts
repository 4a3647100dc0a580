import { StatementSync } from 'node:sqlite';
import { setUpTestServer } from '../testing/testServer.ts';
import { HOUR_MS, MINUTE_MS, stampAfter } from './dates.ts';
import type { Feature } from './feature.ts';
import { defineJob } from './jobs.ts';
import { Refusal, tookTooLong } from './refusal.ts';
import { memberRoute } from './rest.ts';

/** Stands for something slow outside the server, and for its failures. */
let service: () => Promise<string>;
let runs: string[];

const rename = defineJob<{ name: string }>({
  name: 'probe.rename',
  async run({ data, transact }) {
    runs.push(data.name);
    const name = (await service()) + data.name;
    await transact(({ db }) => db.updateTable('household').set({ name }).execute());
  },
  async giveUp({ db }, { name }) {
    await db
      .updateTable('household')
      .set({ name: `${name} failed` })
      .execute();
  },
});

const first = defineJob({
  name: 'probe.first',
  run: ({ transact }) => transact(({ schedule }) => schedule(rename, { name: 'asked' })),
});

const hourly = defineJob({
  name: 'probe.hourly',
  everyMs: HOUR_MS,
  run: ({ transact }) => transact(({ householdId }) => void runs.push(`hourly ${householdId}`)),
});

const urgent = defineJob({
  name: 'probe.urgent',
  isWaitedFor: true,
  async run({ transact }) {
    await transact(() => void runs.push('urgent'));
    await service();
  },
});

const probe: Feature = {
  name: 'probe',
  jobs: [first, rename, hourly, urgent],
  routes: [
    memberRoute('POST', '/probe', async ({ schedule }, { query }) => {
      await schedule(first, null);
      if (query.has('fail')) throw new Refusal('No.');
    }),
  ],
};

const server = setUpTestServer({ features: [probe] });
type Household = Awaited<ReturnType<typeof server.createHousehold>>;

const nameOf = async ({ graphql }: Household) =>
  (await graphql<{ myHousehold: { name: string } }>('{ myHousehold { name } }')).myHousehold.name;

beforeEach(() => {
  service = () => Promise.resolve('');
  runs = [];
});

test('starts after the commit, holds nobody up while it waits, and changes its own household only', async () => {
  const [home, other] = [await server.createHousehold(), await server.createHousehold()];
  await home.rest('POST', '/probe?fail');
  await server.runJobs();
  expect(runs).toEqual([]);

  const [begun, answer] = [Promise.withResolvers<void>(), Promise.withResolvers<string>()];
  service = () => {
    begun.resolve();
    return answer.promise;
  };
  await home.rest('POST', '/probe');
  await begun.promise;
  expect(await nameOf(home)).toBe('The Morgans');
  answer.resolve('As ');
  await server.runJobs();
  expect([await nameOf(home), await nameOf(other)]).toEqual(['As asked', 'The Morgans']);
});

test("runs when the household's clock says so, once for a key, and also after a restart", async () => {
  const home = await server.createHousehold();
  const dueAt = stampAfter(home.scope.now(), 30 * MINUTE_MS);
  await home.scope.schedule(rename, { name: 'Early' }, { dueAt, key: 'name' });
  await home.scope.schedule(rename, { name: 'Late' }, { dueAt, key: 'name' });
  await server.runJobs();
  expect(runs).toEqual([]);

  home.advanceClock(31 * MINUTE_MS);
  const stuck = Promise.withResolvers<void>();
  service = () => {
    stuck.resolve();
    return new Promise(() => undefined);
  };
  void server.runJobs();
  await stuck.promise;
  service = () => Promise.resolve('Very ');
  await server.restart();
  server.services().controls.setClock(home, new Date(stampAfter(new Date(), 32 * MINUTE_MS)));
  await server.runJobs();
  expect(runs).toEqual(['Late', 'Late']);
});

test.each([
  ['an error', new Error('out of order'), 4],
  ['a transaction that took too long', tookTooLong(), 4],
  ['a refusal', new Refusal('No.'), 1],
])('after %s it is tried as often as that may help, and tells when it has failed for good', async (_, error, tries) => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  const home = await server.createHousehold();
  service = () => Promise.reject(error);
  await home.scope.schedule(rename, { name: 'It' });
  for (const pauseMs of [0, 0, 10_000, MINUTE_MS, 10 * MINUTE_MS, HOUR_MS / 2]) {
    home.advanceClock(pauseMs);
    await server.runJobs();
  }
  expect(runs).toEqual(Array(tries).fill('It'));
  expect(await nameOf(home)).toBe('It failed');
  expect(log.mock.calls).toEqual([[expect.stringContaining('probe.rename'), error]]);
  log.mockRestore();
});

test('a household has three jobs under way, and three of each kind that somebody waits for', async () => {
  const { promise, resolve } = Promise.withResolvers<string>();
  service = () => promise;
  const { scope } = await server.createHousehold();
  for (const name of ['1', '2', '3', '4']) await scope.schedule(rename, { name });
  while (runs.length < 3) await new Promise(setImmediate);
  for (let count = 0; count < 4; count++) await scope.schedule(urgent, null);
  while (runs.length < 6) await new Promise(setImmediate);
  expect(runs).toEqual(['1', '2', '3', 'urgent', 'urgent', 'urgent']);
  resolve('');
  await server.runJobs();
  expect(runs.slice(6).sort()).toEqual(['4', 'urgent']);
});

test('jobs that are scheduled at once are looked for once, not once for each', async () => {
  const home = await server.createHousehold();
  const dueAt = stampAfter(home.scope.now(), MINUTE_MS);
  const read = jest.spyOn(StatementSync.prototype, 'all');
  await Promise.all(Array.from({ length: 50 }, () => home.scope.schedule(rename, { name: 'It' }, { dueAt })));
  await server.runJobs();
  expect(
    read.mock.contexts.filter(({ sourceSQL }: StatementSync) => sourceSQL.includes('from "job"')).length,
  ).toBeLessThan(10);
  read.mockRestore();
});

test('a regular job runs for each household, old or new, and makes up for no missed hour', async () => {
  const home = await server.createHousehold();
  for (const hours of [0.9, 0.2, 0.9, 30, 0.9]) {
    home.advanceClock(hours * HOUR_MS);
    await server.runJobs();
  }
  expect(runs).toEqual(Array(2).fill(`hourly ${home.householdId}`));
});
