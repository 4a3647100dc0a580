import type { Locator } from '@playwright/test';
import { openDashboard } from '../dashboard/dashboard.helpers.ts';
import { benchmark } from '../testing/benchmark.ts';

/** By then the app has fetched, unasked, the screens that are likely to be opened. */
const SETTLE_MS = 5000;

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

benchmark({ name: 'Navigation: a push', unit: 'ms', goal: 100 }, async ({ page, app }) => {
  const { transactionRows } = await openDashboard(page, app);
  await page.waitForTimeout(SETTLE_MS);
  return timeUntilTitled(transactionRows.first(), 'Transaction');
});

benchmark({ name: 'Navigation: to a tab for the first time', unit: 'ms', goal: 100 }, async ({ page, app }) => {
  await app.open('/');
  await page.waitForTimeout(SETTLE_MS);
  return timeUntilTitled(page.getByRole('tab', { name: 'Accounts' }), 'Accounts');
});

benchmark({ name: 'Navigation: back to a tab', unit: 'ms', goal: 100 }, async ({ page, app }) => {
  await openDashboard(page, app);
  await page.getByRole('tab', { name: 'Accounts' }).click();
  await page.waitForTimeout(SETTLE_MS);
  return timeUntilTitled(page.getByRole('tab', { name: 'Dashboard' }), 'Dashboard');
});
