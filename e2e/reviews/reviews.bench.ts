/*
 * Measures how long review pages take to appear in the browser, and how long the server takes to
 * answer the review query. The browser benchmarks first bring the dashboard to rest, then time a
 * single click from inside the page, so that the test runner's own round trips don't count. The
 * server benchmarks time one query sent straight through `app.graphql`.
 */
import type { Locator, Page } from '@playwright/test';
import { benchmark } from '../testing/benchmark.ts';
import { createControls } from '../testing/controls.ts';
import type { App } from '../testing/fixtures.ts';
import { moveToJanuary, next, openLastMonthCard } from './reviews.helpers.ts';

/** Presses inside the page, and gives the time until a heading that wasn't there is in the page. */
const timeUntilShown = (target: Locator) =>
  target.evaluate(async (element: HTMLElement) => {
    const readHeadings = () => [...document.querySelectorAll('h1')].map(({ textContent }) => textContent);
    // A page counts as shown once some h1 has a text that was in none before the click. A heading
    // with the same words again would not end the wait.
    const before = new Set(readHeadings());
    const start = performance.now();
    element.click();
    while (readHeadings().every((text) => before.has(text))) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });

/** All runs share a household, and the introduction comes only once. */
const skipIntroduction = (app: App) =>
  app.graphql('mutation { updateUserProfile(input: { hasSeenWeeklyReviewTour: true }) { userProfile { id } } }');

async function prepare(page: Page, app: App) {
  await skipIntroduction(app);
  const { open } = await openLastMonthCard(page, app);
  // Requests still under way from the dashboard would otherwise compete with the click that is
  // timed.
  await page.waitForLoadState('networkidle');
  return open;
}

benchmark({ name: "Review: a month's first page", unit: 'ms', goal: 600 }, async ({ page, app }) =>
  timeUntilShown(await prepare(page, app)),
);

benchmark({ name: 'Review: the next page', unit: 'ms', goal: 100 }, async ({ page, app }) => {
  // This click opens the review and isn't timed. Only the turn from its first page to the second
  // is.
  await (await prepare(page, app)).click();
  return timeUntilShown(next(page));
});

// The offer is made once a year.
benchmark(
  { name: "Review: a year's first page", unit: 'ms', goal: 1000, runs: 1 },
  async ({ page, app, household: { householdId }, server }) => {
    const controls = createControls(server.url, { householdId });
    const { viewProgress } = await moveToJanuary(page, controls);
    try {
      await app.open('/');
      await viewProgress.waitFor();
      await page.waitForLoadState('networkidle');
      return await timeUntilShown(viewProgress);
    } finally {
      // Flag and clock outlast the page, so they are put back even when the measurement throws.
      // Otherwise later benchmarks would run in January.
      await controls.setFlag('yearly-review-prompt', 'off');
      await controls.setClock(new Date());
    }
  },
);

const REVIEW = `query ($startDate: Date!, $endDate: Date!) {
  review(startDate: $startDate, endDate: $endDate) { pages { analyticsName } }
}`;

async function timeOf(app: App, startDate: string, endDate: string) {
  // The first requests of a process also compile the code that answers them.
  for (let time = 0; time < 3; time++) await app.graphql(REVIEW, { startDate, endDate });
  const start = performance.now();
  await app.graphql(REVIEW, { startDate, endDate });
  return performance.now() - start;
}

/**
 * Last year is over on whatever day this runs, so both ranges below lie wholly in the past.
 */
const LAST_YEAR = new Date().getFullYear() - 1;

benchmark({ name: "Server: a month's review", unit: 'ms', goal: 150 }, ({ app }) =>
  timeOf(app, `${LAST_YEAR}-10-01`, `${LAST_YEAR}-10-31`),
);

benchmark({ name: "Server: a year's review", unit: 'ms', goal: 500 }, ({ app }) =>
  timeOf(app, `${LAST_YEAR}-01-01`, `${LAST_YEAR}-12-31`),
);
