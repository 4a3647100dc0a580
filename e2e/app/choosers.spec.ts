/*
 * Opens a transaction's category chooser and does the rest by keyboard, from the search to the
 * choice.
 */
import { expect, test } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';

test('the keyboard alone finds a choice and takes it', async ({ app, page }) => {
  await app.open('/transactions');
  await page
    .getByRole('button', { name: /Hollis Hardware/ })
    .first()
    .click();
  await button(page, /^Category/).click();

  const search = page.getByRole('searchbox');
  await expect(search).toBeFocused();
  await page.keyboard.type('gro');
  await expect(button(page, /^Groceries/)).toBeVisible();
  await page.keyboard.press('ArrowDown');
  // Typing has to reach the search even after an arrow key: "gro" and "c" make "groc".
  await page.keyboard.type('c');
  await expect(search).toHaveValue('groc');
  // The first Enter only moves the focus to the match, and the second one takes it.
  await page.keyboard.press('Enter');
  await expect(button(page, /^Groceries/)).toBeFocused();
  await page.keyboard.press('Enter');

  await expect(button(page, /^Category.*Groceries/)).toBeVisible();
});
