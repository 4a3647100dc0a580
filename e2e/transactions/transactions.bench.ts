/*
 * Measures how fast the Transactions screen and the server behind it respond, each benchmark with
 * a goal in its own unit. A callback prepares its scene first, starts its clock as late as it can,
 * and returns a number, or for scrolling an object whose keys match those declared for
 * `benchmarks`. The screen benchmarks drive a real page, mostly through `openList`, while the
 * server ones skip the page and send GraphQL through `askForPage`. `SEARCH` is shared, so the
 * screen and the server are timed on the same search.
 */
import { execFileSync } from 'node:child_process';
import type { Locator, Page } from '@playwright/test';
import { benchmark, benchmarks } from '../testing/benchmark.ts';
import type { App } from '../testing/fixtures.ts';
import { timeFirstRows, timeSearch } from './timings.helpers.ts';
import { transactionsList } from './transactionsList.helpers.ts';

const ROW_HEIGHT = 56;
/**
 * With rows of 56 pixels this makes 168,000 pixels, or 1,750 frames of 96 pixels: about 29 seconds
 * at 60 frames a second.
 */
const SCROLLED_ROWS = 3000;
/** A hard fling: about 100 rows a second. */
const PIXELS_PER_FRAME = 96;
const SEARCH = 'Hardware';

/**
 * Waits for an amount in the summary and then for a quiet network, so that the first load doesn't
 * run into what is measured next.
 */
async function openList(page: Page, app: App) {
  const screen = transactionsList(page);
  await app.open('/transactions');
  await screen.summary.getByText('$').waitFor();
  await page.waitForLoadState('networkidle');
  return screen;
}

/** Scrolls through 3,000 rows, loading them on the way. A frame is blank when nothing is drawn in the list's middle. */
const scrollThrough = (list: Locator) =>
  list.evaluate(
    async (root, { distance, step }) => {
      // The element that scrolls may be the list itself or a `div` inside it, so the computed
      // style decides.
      const scroller = [root, ...root.querySelectorAll('div')].find(
        (element) => getComputedStyle(element).overflowY === 'auto',
      );
      if (!scroller) throw new Error('The list does not scroll.');
      const { left, top, width, height } = scroller.getBoundingClientRect();
      // Finds the absolutely positioned element under the list's middle. It can also hit one that
      // lies around the scroller, which is why the loop checks `contains` as well.
      const isDrawn = () =>
        document.elementFromPoint(left + width / 2, top + height / 2)?.closest('[style*="absolute"]');

      // Stays 0 when no task is long enough for the browser to report, which by the standard means
      // 50 ms or more.
      let longestTask = 0;
      new PerformanceObserver((entries) => {
        longestTask = Math.max(longestTask, ...entries.getEntries().map(({ duration }) => duration));
      }).observe({ type: 'longtask' });

      let frames = 0;
      let blankFrames = 0;
      const start = performance.now();
      // Ends only once `scrollTop` reaches the distance, so the list must have at least that much
      // to load.
      while (scroller.scrollTop < distance) {
        scroller.scrollTop += step;
        // One step for each drawn frame: slow frames lower the rate and not the distance.
        await new Promise(requestAnimationFrame);
        frames++;
        if (!scroller.contains(isDrawn() ?? null)) blankFrames++;
      }
      return { fps: (frames * 1000) / (performance.now() - start), longestTask, blankFrames };
    },
    { distance: SCROLLED_ROWS * ROW_HEIGHT, step: PIXELS_PER_FRAME },
  );

// The app is loaded on another screen beforehand, so its own start isn't part of the time.
benchmark({ name: 'Transactions: first rows', unit: 'ms', goal: 400 }, async ({ page, app }) => {
  await app.open('/');
  await page.waitForLoadState('networkidle');
  return timeFirstRows(page);
});

benchmark({ name: 'Transactions: search, from the last key', unit: 'ms', goal: 450 }, async ({ page, app }) => {
  await openList(page, app);
  return timeSearch(page, SEARCH);
});

benchmarks(
  {
    fps: { name: 'Transactions: scrolling 3,000 rows, frames', unit: 'fps', goal: 60, higherIsBetter: true },
    longestTask: { name: 'Transactions: scrolling 3,000 rows, longest task', unit: 'ms', goal: 100 },
    blankFrames: { name: 'Transactions: scrolling 3,000 rows, blank frames', unit: 'frames', goal: 0 },
  },
  async ({ page, app }) => scrollThrough((await openList(page, app)).list),
  { runs: 1 },
);

benchmark({ name: 'Transactions: an edit shows', unit: 'ms', goal: 17 }, async ({ page, app }) => {
  const { rows, button } = await openList(page, app);
  await rows.first().click();
  const reviewButton = button(/^Mark as (reviewed|needs review)/);
  // A trial click waits until the button can be pressed but doesn't press it, which keeps that
  // wait out of the time.
  await reviewButton.click({ trial: true });
  // Runs within the page, so no messages between the test and the browser are timed. Either
  // direction counts, since only a change from `before` ends it.
  return reviewButton.evaluate(
    (element: HTMLElement) =>
      new Promise<number>((resolve) => {
        // The reviewer's row and not the button, whose spinner comes before the edit does.
        const needsReview = () => document.body.textContent.includes('Needs review by');
        const before = needsReview();
        const start = performance.now();
        new MutationObserver(() => {
          if (needsReview() !== before) resolve(performance.now() - start);
        }).observe(document.body, { subtree: true, childList: true, characterData: true });
        element.click();
      }),
  );
});

const SERVER_ROWS = [
  { name: 'Server: a page of transactions', goal: 30, filters: {} },
  { name: 'Server: a search of transactions', goal: 100, filters: { search: SEARCH } },
];

const askForPage = (app: App, filters: object, offset = 0) =>
  app.graphql(
    `query ($filters: TransactionFilterInput, $offset: Int) {
      allTransactions(filters: $filters) {
        totalCount
        totalSelectableCount
        results(offset: $offset, limit: 30) {
          id amount date pending notes attachments { id } category { id name icon group { id type } }
          merchant { id name } tags { id name color } ownedByUser { id displayName }
        }
      }
    }`,
    { filters, offset },
  );

// `filters` is taken out so that `row` holds just the name and the goal for the benchmark's
// options.
for (const { filters, ...row } of SERVER_ROWS) {
  benchmark({ ...row, unit: 'ms' }, async ({ app }) => {
    // The first request of a process also compiles the code that answers it.
    await askForPage(app, {}, 30);
    const start = performance.now();
    await askForPage(app, filters);
    return performance.now() - start;
  });
}

benchmark({ name: 'Server: a page while 40 log-ins run', unit: 'ms', goal: 100 }, async ({ app, server }) => {
  await askForPage(app, {}, 30);
  const logIns = Array.from({ length: 40 }, (_, index) =>
    fetch(`${server.url}/auth/login/`, {
      method: 'POST',
      body: JSON.stringify({ username: `nobody${index}@example.com`, password: 'guess' }),
    }),
  );
  // The clock starts when the first log-in is answered, so the server is surely at work on them. A
  // refused log-in counts as an answer too, as `fetch` rejects only when the request itself fails.
  await Promise.race(logIns);
  const start = performance.now();
  await askForPage(app, {});
  const time = performance.now() - start;
  // Lets the remaining log-ins finish, so they don't run on into whatever comes next.
  await Promise.all(logIns);
  return time;
});

benchmark(
  { name: 'Server: memory after 100 pages and searches', unit: 'MB', goal: 250, runs: 1 },
  async ({ app, server }) => {
    // A fresh process, since this one has also made the households.
    await server.restart();
    for (let page = 0; page < 100; page++) {
      for (const { filters } of SERVER_ROWS) await askForPage(app, filters, page * 30);
    }
    // `rss=` prints the resident memory without a heading, in kilobytes, so 256,000 becomes 250
    // MB. The process id is read after the restart, which may have changed it.
    return Number(execFileSync('ps', ['-o', 'rss=', '-p', String(server.pid)], { encoding: 'utf8' })) / 1024;
  },
);
