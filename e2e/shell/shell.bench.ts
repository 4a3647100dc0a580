import { gzipSync } from 'node:zlib';
import type { Locator, Page } from '@playwright/test';
import { openDashboard } from '../dashboard/dashboard.helpers.ts';
import { benchmark } from '../support/benchmark.ts';

const FIRST_SCREEN_MARK = 'first-screen';
/** By then the app has fetched, unasked, the screens that are likely to be opened. */
const SETTLE_MS = 5000;

/** Opens the app, and adds up the scripts that it had fetched when `text` first stood on the page. */
async function weighScripts(page: Page, text: string, open: () => Promise<unknown>) {
  await page.addInitScript(
    ({ text, mark }) => {
      new MutationObserver((_changes, observer) => {
        if (!document.getElementById('root')?.textContent.includes(text)) return;
        performance.mark(mark);
        observer.disconnect();
      }).observe(document, { childList: true, subtree: true, characterData: true });
    },
    { text, mark: FIRST_SCREEN_MARK },
  );
  await open();
  await page.waitForFunction((mark) => performance.getEntriesByName(mark).length > 0, FIRST_SCREEN_MARK);

  const urls = await page.evaluate((mark) => {
    const shownAt = performance.getEntriesByName(mark)[0]?.startTime ?? 0;
    return performance
      .getEntriesByType('resource')
      .filter(({ name, startTime, duration }) => /\.(js|bundle)\b/.test(name) && startTime + duration <= shownAt)
      .map(({ name }) => name);
  }, FIRST_SCREEN_MARK);
  if (urls.length === 0) throw new Error('No script was seen.');

  const sizes = await Promise.all(urls.map(async (url) => gzipSync(await (await page.request.get(url)).body()).length));
  return sizes.reduce((sum, size) => sum + size) / 1000;
}

/** Presses inside the page, and gives the time until a frame is drawn with `title` in the top bar. */
const timeUntilTitled = (target: Locator, title: string) =>
  target.evaluate(async (element: HTMLElement, title) => {
    const isShown = () =>
      [...document.querySelectorAll('[role="heading"]')].some(
        (heading) =>
          heading.textContent === title &&
          heading.getAttribute('aria-level') !== '2' &&
          heading.checkVisibility() &&
          !heading.closest('[inert], [aria-hidden="true"]'),
      );
    if (isShown()) throw new Error(`"${title}" is showing already.`);

    const start = performance.now();
    element.click();
    do await new Promise(requestAnimationFrame);
    while (!isShown());
    // A frame is painted after its callbacks and before the next task.
    await new Promise((resolve) => setTimeout(resolve));
    return performance.now() - start;
  }, title);

const SCRIPTS = { unit: 'KB gzipped', goal: 800, runs: 1 };

benchmark({ name: 'JavaScript before the welcome screen', ...SCRIPTS }, ({ page }) =>
  weighScripts(page, 'Sign in', () => page.goto('/')),
);

benchmark({ name: 'JavaScript before the dashboard', ...SCRIPTS }, ({ page, app }) =>
  weighScripts(page, 'Getting Started', () => app.open('/')),
);

benchmark({ name: 'Navigation: a push', unit: 'ms', goal: 100 }, async ({ page, app }) => {
  const { transactionRows } = await openDashboard(page, app);
  await page.waitForTimeout(SETTLE_MS);
  return timeUntilTitled(transactionRows.first(), 'Transaction');
});

benchmark({ name: 'Navigation: to a tab for the first time', unit: 'ms', goal: 100 }, async ({ page, app }) => {
  await openDashboard(page, app);
  await page.waitForTimeout(SETTLE_MS);
  return timeUntilTitled(page.getByRole('tab', { name: 'Accounts' }), 'Accounts');
});

benchmark({ name: 'Navigation: back to a tab', unit: 'ms', goal: 100 }, async ({ page, app }) => {
  await openDashboard(page, app);
  await page.getByRole('tab', { name: 'Accounts' }).click();
  await page.waitForTimeout(SETTLE_MS);
  return timeUntilTitled(page.getByRole('tab', { name: 'Dashboard' }), 'Dashboard');
});
