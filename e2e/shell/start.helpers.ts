import type { Page } from '@playwright/test';
import { openSignIn, submitSignIn } from '../auth/auth.helpers.ts';
import type { Household } from '../testing/fixtures.ts';

export const WELCOME = { selector: '#root', text: 'Sign in' };
export const NET_WORTH = { selector: '[data-testid="dashboard-net-worth"]', text: '$' };

/** What the page's own timeline calls the first frame in which the awaited shows. */
export const SHOWN_MARK = 'shown';

/** Opens the app, and waits for the first frame in which `awaited` shows. */
export async function openUntilShown(page: Page, awaited: typeof WELCOME, open: () => Promise<unknown>) {
  await page.addInitScript(
    ({ selector, text, mark }) => {
      requestAnimationFrame(function look() {
        const element = document.querySelector(selector);
        const isShown = element?.textContent.includes(text) && element.checkVisibility({ opacityProperty: true });
        if (isShown) performance.mark(mark);
        else requestAnimationFrame(look);
      });
    },
    { ...awaited, mark: SHOWN_MARK },
  );
  await open();
  await page.waitForFunction((mark) => performance.getEntriesByName(mark).length > 0, SHOWN_MARK);
}

export async function signIn(page: Page, household: Household) {
  await openSignIn(page);
  await submitSignIn(page, household);
}

/** Of those since the page was opened. */
export const readLongestTask = (page: Page) =>
  page.evaluate(() => {
    const observer = new PerformanceObserver(() => {});
    observer.observe({ type: 'longtask', buffered: true });
    // Without a task above 50 ms, nothing is reported.
    return Math.max(50, ...observer.takeRecords().map(({ duration }) => duration));
  });
