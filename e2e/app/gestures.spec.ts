/*
 * Checks what a finger does to a chart, to the pages beside it and to a row of a list. `touch`
 * puts the finger down through a session of the Chrome DevTools Protocol, so these tests need a
 * Chromium browser. The `move` and `lift` it returns share one point, so a second move goes on
 * from where the first ended.
 */
import type { Locator, Page } from '@playwright/test';
import { openAccounts } from '../accounts/accounts.helpers.ts';
import { openDashboard } from '../dashboard/dashboard.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';

test.use({ hasTouch: true });

/**
 * A movement is split into this many events, so that the page sees a drag and not one jump: -160
 * becomes ten moves of -16.
 */
const STEPS = 10;

/** Puts a finger on the middle of `target`. Playwright itself can only tap. */
async function touch(page: Page, target: Locator) {
  // Touch events take coordinates of the viewport, so the target has to be in view before its box
  // is measured.
  await target.scrollIntoViewIfNeeded();
  const box = await target.boundingBox();
  if (!box) throw new Error('There is nothing to touch.');
  const point = { x: box.x + box.width / 2, y: box.y + box.height / 2 };
  const browser = await page.context().newCDPSession(page);
  await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [point] });

  return {
    // Takes distances, not places; negative numbers go left and up.
    async move(right: number, down: number) {
      for (let step = 0; step < STEPS; step++) {
        point.x += right / STEPS;
        point.y += down / STEPS;
        await browser.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point] });
      }
    },
    // The protocol wants an empty list of points at the end of a touch.
    lift: () => browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] }),
  };
}

test('a finger reads the chart, turns the page beside it, and scrolls over both', async ({ page, app }) => {
  const { netWorth, netWorthTitle } = await openDashboard(page, app);
  const chart = netWorth.getByRole('slider');
  const pages = netWorth.getByRole('group', { name: /^Page/ });

  const reading = await touch(page, chart);
  await reading.move(-160, 0);
  // This holds only while the finger is down, so it is checked before `lift`, after which the
  // words come back.
  await expect(netWorthTitle).toHaveText(/^\$[\d,.]+\s*$/);
  await reading.lift();
  await expect(netWorthTitle).toHaveText(/net worth$/);
  await expect(pages).toHaveAccessibleName('Page 1 of 3');

  // NaN is less than nothing, so a missing box keeps the poll waiting instead of passing it.
  const top = async () => (await netWorth.boundingBox())?.y ?? NaN;
  const topBefore = await top();
  const scrolling = await touch(page, chart);
  await scrolling.move(0, -80);
  await expect.poll(top).toBeLessThan(topBefore);
  await expect(netWorthTitle).toHaveText(/net worth$/);
  await scrolling.lift();

  await netWorth.getByRole('tab', { name: 'Page 3 of 3' }).click();
  await expect(pages).toHaveAccessibleName('Page 3 of 3');
  const turning = await touch(page, pages);
  // Moving to the right brings back the page before, from 3 to 2.
  await turning.move(250, 0);
  await turning.lift();
  await expect(pages).toHaveAccessibleName('Page 2 of 3');
});

test('holding an account opens its menu, and not the account', async ({ page, app }) => {
  await openAccounts(page, app);
  const row = page.getByRole('button', { name: /Travel Card/ });

  const finger = await touch(page, row);
  // The finger still rests on the row here, so it is the holding that opens the menu and not the
  // release.
  await expect(page.getByRole('menu')).toBeVisible();
  await finger.lift();
  await expect(page.getByRole('menu')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('menu')).toBeHidden();

  // Any sooner, the browser takes it for the second half of a double tap, which must not press what a menu has uncovered.
  await page.waitForTimeout(500);
  // A short tap does open the account, which shows that the held finger was told apart from it.
  await row.tap();
  await expect(page.getByRole('heading', { name: 'Travel Card' }).first()).toBeVisible();
});
