/*
 * Measures the widget previews in the browser and, apart from them, the server's answers to
 * queries for the transactions and investments widgets. The preview time runs from the click to
 * the frame in which all four are found, and is returned only if the page then keeps quiet. The
 * server times go through `timeOf`, which warms up each query before timing it.
 */
import { openSettings } from '../settings/settings.helpers.ts';
import { benchmark } from '../testing/benchmark.ts';
import { expect, type App } from '../testing/fixtures.ts';

const TRANSACTIONS = `query ($needsReview: Boolean, $isUncategorized: Boolean) {
  allTransactions(filters: { needsReview: $needsReview, isUncategorized: $isUncategorized }) {
    results(limit: 20, orderBy: date) { id amount category { icon } merchant { name } }
    totalCount
  }
  categories { id systemCategory }
}`;

const INVESTMENTS = `query ($startDate: Date!, $endDate: Date!) {
  allTime: portfolio(input: { startDate: $startDate, endDate: $endDate }) {
    performance { oneDayChangePercent benchmarks { security { id oneDayChangePercent ticker } } }
  }
  last30Days: portfolio(input: { startDate: $startDate, endDate: $endDate }) {
    performance {
      historicalChart { returnPercent }
      benchmarks { security { id ticker } historicalChart { returnPercent } }
    }
  }
}`;

const DAY_MS = 86_400_000;

async function timeOf(app: App, query: string, variables: Record<string, unknown>) {
  // The first requests of a process also compile the code that answers them.
  for (let time = 0; time < 3; time++) await app.graphql(query, variables);
  const start = performance.now();
  await app.graphql(query, variables);
  return performance.now() - start;
}

benchmark({ name: 'Widgets: four previews, from the tap', unit: 'ms', goal: 600 }, async ({ page, app }) => {
  await app.open();
  await openSettings(page, 'Debug');
  const row = page.getByText('Preview Widgets');
  await row.waitFor();
  await page.waitForLoadState('networkidle');
  const time = await row.evaluate(async (element: HTMLElement) => {
    const start = performance.now();
    element.click();
    // `innerText` leaves out text that is not rendered, so a preview that is still hidden does not
    // count as shown.
    const isShown = () =>
      ['Planned', 'Spent', 'Most recent', 'Your Portfolio'].every((text) => document.body.innerText.includes(text));
    while (!isShown()) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
  await page.waitForLoadState('networkidle');
  // Keeps the bodies and not just a count, so a failure shows which queries were sent.
  const requests: (string | null)[] = [];
  page.on('request', (request) => {
    if (request.url().endsWith('/graphql')) requests.push(request.postData());
  });
  // Once the network is idle, a full second must pass without a GraphQL request, which catches
  // previews that keep asking for their data again.
  await page.waitForTimeout(1000);
  expect(requests).toEqual([]);
  return time;
});

benchmark({ name: 'Server: the transactions widget', unit: 'ms', goal: 50 }, async ({ app }) => {
  const times: number[] = [];
  for (const filter of [{}, { needsReview: true }, { isUncategorized: true }]) {
    times.push(await timeOf(app, TRANSACTIONS, filter));
  }
  // The slowest of the three filters has to meet the goal, where an average could hide it.
  return Math.max(...times);
});

benchmark({ name: 'Server: the investments widget', unit: 'ms', goal: 150 }, ({ app }) => {
  const toDay = (time: number) => new Date(time).toISOString().slice(0, 10);
  // The days are in UTC. On 31 March the range starts on 1 March, 30 days earlier.
  const [startDate, endDate] = [toDay(Date.now() - 30 * DAY_MS), toDay(Date.now())];
  return timeOf(app, INVESTMENTS, { startDate, endDate });
});
