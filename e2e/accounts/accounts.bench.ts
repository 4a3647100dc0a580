/*
 * Measures how soon the Accounts tab shows its list and chart, how soon it redraws for another
 * range, and how smoothly it follows a drag. The first two return the milliseconds from
 * timeUntilCharted, which clicks and watches inside the page, so that no round trip between test
 * and browser is counted. The drag uses that function only to reach the full range before it
 * records frames.
 */
import type { Locator, Page } from '@playwright/test';
import { benchmark } from '../testing/benchmark.ts';
import { openAccounts } from './accounts.helpers.ts';

const CHART = '[role="group"] svg path';
const DRAG_STEPS = 120;

/** Presses inside the page, and gives the time until a new line is drawn and the first group names the period. */
const timeUntilCharted = (target: Locator, period: string) =>
  target.evaluate(
    async (element: HTMLElement, { chart, period }) => {
      const findGroup = () =>
        [...document.querySelectorAll('[aria-expanded]')].find(({ textContent }) => textContent.startsWith('Cash'));
      const readLines = () => [...document.querySelectorAll(chart)].map((path) => path.getAttribute('d')).join();
      // Must be read before the click, since a chart counts as new only when its paths differ from
      // these and are not empty.
      const linesBefore = readLines();
      const isShown = () => findGroup()?.textContent.includes(period) && ![linesBefore, ''].includes(readLines());

      const start = performance.now();
      element.click();
      while (!isShown()) await new Promise(requestAnimationFrame);
      return performance.now() - start;
    },
    { chart: CHART, period },
  );

const range = (page: Page, name: string) => page.getByRole('radio', { name });

benchmark({ name: 'Accounts tab: list and chart', unit: 'ms', goal: 400 }, async ({ page, app }) => {
  await app.open('/');
  await page.waitForLoadState('networkidle');
  return timeUntilCharted(page.getByRole('tab', { name: 'Accounts' }), '1 month');
});

benchmark({ name: 'Accounts tab: another range', unit: 'ms', goal: 200 }, async ({ page, app }) => {
  await openAccounts(page, app);
  // With a first chart already drawn, the time covers the change of range alone.
  await page.locator(CHART).first().waitFor({ state: 'attached' });
  await page.waitForLoadState('networkidle');
  return timeUntilCharted(range(page, 'ALL'), 'All time');
});

benchmark(
  { name: 'Accounts tab: dragging along the chart', unit: 'fps', goal: 60, higherIsBetter: true },
  async ({ page, app }) => {
    await openAccounts(page, app);
    await timeUntilCharted(range(page, 'ALL'), 'All time');
    const box = await page.getByRole('slider').last().boundingBox();
    if (!box) throw new Error('The chart is not on screen.');
    const y = box.y + box.height / 2;

    await page.mouse.move(box.x + 10, y);
    await page.mouse.down();
    // The handle refers to the array in the page, which keeps growing during the drag. A plain
    // evaluate would return a copy taken before the first frame.
    const frames = await page.evaluateHandle(() => {
      const times: number[] = [];
      requestAnimationFrame(function note(time) {
        times.push(time);
        requestAnimationFrame(note);
      });
      return times;
    });
    await page.mouse.move(box.x + box.width - 10, y, { steps: DRAG_STEPS });
    const times = await frames.jsonValue();
    await page.mouse.up();
    // Frames are counted by the gaps between them: 121 times spread over 2000 ms give 120 * 1000 /
    // 2000 = 60 fps.
    return Math.round(((times.length - 1) * 1000) / (Math.max(...times) - Math.min(...times)));
  },
);
