/*
 * Times two screens of the settings and the deletion of a long transaction history on the server.
 * For the deletion, a household with twice the wanted number of transactions is made, a search
 * over the preview count finds the date that splits it, and the server is restarted before the
 * mutation is measured. The two screen benchmarks run their clock inside the page, so the traffic
 * between test and browser stays out of the result.
 */
import { readFileSync } from 'node:fs';
import { benchmark } from '../testing/benchmark.ts';
import { createHousehold, type Household } from '../testing/fixtures.ts';
import type { Server } from '../testing/server.ts';
import { button } from '../testing/page.ts';
import { openSettings } from './settings.helpers.ts';

const DELETED = 50_000;
const KINDS = 'includeSynced: true, includeManual: true, includeUploaded: true';

async function ask<Data>({ url }: Server, { user }: Household, query: string) {
  const response = await fetch(`${url}/graphql`, {
    method: 'POST',
    headers: { 'content-type': 'application/json', authorization: `Token ${user.token}` },
    body: JSON.stringify({ query }),
  });
  const { data, errors } = (await response.json()) as { data: Data; errors?: unknown };
  // A GraphQL server can report errors in an answer that otherwise looks fine, so the body is
  // checked, not the HTTP status.
  if (errors) throw new Error(JSON.stringify(errors));
  return data;
}

async function count(server: Server, household: Household, beforeDate: string) {
  const { previewDeleteTransactions } = await ask<{ previewDeleteTransactions: { totalCount: number } }>(
    server,
    household,
    `{ previewDeleteTransactions(beforeDate: "${beforeDate}", ${KINDS}) { totalCount } }`,
  );
  return previewDeleteTransactions.totalCount;
}

/**
 * 86,400,000 is the number of milliseconds in a day, and the date is taken in UTC.
 */
const dayAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString().slice(0, 10);

/** The first day before which there are at least `DELETED` transactions. */
async function findDay(server: Server, household: Household) {
  // Both ends are days ago. `recent` stands for a date with enough transactions before it and
  // `old` for one with too few; neither end is checked at the start. The ten years made below are
  // some 3,650 days, so 4000 lies beyond them.
  let [recent, old] = [0, 4000];
  while (old - recent > 1) {
    // The first guess is 2000 days ago. If enough transactions are older than that, the next is
    // 3000, otherwise 1000. Some twelve counts narrow 4000 days to one.
    const middle = Math.round((recent + old) / 2);
    if ((await count(server, household, dayAgo(middle))) >= DELETED) recent = middle;
    else old = middle;
  }
  return dayAgo(recent);
}

/** Deletes half of a household of its own, and gives the time and the memory that it took. */
async function deleteHistory(server: Server) {
  const household = await createHousehold(server, { sample: true, transactions: 2 * DELETED, years: 10 });
  const beforeDate = await findDay(server, household);
  // A fresh process, since this one has also made the household.
  await server.restart();
  // The mutation takes the number it is expected to delete, so it is counted for exactly this
  // date. A day rarely falls on 50,000 sharp, so the constant would not do.
  const expected = await count(server, household, beforeDate);
  const start = performance.now();
  await ask(
    server,
    household,
    `mutation { deleteTransactions(input: {
      beforeDate: "${beforeDate}", ${KINDS}, expectedAffectedTransactionsCount: ${expected}
    }) { success } }`,
  );
  const duration = performance.now() - start;
  // On Linux, VmHWM is the highest resident memory of a process so far, in kB. It starts anew with
  // the restart, so making the household does not count. Without a match the result is NaN.
  const [, peakKb] = /VmHWM:\s+(\d+)/.exec(readFileSync(`/proc/${server.pid}/status`, 'utf8')) ?? [];
  return { duration, peakMb: Number(peakKb) / 1024 };
}

benchmark({ name: 'Settings: the hub', unit: 'ms', goal: 300 }, async ({ page, app }) => {
  await app.open('/');
  await button(page, 'Open menu').click();
  // Requests still under way would compete with the click for the browser's time.
  await page.waitForLoadState('networkidle');
  return button(page, 'Settings').evaluate(async (element: HTMLElement) => {
    const start = performance.now();
    element.click();
    // Until the screen exists the chain gives undefined, which counts as not there yet. It is
    // looked at once a frame.
    while (!document.querySelector('[data-testid="SETTINGS_SCREEN"]')?.textContent?.includes('Profile')) {
      await new Promise(requestAnimationFrame);
    }
    return performance.now() - start;
  });
});

benchmark({ name: 'Settings: a switch', unit: 'ms', goal: 17 }, async ({ page, app }) => {
  await app.open('/');
  await openSettings(page, 'Preferences');
  const preference = page.getByRole('switch', { name: 'Edit pending transactions' });
  await preference.waitFor();
  await page.waitForLoadState('networkidle');
  return preference.evaluate(async (element: HTMLElement) => {
    const before = element.getAttribute('aria-checked');
    const start = performance.now();
    element.click();
    // The clock stops when the switch shows its new state, whatever state it began in.
    while (element.getAttribute('aria-checked') === before) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
});

benchmark({ name: 'Server: preview of a deletion', unit: 'ms', goal: 100 }, async ({ server, household }) => {
  // The first request of a process also compiles the code that answers it.
  await count(server, household, dayAgo(30));
  const start = performance.now();
  // Asks for another day than the warm-up did, so the timed request is no plain repeat.
  await count(server, household, dayAgo(1000));
  return performance.now() - start;
});

benchmark(
  { name: 'Server: 50,000 transactions deleted', unit: 'ms', goal: 3000, runs: 1 },
  async ({ server }) => (await deleteHistory(server)).duration,
);

// Deletes a history of its own, apart from the benchmark above, so each of the two pays for making
// a household.
benchmark(
  { name: 'Server: memory while 50,000 transactions are deleted', unit: 'MB', goal: 250, runs: 1 },
  async ({ server }) => (await deleteHistory(server)).peakMb,
);
