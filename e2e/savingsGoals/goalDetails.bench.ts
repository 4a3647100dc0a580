/*
 * Measures how fast the page of a goal with two thousand events opens and how smoothly it scrolls.
 * Both benchmarks go through findTile, which creates the data and lets the goals page settle
 * before a clock starts. The timing itself runs inside the browser, so messages between test and
 * page do not count.
 */
import type { Page } from '@playwright/test';
import { benchmark } from '../testing/benchmark.ts';
import type { App } from '../testing/fixtures.ts';
import { addManyGoals } from './manyGoals.ts';

const CHART = `[aria-label="The goal's savings over time"] svg path`;
const SCROLLED_FRAMES = 300;
const PIXELS_PER_FRAME = 60;

async function findTile(page: Page, app: App) {
  const { name } = await addManyGoals(app);
  await app.open('/goals');
  const tile = page.getByRole('button', { name: new RegExp(name) });
  await tile.waitFor();
  // Requests of the goals page still under way would otherwise slow the measured part.
  await page.waitForLoadState('networkidle');
  return tile;
}

benchmark({ name: 'Goal with 2,000 events: figures and timeline', unit: 'ms', goal: 400 }, async ({ page, app }) => {
  const tile = await findTile(page, app);
  return tile.evaluate(async (element: HTMLElement, chart) => {
    const start = performance.now();
    element.click();
    // Looks for the chart once a frame, so the result is exact to about one frame.
    while (!document.querySelector(chart)) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, CHART);
});

benchmark(
  { name: 'Goal with 2,000 events: scrolling', unit: 'fps', goal: 60, higherIsBetter: true },
  async ({ page, app }) => {
    await (await findTile(page, app)).click();
    await page.locator(CHART).first().waitFor({ state: 'attached' });
    return page.getByRole('heading', { name: 'Timeline' }).evaluate(
      async (heading, { frames, step }) => {
        let scroller = heading.parentElement;
        // Climbs to the nearest ancestor that scrolls by itself.
        while (scroller && getComputedStyle(scroller).overflowY !== 'auto') scroller = scroller.parentElement;
        if (!scroller) throw new Error('The page does not scroll.');
        const start = performance.now();
        for (let frame = 0; frame < frames; frame++) {
          scroller.scrollTop += step;
          await new Promise(requestAnimationFrame);
        }
        // 300 frames in 5,000 ms give 60.
        return Math.round((frames * 1000) / (performance.now() - start));
      },
      { frames: SCROLLED_FRAMES, step: PIXELS_PER_FRAME },
    );
  },
);
