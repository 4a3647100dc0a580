import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type CDPSession, type Page } from '@playwright/test';
import { delay } from 'es-toolkit';
import { timeFirstRows, timeSearch } from '../transactions/timings.helpers.ts';
import { benchmarks } from '../testing/benchmark.ts';
import { NET_WORTH, openUntilShown, readLongestTask, SHOWN_MARK, signIn } from './start.helpers.ts';

const STEP_MS = 100;
const REST_STEPS = 5;
/** Of all the browser's processes together, while it rests: its clocks tick, and it is asked how much it has worked. */
const REST_WORK_MS = 30;

const listProcesses = async (browser: CDPSession) => (await browser.send('SystemInfo.getProcessInfo')).processInfo;

/** Waits until no process of the browser has anything to do, and gives the time when that began. */
async function waitForRest(browser: CDPSession) {
  const steps: { time: number; work: number }[] = [];
  for (; ; await delay(STEP_MS)) {
    const processes = await listProcesses(browser);
    const work = 1000 * processes.reduce((sum, { cpuTime }) => sum + cpuTime, 0);
    steps.push({ time: Date.now(), work });
    const before = steps.at(-1 - REST_STEPS);
    if (before && work - before.work <= REST_WORK_MS) return before.time;
  }
}

/** In megabytes, of the process that has worked most for a page: the browser keeps others ready. */
async function readPageMemory(browser: CDPSession) {
  const pages = (await listProcesses(browser)).filter(({ type }) => type === 'renderer');
  const { id } = pages.reduce((busiest, page) => (page.cpuTime > busiest.cpuTime ? page : busiest));
  return Number(execFileSync('ps', ['-o', 'rss=', '-p', String(id)], { encoding: 'utf8' })) / 1024;
}

const readShown = (page: Page) =>
  page.evaluate((mark) => {
    const opening = performance.getEntriesByName(mark)[0]?.startTime ?? NaN;
    return { opening, shownAt: performance.timeOrigin + opening };
  }, SHOWN_MARK);

/** Starts a browser with what earlier visits have stored, and opens the app in it. */
async function visit(profile: string, open: (page: Page) => Promise<unknown>) {
  const context = await chromium.launchPersistentContext(profile);
  const page = context.pages()[0] ?? (await context.newPage());
  const browser = await context.browser()?.newBrowserCDPSession();
  if (!browser) throw new Error('The browser tells nothing of its processes.');
  // It has windows of its own to prepare.
  await waitForRest(browser);
  await openUntilShown(page, NET_WORTH, () => open(page));
  const restedAt = await waitForRest(browser);
  const { opening, shownAt } = await readShown(page);
  return { page, browser, opening, rest: restedAt - shownAt, end: () => context.close() };
}

benchmarks(
  {
    firstVisit: { name: 'Closed browser: first visit, through sign-in', unit: 'ms', goal: 1400 },
    opening: { name: 'Closed browser: to the net worth', unit: 'ms', goal: 650 },
    rest: { name: 'Closed browser: from there until it rests', unit: 'ms', goal: 1000 },
    longestTask: { name: 'Closed browser: longest task until then', unit: 'ms', goal: 100 },
    memory: { name: "Closed browser: memory of the page's process", unit: 'MB', goal: 150 },
    transactions: { name: 'Closed browser: Transactions from the tap', unit: 'ms', goal: 140 },
    search: { name: 'Closed browser: search, from the last key', unit: 'ms', goal: 230 },
  },
  async ({ household }) => {
    const profile = mkdtempSync(join(tmpdir(), 'quorvan-profile-'));
    const openAgain = (page: Page) => page.goto('/');
    const first = await visit(profile, (page) => signIn(page, household));
    await first.end();
    // Chrome stores compiled code when it meets a script for the second time.
    await (await visit(profile, openAgain)).end();
    const { page, browser, opening, rest, end } = await visit(profile, openAgain);
    const figures = {
      firstVisit: first.opening,
      opening,
      rest,
      longestTask: await readLongestTask(page),
      memory: await readPageMemory(browser),
      transactions: await timeFirstRows(page),
      search: await timeSearch(page, 'Hardware'),
    };
    await end();
    rmSync(profile, { recursive: true });
    return figures;
  },
  { runs: 7 },
);
