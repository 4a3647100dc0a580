/*
 * Two browser tests take merchants into the recurring list, once through a search and its review,
 * once by hand. The first follows the count of cards as decisions are made, refused and undone: it
 * goes 5, 4, 3, 4 and 3. The names on the cards are read along the way, so that the list can be
 * checked against them at the end. Both tests restart the app before their final checks, which
 * then rest on what was kept rather than on what the screen still held.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button, field, heading } from '../testing/page.ts';
import { openRecurring, options } from './recurring.helpers.ts';

const toReview = (page: Page, count: number) => heading(page, `${count} to review`);
/** The card in front. Those behind it are out of reach. */
const card = (page: Page) => page.getByRole('heading', { level: 2 });
const seeAll = (page: Page) => page.getByRole('radio', { name: 'All Recurring' }).click();

test('a search finds merchants, which are reviewed, and a decision is taken back', async ({ app, page, controls }) => {
  await openRecurring(page, app);
  await button(page, 'More options').click();
  await page.getByRole('menuitem', { name: 'Find recurring merchants' }).click();
  await expect(page.getByText('2 recurring merchants found')).toBeVisible();
  await button(page, 'Review').click();

  await expect(toReview(page, 5)).toBeVisible();
  await app.expectAccessible();
  // The name has to be read before the decision, because the next card takes the front place
  // afterwards.
  const approved = await card(page).innerText();
  await button(page, 'Approve').click();
  await expect(toReview(page, 4)).toBeVisible();

  const declined = await card(page).innerText();
  // The first press is refused, so the same card has to stay in front with the count still at 4.
  // The second press is expected to go through.
  await controls.refuse('Common_MarkAsNotRecurring', { message: 'Not now.' });
  await button(page, 'Not recurring').click();
  await expect(page.getByText(`Couldn't save your decision on ${declined}`)).toBeVisible();
  await expect(card(page)).toHaveText(declined);
  await button(page, 'Not recurring').click();
  await expect(toReview(page, 3)).toBeVisible();
  await button(page, 'Undo').click();
  await expect(toReview(page, 4)).toBeVisible();
  await expect(card(page)).toHaveText(declined);
  await button(page, 'Not recurring').click();
  await expect(toReview(page, 3)).toBeVisible();

  // The review is expected to come back after the restart with its three remaining cards, and
  // without the tabs.
  await app.restart();
  await expect(toReview(page, 3)).toBeVisible();
  await expect(page.getByRole('tablist')).toBeHidden();
  await app.open('/recurring');
  await seeAll(page);
  await expect(options(page, approved)).toBeVisible();
  await expect(options(page, declined)).toBeHidden();
});

test('a merchant is made recurring by hand', async ({ app, page }) => {
  await app.open('/recurring/add');
  await page.getByRole('searchbox').fill('little wren');
  await button(page, /^Little Wren Coffee/).click();
  await expect(page.getByRole('switch', { name: 'Mark merchant as recurring' })).toBeChecked();
  await button(page, /^Recurring frequency/).click();
  await page.getByRole('radio', { name: 'Every week' }).click();
  await field(page, 'Amount').fill('45.00');
  await button(page, /^Starting date/).click();
  await page.getByLabel('Date', { exact: true }).fill('2026-01-05');
  await page.keyboard.press('Enter');
  await button(page, 'Save').click();
  await expect(page.getByText('Marked merchant as recurring')).toBeVisible();
  // The form has to be gone before the restart, which shows that the save was accepted and the
  // screen closed.
  await expect(button(page, 'Save')).toBeHidden();

  await app.restart();
  await app.open('/recurring');
  await seeAll(page);
  await expect(options(page, 'Little Wren Coffee')).toBeVisible();
});
