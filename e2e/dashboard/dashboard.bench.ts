/*
 * Measures how soon the dashboard shows amounts, both signed in and through sign-in, and how much
 * its layout shifts while loading. For the two times, a script inside the page sets a performance
 * mark, which is read out afterwards, so the delay of the reading doesn't count.
 */
import type { Page } from '@playwright/test';
import { openSignIn, submitSignIn } from '../auth/auth.helpers.ts';
import { benchmark } from '../testing/benchmark.ts';

const FIGURES_MARK = 'dashboard-figures';

/** Has the page itself note the first frame in which the upper cards show their amounts. */
const watchForFigures = (page: Page) =>
  page.addInitScript((mark) => {
    // A card at opacity 0 doesn't count, though its text is already there. A card that doesn't
    // exist yet gives undefined, which counts as not ready.
    const showsFigures = (name: string) => {
      const card = document.querySelector(`[data-testid="dashboard-${name}"]`);
      return card?.textContent.includes('$') && card.checkVisibility({ opacityProperty: true });
    };
    // Looks once per frame until all three cards are ready, so the slowest of them sets the time.
    // After the mark it stops asking for frames.
    requestAnimationFrame(function look() {
      if (['net-worth', 'spending', 'budget'].every(showsFigures)) performance.mark(mark);
      else requestAnimationFrame(look);
    });
  }, FIGURES_MARK);

async function readTimeToFigures(page: Page) {
  // An absent mark gives undefined, which keeps the wait going. The start time counts in
  // milliseconds from the start of the document's navigation.
  const time = await page.waitForFunction((mark) => performance.getEntriesByName(mark)[0]?.startTime, FIGURES_MARK);
  return Number(await time.jsonValue());
}

benchmark({ name: 'Dashboard: from opening the page, signed in', unit: 'ms', goal: 1500 }, async ({ page, app }) => {
  // Must come before the page opens, since an init script runs only in documents loaded after it
  // was added.
  await watchForFigures(page);
  await app.open('/');
  return readTimeToFigures(page);
});

benchmark(
  { name: 'Dashboard: from opening the page, through sign-in', unit: 'ms', goal: 2800 },
  async ({ page, household }) => {
    await watchForFigures(page);
    await openSignIn(page);
    await submitSignIn(page, household);
    return readTimeToFigures(page);
  },
);

benchmark({ name: 'Dashboard: layout shift while loading', unit: '% of screen', goal: 0 }, async ({ page, app }) => {
  await app.open('/');
  await page.waitForLoadState('networkidle');
  return page.evaluate(() => {
    const observer = new PerformanceObserver(() => {});
    // `buffered` also hands over the shifts from before the observer existed. They are taken
    // synchronously below: shifts of 0.01 and 0.02 give 3 percent.
    observer.observe({ type: 'layout-shift', buffered: true });
    return 100 * observer.takeRecords().reduce((sum, shift) => sum + ('value' in shift ? Number(shift.value) : 0), 0);
  });
});
