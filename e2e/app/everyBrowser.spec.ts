/*
 * Covers behaviour that depends on the browser itself: the order of focus in a long list, presses
 * right after scrolling, translated pages, and scripts that are gone after an update. Much of it
 * runs inside the page, to measure where rows are or to change texts as a translation would. The
 * tests about updates need a build, and bring the missing scripts about by answering requests for
 * them with a 404.
 */
import type { Page } from '@playwright/test';
import { expect, isOnBuild, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';
import { transactionsList } from '../transactions/transactionsList.helpers.ts';

test('Tab and a screen reader go through a list in the order on screen', async ({ page, app }) => {
  const { list, rows, summary } = transactionsList(page);
  await app.open('/transactions');
  await expect(rows.first()).toBeVisible();
  await list.hover();
  // Scrolling both ways makes rows appear at either end of those already drawn, which is where
  // their order in the document could part from that on screen.
  for (const distance of [2500, 2500, -1500, 900, -700]) {
    await page.mouse.wheel(0, distance);
    await page.waitForTimeout(200);
    // Between the search for the rows and the look at them, the list may still be moving.
    await expect(async () => {
      // The rows come in the order of the document. Tops of 60 and 120 pass, while 120 and 60
      // differ from their sorted copy and fail.
      const tops = await rows.evaluateAll((all) => all.map((row) => row.getBoundingClientRect().top));
      expect(tops).toEqual(tops.toSorted((first, second) => first - second));
    }).toPass();
  }

  await list.getByRole('button').first().focus();
  for (let step = 0; step < 90; step++) await page.keyboard.press('Tab');
  await expect(list.locator(':focus')).toBeInViewport();

  const isUncovered = () =>
    list.locator(':focus').evaluate((row) => {
      // Looks at what is topmost in the middle of the focused element. Anything lying over it,
      // such as a heading that stays in place, isn't inside the row and makes this false, as does
      // a middle outside the window.
      const { left, top, width, height } = row.getBoundingClientRect();
      return row.contains(document.elementFromPoint(left + width / 2, top + height / 2));
    });
  // Backwards, as rows then come in from above, where they could end up beneath something that
  // covers the top.
  for (let step = 0; step < 30; step++) {
    await page.keyboard.press('Shift+Tab');
    expect(await isUncovered()).toBe(true);
  }

  // Once the row with the focus is gone, the keys that scroll go on working.
  for (const key of ['PageDown', 'PageDown', 'PageDown', 'Home']) {
    await page.keyboard.press(key);
    await page.waitForTimeout(500);
  }
  await expect(summary).toBeInViewport();
});

test('a row opens however soon after a fling it is pressed', async ({ page, app }) => {
  const { list, rows } = transactionsList(page);
  await app.open('/transactions');
  await expect(rows.first()).toBeVisible();
  for (const distance of [2500, 2500, -1500]) {
    const { x, y } = await list.evaluate(async (element, by) => {
      // The first element whose content is over 500 pixels taller than itself is taken for the one
      // that scrolls, be it the list or something in it.
      const all = [element, ...element.querySelectorAll('*')];
      all.find((each) => each.scrollHeight > each.clientHeight + 500)?.scrollBy(0, by);
      // The rows of the new place are drawn a moment later, and until then those of the last one are out of sight.
      for (;;) {
        // Two frames, so that one has been drawn before the rows are measured. The loop has no
        // limit of its own and goes on until a row is found or the test runs out of time.
        await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)));
        for (const row of element.querySelectorAll('[role=button], button')) {
          const { left, top, height } = row.getBoundingClientRect();
          // A point near the row's upper left: a row at left 20 and top 500 is pressed at 120,
          // 510. These are coordinates in the window, as the mouse needs them.
          const place = { x: left + 100, y: top + 10 };
          const isInSight = row.contains(document.elementFromPoint(place.x, place.y));
          if (isInSight && top > innerHeight / 2 && height > 40) return place;
        }
      }
    }, distance);
    await page.mouse.move(x, y);
    // Without waiting for the page in between, where it is slow, or the press would become a long one.
    const press = page.mouse.down();
    await page.waitForTimeout(300);
    // The release is sent even if the press hasn't been answered yet, and both are awaited so that
    // a failure of either shows.
    await Promise.all([press, page.mouse.up()]);
    await button(page, 'Back').click();
  }
});

/** Does what a browser's translation does: it puts elements of its own in the place of texts, also of later ones. */
const translate = (page: Page) =>
  page.evaluate(() => {
    function translateIn(root: Node) {
      const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
      // A walker doesn't return its own root, so a root that is a text itself, as with a changed
      // or added one, is put in by hand.
      const texts: Text[] = root instanceof Text ? [root] : [];
      // All texts are collected before any is replaced, since taking out the walker's current node
      // would make it lose its way.
      while (walker.nextNode()) texts.push(walker.currentNode as Text);
      for (const text of texts) {
        // Skipping `font` keeps the observer from translating what this function has just
        // inserted, which would go on without end.
        if (!text.data.trim() || text.parentElement?.closest('font, style, script, [translate="no"]')) continue;
        const translation = document.createElement('font');
        translation.textContent = `«${text.data}»`;
        // The old text leaves the document, but whoever drew it may still hold on to it, and what
        // is written to it from then on can't be seen.
        text.replaceWith(translation);
      }
    }
    translateIn(document.body);
    new MutationObserver((changes) => {
      for (const { target, addedNodes } of changes) [target, ...addedNodes].forEach(translateIn);
    }).observe(document.body, { subtree: true, childList: true, characterData: true });
  });

test('a page that the browser translates goes on showing what is so', async ({ page, app }) => {
  const main = page.getByRole('main').filter({ visible: true });
  // The marks of the translation are taken out, so that what is read before and after it can be
  // compared. `[^]` also matches line breaks, which the text has between its parts.
  const read = async () => /Left to budget[^]*contributed/.exec((await main.innerText()).replaceAll(/[«»]/g, ''))?.[0];
  const months = page.getByRole('radio', { name: /20\d\d$/ });
  await app.open('/plan');
  await expect(main).toContainText('contributed');
  const chosen = await months.evaluateAll((all) => all.findIndex(({ ariaChecked }) => ariaChecked === 'true'));
  const thisMonth = await read();
  await months.nth(chosen - 1).click();
  await expect.poll(read).not.toBe(thisMonth);
  const lastMonth = await read();

  await months.nth(chosen).click();
  await expect.poll(read).toBe(thisMonth);
  await translate(page);
  await expect(main).toContainText('«');
  // Whole amounts have to stay as they are: "«$1,234»" would mean that the translation had
  // replaced one.
  await expect(main).not.toContainText(/«\$[\d,]+»/);
  // The translated page changes month, and has to show just what was read for that month before.
  await months.nth(chosen - 1).click();
  await expect.poll(read).toBe(lastMonth);

  // A text that is gone would end in an error.
  for (const name of ['Accounts', 'Reports', 'Transactions', 'Dashboard']) {
    await page.getByRole('tab', { name }).click();
    await expect(main).toContainText('«');
  }
});

test.describe('after an update of the server', () => {
  test.skip(!isOnBuild, 'only a build has scripts that a page loads later');

  /** As if a build had just replaced the page and taken this screen's script away. */
  async function update(page: Page, screen: string) {
    // Only the first request fails. The next one, after a reload or another try, gets the script.
    await page.route(new RegExp(`/${screen}-\\w+\\.js`), (route) => route.fulfill({ status: 404 }), { times: 1 });
    await page.route('/', (route) => route.fulfill({ body: 'Another build' }), { times: 1 });
  }

  test('a screen whose script is gone opens after a reload', async ({ page, app, allowConsoleError }) => {
    allowConsoleError(/404/);
    await app.open('/settings');
    await update(page, 'PreferencesSettingsScreen');
    // Waiting starts before the press, as the reload could otherwise be over before anybody
    // listened.
    const reload = page.waitForEvent('load');
    await button(page, 'Preferences').click();
    await reload;
    await expect(heading(page, 'Preferences')).toBeVisible();
    await expect(page.getByRole('switch').first()).toBeVisible();
  });

  test('what is typed is kept until its author says otherwise', async ({ page, app, allowConsoleError }) => {
    allowConsoleError(/404/);
    await app.open('/settings');
    await button(page, 'Profile').click();
    await field(page, 'Display Name').fill('Sandy');
    // Set up only now, with the name already typed, so that the failure comes while there is
    // something to lose.
    await update(page, 'ColorPicker');
    await button(page, 'Change profile picture').click();
    await button(page, 'Change avatar color').click();
    await expectAlert(page, 'Quorvan has been updated', 'Not now');
    await button(page, 'Try again').click();
    await page.getByRole('radio').first().click();
    await expect(field(page, 'Display Name')).toHaveValue('Sandy');
  });

  test('a date can be chosen without the calendar', async ({ page, app, allowConsoleError }) => {
    allowConsoleError(/404|MIME/);
    await app.open('/transactions');
    await button(page, 'Add transaction').click();
    await field(page, 'Amount').fill('12');
    // Without a limit of times, the calendar stays away for good, and the date has to be typed
    // into a plain field instead.
    await page.route(/\/BrowserCalendar-\w+\.js/, (route) => route.fulfill({ status: 404 }));
    await button(page, /^Date/).click();
    await page.getByLabel('Date', { exact: true }).fill('2026-01-05');
    await button(page, 'Choose this day').click();
    await expect(button(page, /^Date Jan 5, 2026/)).toBeVisible();
    // The amount was typed before the calendar failed, and must still be there.
    await expect(field(page, 'Amount')).toHaveValue(/12/);
  });
});
