import { createControls } from '../testing/controls.ts';
import type { Household } from '../testing/fixtures.ts';
import type { Server } from '../testing/server.ts';

const COUNT = 5000;

const filled = new Set<string>();

/** Gives the member a long history of notifications; all benchmarks share one household of each size. */
export async function fillCentreOnce(server: Server, { householdId, email }: Household) {
  if (filled.has(householdId)) return;
  await createControls(server.url, { householdId }).fillCentre(email, COUNT);
  filled.add(householdId);
}
