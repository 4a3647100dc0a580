/*
 * Measures the server while it reads large receipt photos: the time for one photo, the response
 * time of a transactions page meanwhile, and the memory held after ten. Each scan first creates a
 * purchase, then uploads a photo with the same merchant, price and day, starts the job and polls
 * it until it is completed. The page benchmark hooks into that polling to time its own requests.
 */
import { execFileSync } from 'node:child_process';
import { setTimeout as sleep } from 'node:timers/promises';
import { expect } from '@playwright/test';
import sharp from 'sharp';
import { benchmark } from '../testing/benchmark.ts';
import type { App, Household } from '../testing/fixtures.ts';
import type { Server } from '../testing/server.ts';
import { drawReceipt } from './receipts.helpers.ts';

interface Scene {
  app: App;
  household: Household;
  server: Server;
}

const PAGE = `{ allTransactions { totalCount results(limit: 30) {
  id date amount merchant { id name logoUrl } category { id name icon } account { id displayName }
} } }`;

/** A photo of 12 megapixels of a receipt, whose purchase has arrived already. */
async function photographPurchase(app: App) {
  // Gives whole cents from 10.00 to 1010.00; a random value of 0.5 makes 51000 / 100 = 510.00.
  // Varying the price helps to tell apart the many purchases from the same merchant.
  const price = Math.round(1000 + Math.random() * 100_000) / 100;
  const { accounts, categories } = await app.graphql<Record<'accounts' | 'categories', { id: string }[]>>(
    '{ accounts { id } categories { id } }',
  );
  // Spending is negative here but positive on the paper. The day is taken in UTC, as drawReceipt
  // does for its default date, so both agree.
  const input = { merchantName: 'Corner Market', amount: -price, date: new Date().toISOString().slice(0, 10) };
  await app.graphql(
    `mutation ($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }`,
    { input: { ...input, accountId: accounts[0]?.id, categoryId: categories[0]?.id } },
  );
  const paper = await drawReceipt({ merchant: 'Corner Market', items: [['Lamp', price]] });
  // The drawing is 780 by 552 pixels. Scaled to a width of 3024 it is about 2140 high, and the
  // background fills the rest of the 4032.
  return sharp(paper).resize(3024, 4032, { fit: 'contain', background: '#6b5a4a' }).jpeg().toBuffer();
}

/** Has it read, and gives the time from the upload until it has its transaction. */
async function scan({ app, household, server }: Scene, whileReading?: () => Promise<unknown>) {
  const photo = await photographPurchase(app);
  const { job } = await app.graphql<{ job: { retailSync: { id: string } } }>(
    'mutation { job: createRetailSync(input: {}) { retailSync { id } } }',
  );
  const { id } = job.retailSync;
  const form = new FormData();
  form.append('payload_0', new Blob([new Uint8Array(photo)]), 'photo.jpeg');
  // The clock starts after the photo is drawn and the job created, so only upload, reading and
  // matching count.
  const start = performance.now();
  const headers = { authorization: `Token ${household.user.token}` };
  await fetch(`${server.url}/retail-sync/${id}/files`, { method: 'POST', body: form, headers });
  await app.graphql('mutation ($id: ID!) { startRetailSync(id: $id) { retailSync { id } } }', { id });
  // Starts as in progress, so the body runs at least once. The pause of 50 ms limits how finely
  // the end is timed.
  for (let status = 'in_progress'; status !== 'completed';) {
    await whileReading?.();
    await sleep(50);
    const { retailSync } = await app.graphql<{ retailSync: { status: string } }>(
      'query ($id: ID!) { retailSync(id: $id) { status } }',
      { id },
    );
    // The parentheses are needed, since a statement that begins with a brace would be parsed as a
    // block.
    ({ status } = retailSync);
    // Fails at once on another status, which would otherwise keep the loop running for ever.
    expect(['in_progress', 'completed']).toContain(status);
  }
  return performance.now() - start;
}

benchmark({ name: 'Server: a photo of 12 megapixels read and matched', unit: 'ms', goal: 5_000, runs: 3 }, (scene) =>
  scan(scene),
);

benchmark({ name: 'Server: a page while a receipt is read', unit: 'ms', goal: 30, runs: 3 }, async (scene) => {
  const times: number[] = [];
  // Loads the page once untimed, so that a slow first request isn't among the times.
  await scene.app.graphql(PAGE);
  await scan(scene, async () => {
    const start = performance.now();
    await scene.app.graphql(PAGE);
    times.push(performance.now() - start);
  });
  // The median, or the upper of the two middle values: four times give index 2. The comparator is
  // needed because numbers are otherwise sorted as text.
  return times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)] ?? 0;
});

benchmark({ name: 'Server: memory after ten receipts', unit: 'MB', goal: 250, runs: 1 }, async (scene) => {
  // A fresh process, since this one has also made the households.
  await scene.server.restart();
  for (let count = 0; count < 10; count++) await scan(scene);
  // ps gives the resident memory in KiB, without a heading because of the "=", so 262144 becomes
  // 256.
  return Number(execFileSync('ps', ['-o', 'rss=', '-p', String(scene.server.pid)], { encoding: 'utf8' })) / 1024;
});
