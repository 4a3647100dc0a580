/*
 * Measures the time from pressing the bell to a filled notification list. The wait before it lets
 * the app finish its own fetching, so that this work doesn't fall into the measurement.
 */
import { benchmark } from '../testing/benchmark.ts';
import { fillCentreOnce } from './manyNotifications.ts';

/** By then the app has fetched, unasked, the screens that are likely to be opened. */
const SETTLE_MS = 5000;

benchmark(
  { name: 'Notifications: from the bell to the list', unit: 'ms', goal: 300 },
  async ({ page, app, server, household }) => {
    await fillCentreOnce(server, household);
    await app.open('/');
    const bell = page.getByRole('button', { name: /^Notifications/ });
    await bell.waitFor();
    await page.waitForTimeout(SETTLE_MS);
    // Press, clock and watching all run inside the page, so the time Playwright needs to send its
    // commands isn't counted.
    return bell.evaluate(async (element: HTMLElement) => {
      const isShown = () => [...document.querySelectorAll('button')].some((found) => found.textContent === 'Clear all');
      const start = performance.now();
      element.click();
      while (!isShown()) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    });
  },
);
