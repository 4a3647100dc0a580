/*
 * Times how fast the recurring calendar appears from the dashboard and how fast it turns to
 * another month, in a household with many bills. Both wait for the starting page to settle before
 * the click.
 */
import type { Locator } from '@playwright/test';
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { benchmark } from '../testing/benchmark.ts';
import { button } from '../testing/page.ts';
import { addManyStreams } from './manyStreams.ts';
import { openRecurring } from './recurring.helpers.ts';

/** Presses inside the page, and gives the time until the calendar has other days with items. */
const timeUntilShown = (target: Locator) =>
  target.evaluate(async (element: HTMLElement) => {
    const readDays = () =>
      [...document.querySelectorAll('[aria-label*="recurring item"]')]
        .map((day) => day.getAttribute('aria-label'))
        .join();
    const daysBefore = readDays();
    // An empty calendar doesn't count, since the old days may vanish before the new ones arrive.
    const isShown = () => readDays() !== '' && readDays() !== daysBefore;

    const start = performance.now();
    element.click();
    // Looks once per frame, inside the page, so no round trip to the test process is added to the
    // time.
    while (!isShown()) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });

benchmark({ name: 'Recurring: calendar and list', unit: 'ms', goal: 400 }, async ({ page, app }) => {
  await addManyStreams(app);
  await app.open('/');
  await loadLowerCards(page);
  await page.waitForLoadState('networkidle');
  return timeUntilShown(button(page, 'See all that recurs'));
});

benchmark({ name: 'Recurring: another month', unit: 'ms', goal: 200 }, async ({ page, app }) => {
  await addManyStreams(app);
  await openRecurring(page, app);
  return timeUntilShown(button(page, 'Previous month'));
});
