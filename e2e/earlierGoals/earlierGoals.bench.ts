/*
 * Times the way from a click on Goals in the menu to the earlier goals page, with the clock inside
 * the browser so that Playwright's own messages are not counted.
 */
import { benchmark } from '../testing/benchmark.ts';
import { button } from '../testing/page.ts';

benchmark({ name: 'Earlier goals', unit: 'ms', goal: 400, earlierGoals: true }, async ({ page, app }) => {
  await app.open('/');
  await button(page, 'Open menu').click();
  const link = page.getByRole('link', { name: 'Goals' });
  await link.waitFor();
  // Requests of the dashboard still under way would slow the measured step.
  await page.waitForLoadState('networkidle');
  return link.evaluate(async (element: HTMLElement) => {
    const start = performance.now();
    element.click();
    // A text that no card of the dashboard has.
    while (!document.body.textContent.includes('Assign savings accounts')) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
});
