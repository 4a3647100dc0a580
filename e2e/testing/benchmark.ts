import type { Page } from '@playwright/test';
import { createHousehold, test as flowTest, type App, type Household } from './fixtures.ts';
import type { Server } from './server.ts';

export const BASELINE = 5_000;
export const SIZE = Number(process.env.QUORVAN_BENCH_TRANSACTIONS ?? 100_000);

export interface Row {
  name: string;
  unit: string;
  /** The figure should stay under this, or reach it where `higherIsBetter`. */
  goal: number;
  higherIsBetter?: boolean;
  runs?: number;
  /** Measures a household that has yet to be updated to savings goals. */
  earlierGoals?: boolean;
}

export interface Sample {
  row: Row;
  transactions: number;
  value: number;
}

// Filling a household takes seconds, so all rows share one of each size.
const households = new Map<string, Household>();

const test = flowTest.extend({
  household: async ({ server, householdOptions }, use) => {
    const key = JSON.stringify(householdOptions);
    const household = households.get(key) ?? (await createHousehold(server, householdOptions));
    households.set(key, household);
    await use(household);
  },
});

type Measure = (scene: { page: Page; app: App; household: Household; server: Server }) => Promise<number>;

/** Adds a row to `npm run bench`. Each run of `measure` gets a fresh browser and gives one figure. */
export function benchmark(row: Row, measure: Measure) {
  for (const transactions of new Set([BASELINE, SIZE])) {
    test.describe(`${transactions} transactions`, () => {
      const { earlierGoals } = row;
      test.use({ householdOptions: { sample: true, transactions, accounts: 40, years: 10, earlierGoals } });

      for (let run = 1; run <= (row.runs ?? 5); run++) {
        test(`${row.name}, run ${run}`, async ({ page, app, household, server }, info) => {
          const sample: Sample = { row, transactions, value: await measure({ page, app, household, server }) };
          await info.attach('sample', { body: JSON.stringify(sample) });
        });
      }
    });
  }
}
