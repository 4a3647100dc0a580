import { randomUUID } from 'node:crypto';
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, relative } from 'node:path';
import { sql } from 'kysely';
import type { UserRecord } from '../auth/userRecord.ts';
import { features } from '../features.ts';
import { createScope } from '../frame/context.ts';
import { MINUTE_MS } from '../frame/dates.ts';
import type { Feature } from '../frame/feature.ts';
import type { SampleSize } from '../auth/sampleHousehold.ts';
import { startServer } from '../server.ts';
import { readSettings, type Settings } from '../settings.ts';
import { createClient, type Client } from './client.ts';

/** What a request's transaction is given here: on a busy machine, it may take many times as long as elsewhere. */
export const REQUEST_MS = 10 * MINUTE_MS;

interface TestServerOptions {
  env?: Record<string, string>;
  /** Features besides the listed ones. */
  features?: Feature[];
}

interface NewHousehold {
  householdId: string;
  email: string;
  password: string;
  user: UserRecord;
}

export type TestHousehold = Awaited<ReturnType<ReturnType<typeof setUpTestServer>['createHousehold']>>;

/** Runs a real server on a temporary database for the tests of the calling file or group. */
export function setUpTestServer(options: TestServerOptions = {}) {
  let server: Awaited<ReturnType<typeof startServer>>;
  const listed = [...new Set([...features, ...(options.features ?? [])])];

  async function start(settings: Settings) {
    server = await startServer(settings, listed);
    // Nobody cuts the power during a test, so no write has to wait for the disk.
    await sql`pragma synchronous = off`.execute(server.services.database);
    const { services } = server;
    const { inTransaction } = services;
    services.inTransaction = (work, options) => inTransaction(work, { maxMs: REQUEST_MS, ...options });
  }

  beforeAll(async () => {
    const dataDir = mkdtempSync(join(tmpdir(), 'quorvan-test-'));
    const env = { QUORVAN_PORT: '0', QUORVAN_TEST_CONTROLS: '1', QUORVAN_DATA_DIR: dataDir, ...options.env };
    await start(readSettings(env, process.cwd()));
  });

  afterAll(async () => {
    await server.stop();
    rmSync(server.services.settings.dataDir, { recursive: true });
  });

  const namedCounts = new Map<string, number>();

  /** The test's name and a number, from which all that chance decides about its household follows. */
  function nameHousehold() {
    const { testPath = '', currentTestName = '' } = expect.getState();
    const name = `${relative(process.cwd(), testPath)} ${currentTestName}`;
    const count = (namedCounts.get(name) ?? 0) + 1;
    namedCounts.set(name, count);
    return `${name} ${count}`;
  }

  /** A device that nobody has used before. */
  const newDevice = (): Client => createClient(server.url, { deviceId: randomUUID() });

  /** What tests do with a household, on the server as it runs now. */
  function open(household: NewHousehold, device: Client) {
    const { services } = server;
    const { householdId, user } = household;
    const now = () => services.controls.now({ householdId });
    return {
      ...household,
      ...device.as({ token: user.token }),
      /** For calling domain logic and reading tables directly. */
      scope: createScope(
        { services, unscopedDb: services.database, now },
        { householdId, userId: user.id, timezone: user.timezone },
      ),
      setClock: (moment: string | Date) => services.controls.setClock({ householdId }, new Date(moment)),
      advanceClock: (ms: number) => services.controls.setClock({ householdId }, new Date(now().getTime() + ms)),
    };
  }

  return {
    url: () => server.url,
    services: () => server.services,
    newDevice,
    /** Runs the jobs that are due, and those that they schedule, to their end. */
    runJobs: () => server.jobs.finishDue(),
    /** Starts the server again on the same data, at a new address. */
    async restart(changes: Partial<Settings> = {}) {
      await server.stop();
      await start({ ...server.services.settings, ...changes });
    },
    /** All that the data folder holds, as one text. */
    readDisk() {
      const { dataDir } = server.services.settings;
      return readdirSync(dataDir)
        .map((file) => readFileSync(join(dataDir, file), 'latin1'))
        .join();
    },
    /** The newest mail to an address. */
    lastMail: (to: string) => server.services.mailbox.list(to)[0],

    /**
     * A household whose owner is signed in. It has only the defaults unless a sample is asked for, whose figures are always
     * the same on the same day.
     */
    async createHousehold({
      now: moment,
      ...wanted
    }: SampleSize & { sample?: boolean; demo?: boolean; now?: string } = {}) {
      const device = newDevice();
      if (moment) server.services.controls.setClock({ deviceId: device.deviceId }, new Date(moment));
      const { status, body: household } = await device.rest<NewHousehold>('POST', '/test/households', {
        ...wanted,
        likeness: nameHousehold(),
      });
      if (status !== 200) throw new Error(`The household could not be made (${status})`);
      const home = open(household, device);
      if (moment) home.setClock(moment);
      return home;
    },

    /** The same household after a restart of the server, with the clock set to where it was or goes on. */
    reopen(home: NewHousehold & Pick<Client, 'deviceId'>, now: string) {
      const again = open(home, createClient(server.url, { deviceId: home.deviceId }));
      again.setClock(now);
      return again;
    },
  };
}
