/*
 * Times how soon the receipts show their first rows after a tap in the menu, for a household with
 * five hundred of them. The receipts are mailed in beforehand, and the clock runs inside the page,
 * so neither the preparation nor the test runner's own messages to the browser are counted.
 */
import { benchmark } from '../testing/benchmark.ts';
import { expect, type App, type Household } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import type { Server } from '../testing/server.ts';

const RECEIPTS = 500;

const countReceipts = async (app: App) =>
  (
    await app.graphql<{ retailSyncsWithTotal: { totalCount: number } }>(
      '{ retailSyncsWithTotal(limit: 1, includeTotalCount: true) { totalCount } }',
    )
  ).retailSyncsWithTotal.totalCount;

/** Fills a household's receipts up to five hundred, by mail: their text needs no reading of pictures. */
async function addManyReceipts(app: App, { email }: Household, { url }: Server) {
  // Starts from the present count, so a household that is already full gets nothing more. The
  // number keeps the amounts apart and the sum right: 41 gives 0.01 + 41.99 = 42.00.
  for (let number = await countReceipts(app); number < RECEIPTS; number++) {
    const form = new FormData();
    form.set('sender', email);
    form.set('text', `Corner Market\nLamp 0.01\nShade ${number}.99\nTOTAL ${number + 1}.00`);
    const answer = await fetch(`${url}/mailbox/receipts`, { method: 'POST', body: form });
    expect(answer.status).toBe(200);
  }
}

benchmark({ name: 'Receipts: the first rows, from the tap', unit: 'ms', goal: 400 }, async (scene) => {
  const { page, app, household, server } = scene;
  await addManyReceipts(app, household, server);
  await app.open();
  await button(page, 'Open menu').click();
  const item = page.getByRole('link', { name: 'Receipts' });
  await item.waitFor();
  // Lets the requests of the opening finish, so they do not compete with the one being timed.
  await page.waitForLoadState('networkidle');
  return item.evaluate(async (element: HTMLElement) => {
    const start = performance.now();
    element.click();
    // Looks once per frame for text that comes with the rows, so the result is exact to about a
    // frame.
    while (!document.body.innerText.includes('Waiting for match')) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
});
