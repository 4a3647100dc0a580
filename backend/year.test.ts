import { shiftDay } from './frame/dates.ts';
import { setUpTestServer } from './testing/testServer.ts';
import { compareAll } from './testing/year/comparisons.ts';
import { EVENTS } from './testing/year/events.ts';
import { beginLife, type Life } from './testing/year/life.ts';
import { findRewritten, readPast, type Part } from './testing/year/past.ts';

const mockRead = jest.fn();
jest.mock('./receipts/reading/readReceipts.ts', () => ({ readReceipts: () => mockRead() }));

const server = setUpTestServer();

/** `QUORVAN_SEEDS=one,two npm run jest -- backend/year.test.ts` lives through a whole year for each of these seeds. */
const seeds = process.env.QUORVAN_SEEDS;
const DAYS = seeds ? 370 : 30;
const DAYS_BETWEEN_LOOKS = seeds ? 1 : 2;
const EVENTS_PER_DAY = seeds ? 0.6 : 1.2;
const FIRST_DAY = '2030-01-10';

/** Lets something happen that can, and gives what of the past it may have changed. */
async function liveOn(life: Life, wanted?: string): Promise<readonly Part[]> {
  const happened = new Set(life.log.map((line) => line.slice(11)));
  const possible = Object.keys(EVENTS).filter((name) => {
    const { isOnce, after } = EVENTS[name] ?? {};
    return !(isOnce && happened.has(name)) && (!after || happened.has(after));
  });
  const name = wanted ?? life.random.pick(possible);
  const event = EVENTS[name];
  if (!event || !possible.includes(name)) return [];
  life.log.push(`${life.today()} ${name}`);
  if ((await event.happen(life)) === false) life.log.pop();
  await server.runJobs();
  return event.rewrites ?? [];
}

test.each(seeds?.split(',') ?? ['month'])(
  'all that the app shows twice agrees, and the past stays, whatever happens: %s',
  async (seed) => {
    const life = await beginLife(server, seed, FIRST_DAY);
    mockRead.mockImplementation(() => Promise.resolve([life.receipt]));
    let past = await readPast(life, FIRST_DAY);
    let allowed: Part[] = [];
    try {
      for (let day = 0; day < DAYS; day++) {
        await life.wakeUp(shiftDay(FIRST_DAY, { days: day }));
        if (day === 1) allowed.push(...(await liveOn(life, 'history is imported')));
        if (day === 2) allowed.push(...(await liveOn(life, 'a bank is linked')));
        for (let left = EVENTS_PER_DAY; left > 0; left--) {
          if (life.random.chance(left)) allowed.push(...(await liveOn(life)));
        }
        if ((day + 1) % DAYS_BETWEEN_LOOKS > 0) continue;
        await compareAll(life);
        const now = await readPast(life, FIRST_DAY);
        expect(findRewritten(past, now, allowed)).toEqual([]);
        past = now;
        allowed = [];
      }
    } catch (cause) {
      throw new Error(`Seed ${seed}, ${life.today()}, after\n${life.log.slice(-12).join('\n')}`, { cause });
    }
  },
  seeds ? 3_600_000 : undefined,
);
