/*
 * Derives a milestone from the sample's net worth snapshots: the highest multiple of 50,000
 * dollars within the latest balance, with the growth that led to it.
 */
import type { Scope } from '../frame/context.ts';
import type { Sample } from '../frame/feature.ts';
import { readAggregateSnapshots } from './netWorth.ts';

const MILESTONE_STEP = 50_000;

/** Records the last round amount that the sample's net worth has passed, for the link "milestones/sample". */
export async function addSampleMilestone(scope: Scope, { years }: Sample) {
  const snapshots = await readAggregateSnapshots(scope, {});
  // With one snapshot a day, the 366th from the end lies 365 days before the last. A shorter
  // history has none, and the yearly growth is then null.
  const [first, yearAgo, last] = [snapshots[0], snapshots.at(-366), snapshots.at(-1)];
  // Below the first step the threshold would round down to zero or less, so nothing is recorded.
  if (!first || !last || last.balance < MILESTONE_STEP) return;
  // A net worth of 273,400 gives floor(5.468) * 50,000 = 250,000 as the threshold.
  const eventData = {
    type: 'dollar',
    threshold: Math.floor(last.balance / MILESTONE_STEP) * MILESTONE_STEP,
    avg_monthly_growth: Math.round((last.balance - first.balance) / (years * 12)),
    growth_since_last_year: yearAgo ? Math.round(last.balance - yearAgo.balance) : null,
  };
  await scope.db
    .insertInto('milestone')
    .values({ id: 'sample', eventData: JSON.stringify(eventData), createdAt: scope.now().toISOString() })
    .execute();
}
