import type { Page } from '@playwright/test';
import { createHousehold, test as flowTest, type App, type Household, type HouseholdOptions } from './fixtures.ts';
import { startServer, type Server } from './server.ts';

export const BASELINE = 5_000;
export const SIZE = Number(process.env.QUORVAN_BENCH_TRANSACTIONS ?? 100_000);

/** Another clone of the project, with a build of its own, to hold this one against. */
const OTHER = process.env.QUORVAN_BENCH_AGAINST;

export interface Row {
  name: string;
  unit: string;
  /** The figure should stay under this, or reach it where `higherIsBetter`. */
  goal: number;
  higherIsBetter?: boolean;
}

interface Options {
  runs?: number;
  /** Measures a household that has yet to be updated to savings goals. */
  earlierGoals?: boolean;
}

/** What is measured: a small household, a large one, and that on the other clone. */
const SUBJECTS = {
  small: { transactions: BASELINE, isOther: false },
  large: { transactions: SIZE, isOther: false },
  other: { transactions: SIZE, isOther: true },
};

export interface Sample {
  row: Row;
  subject: keyof typeof SUBJECTS;
  value: number;
}

// Filling a household takes seconds, so all rows share one of each kind.
const households = new Map<string, Household>();

const test = flowTest.extend<{ isOther: boolean }, { otherServer: Server | undefined }>({
  isOther: [false, { option: true }],
  otherServer: [
    async ({}, use) => {
      const server = OTHER ? await startServer({}, OTHER) : undefined;
      await use(server);
      await server?.stop();
    },
    { scope: 'worker' },
  ],
  server: ({ isOther, ownServer, otherServer }, use) => use((isOther && otherServer) || ownServer),
  household: async ({ server, householdOptions }, use) => {
    const key = JSON.stringify([server.url, householdOptions]);
    const household = households.get(key) ?? (await createHousehold(server, householdOptions));
    households.set(key, household);
    await use(household);
  },
});

interface Scene {
  page: Page;
  app: App;
  household: Household;
  server: Server;
}

/** Adds rows to `npm run bench` whose figures come from one measurement. Each run gets a fresh browser. */
export function benchmarks<Figure extends string>(
  rows: Record<Figure, Row>,
  measure: (scene: Scene) => Promise<Record<Figure, number>>,
  { runs = 5, earlierGoals }: Options = {},
) {
  const names = Object.values<Row>(rows).map(({ name }) => name);
  // By turns, so that whatever else the machine does meets all of them.
  for (let run = 1; run <= runs; run++) {
    for (const [subject, { transactions, isOther }] of Object.entries(SUBJECTS)) {
      if (isOther && !OTHER) continue;
      test.describe(`${subject} household`, () => {
        const householdOptions: HouseholdOptions = {
          sample: true,
          transactions,
          accounts: 40,
          years: 10,
          earlierGoals,
        };
        test.use({ isOther, householdOptions });

        test(`${names.join(', ')}, run ${run}`, async ({ page, app, household, server }, info) => {
          const figures = await measure({ page, app, household, server });
          for (const [figure, value] of Object.entries<number>(figures)) {
            const sample = { row: rows[figure as Figure], subject, value };
            await info.attach('sample', { body: JSON.stringify(sample) });
          }
        });
      });
    }
  }
}

/** Adds one row to `npm run bench`. */
export const benchmark = ({ runs, earlierGoals, ...row }: Row & Options, measure: (scene: Scene) => Promise<number>) =>
  benchmarks({ row }, async (scene) => ({ row: await measure(scene) }), { runs, earlierGoals });
