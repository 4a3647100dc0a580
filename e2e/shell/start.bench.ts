/*
 * Measures how fast the app starts and how much it loads, works and keeps in memory.
 * `openUntilShown` marks the first frame in which the awaited text shows, and `measureStart` reads
 * the time and the scripts up to that mark. `watchWork` supplies the work of the page's thread,
 * both as a reading and as a way to wait for rest. The later benchmarks time a tap on each tab
 * under a slowed processor, and compare the heap after repeated rounds of the tabs.
 */
import { gzipSync } from 'node:zlib';
import type { Page } from '@playwright/test';
import { delay } from 'es-toolkit';
import { openDashboard } from '../dashboard/dashboard.helpers.ts';
import { benchmark } from '../testing/benchmark.ts';
import type { App } from '../testing/fixtures.ts';
import { NET_WORTH, openUntilShown, readLongestTask, SHOWN_MARK, signIn, WELCOME } from './start.helpers.ts';

/** Makes this machine about as slow as a cheap phone. */
const CHEAP_PHONE = 4;
const REST_MS = 2000;
/**
 * At most this much work within `REST_MS` counts as rest: under 50 ms in 2000 ms, or 2.5 percent
 * of the time.
 */
const REST_WORK_MS = 50;
/** By then the app has fetched, unasked, the screens that are likely to be opened. */
const SETTLE_MS = 5000;

/**
 * A rate of 4 leaves a quarter of the speed. It holds from this call on, so where a benchmark
 * makes the call decides what is slowed.
 */
async function slowDown(page: Page, rate: number) {
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate });
}

/** Tells what it took until then. */
async function measureStart(page: Page, awaited: typeof WELCOME, open: () => Promise<unknown>) {
  await openUntilShown(page, awaited, open);
  return page.evaluate((mark) => {
    // Counted from the moment the page began to load, so it is already the duration of the start.
    const shownAt = performance.getEntriesByName(mark)[0]?.startTime ?? 0;
    // Takes only scripts that had fully arrived: one that begins at 300 and lasts 200 counts if
    // the mark is at 500, but not at 499. The word boundary in the pattern keeps `.json` out and
    // lets `.js?v=1` in.
    const scripts = performance
      .getEntriesByType('resource')
      .filter(({ name, startTime, duration }) => /\.(js|bundle)\b/.test(name) && startTime + duration <= shownAt);
    return {
      time: shownAt,
      scripts: scripts.map(({ name }) => name),
    };
  }, SHOWN_MARK);
}

const startSignedIn = (page: Page, app: App) => measureStart(page, NET_WORTH, () => app.open('/'));

/** Reads how long the page's own thread has worked, without what other programs took meanwhile. */
async function watchWork(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const read = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    // A running total in seconds, turned into milliseconds. Only the difference between two
    // readings tells the work of a period.
    return 1000 * (metrics.find(({ name }) => name === 'TaskDuration')?.value ?? NaN);
  };

  /** Gives the work up to the first two seconds in which next to nothing was done. */
  async function readAtRest() {
    // A comparison with `NaN` is false, so the first reading can never pass for rest and at least
    // two are taken. Readings of 900, 1400 and 1430 end at the third, as 30 is below 50, and give
    // 1430.
    for (let before = NaN; ; await delay(REST_MS)) {
      const work = await read();
      if (work - before < REST_WORK_MS) return work;
      before = work;
    }
  }
  return { read, readAtRest };
}

async function weigh(page: Page, scripts: string[]) {
  // The sum below has no initial value, and would fail on an empty list with a message that says
  // less.
  if (scripts.length === 0) throw new Error('No script was seen.');
  // Fetches each script again and compresses it here, so the figure does not depend on how the
  // server packs its answers.
  const sizes = await Promise.all(
    scripts.map(async (url) => gzipSync(await (await page.request.get(url)).body()).length),
  );
  return sizes.reduce((sum, size) => sum + size) / 1000;
}

benchmark({ name: 'Start: to the net worth, signed in', unit: 'ms', goal: 700 }, async ({ page, app }) => {
  return (await startSignedIn(page, app)).time;
});

benchmark({ name: 'Start: the same on a cheap phone', unit: 'ms', goal: 2200 }, async ({ page, app }) => {
  // Comes before the opening, so that the whole start is slowed.
  await slowDown(page, CHEAP_PHONE);
  return (await startSignedIn(page, app)).time;
});

benchmark({ name: 'Start: to the net worth, second visit', unit: 'ms', goal: 600 }, async ({ page, app }) => {
  await startSignedIn(page, app);
  // Lets the first visit finish what it still loads in the background, so that the second neither
  // competes with it nor finds half of it missing.
  await (await watchWork(page)).readAtRest();
  return (await startSignedIn(page, app)).time;
});

benchmark({ name: 'Start: to the net worth, through sign-in', unit: 'ms', goal: 1400 }, async ({ page, household }) => {
  return (await measureStart(page, NET_WORTH, () => signIn(page, household))).time;
});

benchmark({ name: 'Start: received before that', unit: 'KB', goal: 800, runs: 3 }, async ({ page, household }) => {
  const session = await page.context().newCDPSession(page);
  await session.send('Network.enable');
  let received = 0;
  // Counts bytes as they came over the line, compressed where the server did so. The listener has
  // to stand before the opening, since past events are not repeated.
  session.on('Network.loadingFinished', ({ encodedDataLength }) => (received += encodedDataLength));
  await openUntilShown(page, NET_WORTH, () => signIn(page, household));
  return received / 1000;
});

benchmark({ name: 'Start: longest task until rest', unit: 'ms', goal: 100 }, async ({ page, app }) => {
  const work = await watchWork(page);
  await openUntilShown(page, NET_WORTH, () => app.open('/'));
  await work.readAtRest();
  return readLongestTask(page);
});

benchmark({ name: 'Start: work from the net worth to rest', unit: 'ms', goal: 1000 }, async ({ page, app }) => {
  const work = await watchWork(page);
  await openUntilShown(page, NET_WORTH, () => app.open('/'));
  // Read as soon as the net worth shows. With 800 ms by then and 1500 ms at rest, the result is
  // 700.
  const before = await work.read();
  return (await work.readAtRest()) - before;
});

benchmark({ name: 'Start: scripts before the net worth', unit: 'requests', goal: 25 }, async ({ page, app }) => {
  return (await startSignedIn(page, app)).scripts.length;
});

benchmark({ name: 'JavaScript before the net worth', unit: 'KB gzipped', goal: 650, runs: 3 }, async ({ page, app }) =>
  weigh(page, (await startSignedIn(page, app)).scripts),
);

benchmark({ name: 'JavaScript before the welcome screen', unit: 'KB gzipped', goal: 800, runs: 1 }, async ({ page }) =>
  weigh(page, (await measureStart(page, WELCOME, () => page.goto('/'))).scripts),
);

/**
 * XPath turns `text()` into the first text node of an element, so the words must stand there and
 * not in a later one. A double quote in `text` would end the expression early.
 */
const holds = (text: string) => `//*[contains(text(), "${text}")]`;

/** Each other tab, with something that stands only there and comes from the server's answer. */
const TABS = {
  Accounts: holds('Joint Checking'),
  Transactions: '//*[@data-testid="transactions-list"]//button[contains(@aria-label, "$")]',
  Reports: holds('Total expenses'),
  Budget: holds('Left to budget'),
};

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });

for (const [name, content] of Object.entries(TABS)) {
  benchmark({ name: `Cheap phone: ${name} from the tap`, unit: 'ms', goal: 500 }, async ({ page, app }) => {
    await app.open('/');
    // Settles at full speed and is slowed only afterwards, so that the throttling bears on the tap
    // and not on the fetching ahead.
    await page.waitForTimeout(SETTLE_MS);
    await slowDown(page, CHEAP_PHONE);
    return tab(page, name).evaluate(async (element: HTMLElement, content) => {
      const isShown = () => {
        // Such a result may not be read on once the document has changed. The loop runs without a
        // pause, and each new frame evaluates afresh.
        const found = document.evaluate(content, document, null, XPathResult.ANY_TYPE);
        for (let node = found.iterateNext(); node; node = found.iterateNext()) {
          // A match inside an inert or hidden part does not count, since a tab's content may be in
          // the document before it is shown.
          if (node instanceof HTMLElement && !node.closest('[inert], [aria-hidden="true"]') && node.checkVisibility())
            return true;
        }
        return false;
      };
      // The clock runs inside the page, so the messages between test and browser are not measured.
      const start = performance.now();
      element.click();
      while (!isShown()) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    }, content);
  });
}

benchmark(
  { name: 'Heap: growth from the first round of the tabs to the fifth', unit: '%', goal: 10, runs: 1 },
  async ({ page, app }) => {
    await openDashboard(page, app);
    const session = await page.context().newCDPSession(page);
    const sizes: number[] = [];
    for (let round = 0; round < 5; round++) {
      // Ends each round on the dashboard, so that the sizes compared were taken on the same
      // screen.
      for (const name of [...Object.keys(TABS), 'Dashboard']) {
        await tab(page, name).click();
        await page.waitForLoadState('networkidle');
        await page.waitForTimeout(1000);
      }
      // Without this, garbage not yet collected would pass for growth.
      await session.send('HeapProfiler.collectGarbage');
      sizes.push((await session.send('Runtime.getHeapUsage')).usedSize);
    }
    const [first = NaN] = sizes;
    // The first round is the base because it loads each tab for the first time. From 40 MB to 43
    // MB gives 7.5.
    return 100 * ((sizes.at(-1) ?? NaN) / first - 1);
  },
);
