/*
 * Works the app by keys and by mouse and checks where the focus goes, which fields react and which
 * dialogs stay open. `page.keyboard` types into whatever holds the focus, so the awaited focus
 * checks also keep the next keys from landing in the wrong place. The first test runs once for
 * each of two window sizes. The last group runs signed out and starts from the welcome and sign-in
 * pages.
 */
import type { Page } from '@playwright/test';
import { beginSignUp, newAddress, openSignIn, openWelcome } from '../auth/auth.helpers.ts';
import { expect, PHONE, TABLET, test } from '../testing/fixtures.ts';
import { button, field } from '../testing/page.ts';
import { transactionsList } from '../transactions/transactionsList.helpers.ts';

for (const viewport of [PHONE, TABLET]) {
  test.describe(`${viewport.width} points wide`, () => {
    test.use({ viewport });

    test('the keyboard alone finds its way through a list, a detail and an editor', async ({ page, app }) => {
      const { list, rows } = transactionsList(page);
      await app.open('/transactions');
      await expect(rows.first()).toBeVisible();
      await expect(page.getByRole('main')).toHaveCount(1);

      const { y: top = 0 } = (await rows.first().boundingBox()) ?? {};
      await page.keyboard.press('PageDown');
      // Scrolling down moves the first row up, to a smaller y. A row without a box counts as
      // scrolled away, hence -Infinity.
      await expect.poll(async () => (await rows.first().boundingBox())?.y ?? -Infinity).toBeLessThan(top);
      await page.keyboard.press('PageUp');
      // The summary serves as the mark for the top of the list: in view after PageUp and Home, out
      // of view after End.
      await expect(list.getByTestId('transactions-summary')).toBeInViewport();
      await page.keyboard.press('End');
      await expect(list.getByTestId('transactions-summary')).not.toBeInViewport();
      await page.keyboard.press('Home');
      await expect(list.getByTestId('transactions-summary')).toBeInViewport();

      // By its words, since the rows stand in their order on the page only once the list rests.
      const row = button(page, (await rows.nth(1).getAttribute('aria-label')) ?? '').first();
      await row.press('Enter');
      // The page may hold more than one main region by now, so the visible one is picked.
      await expect(page.getByRole('main').filter({ visible: true })).toBeFocused();
      await page.keyboard.press('Escape');
      // Closing the detail has to give the focus back to the row that opened it, or the keyboard
      // would lose its place.
      await expect(row).toBeFocused();

      await button(page, /^Add/).press('Enter');
      await expect(field(page, 'Amount')).toBeFocused();
      // Submitting without an amount has to lead back to the field that is missing.
      await button(page, 'Add Transaction').press('Enter');
      await expect(field(page, 'Amount')).toBeFocused();
      await page.keyboard.type('12.50');
      await page.keyboard.press('Enter');
      await expect(field(page, 'Merchant')).toBeFocused();
      await page.keyboard.type('Corner Shop');
      await page.keyboard.press('Enter');
      await expect(button(page, /^Date/)).toBeFocused();
      await page.keyboard.press('Enter');
      await expect(page.getByLabel('Date', { exact: true })).toBeFocused();
      // Typed without separators as month, day and year: 02, 03 and 2026 become Feb 3, 2026.
      await page.keyboard.type('02032026');
      await page.keyboard.press('Enter');
      await expect(button(page, /^Date ?Feb 3, 2026/)).toBeFocused();
    });
  });
}

test('an amount is typed as people write it, also in its middle', async ({ page, app }) => {
  await app.open('/transactions');
  await button(page, /^Add/).click();
  const amount = field(page, 'Amount');
  await expect(amount).toBeFocused();
  // Each step goes on from the value before it. The third decimal, 5, is dropped. Home and two
  // steps to the right put the caret behind "$8", where the x is ignored and 123 makes
  // 8,123,000.50. Four Backspaces then take away 3, 2, 1 and 8, and the 9 lands before the
  // remaining zeros.
  for (const [keys, shown] of [
    [['8', '0', '0', '0'], '$8,000'],
    [['.', '5', '0', '5'], '$8,000.50'],
    [['Home', 'ArrowRight', 'ArrowRight', 'x', '1', '2', '3'], '$8,123,000.50'],
    [['Backspace', 'Backspace', 'Backspace', 'Backspace', '9'], '$9,000.50'],
  ] as const) {
    for (const key of keys) await page.keyboard.press(key);
    await expect(amount).toHaveValue(shown);
  }
  await field(page, 'Merchant').focus();
  await expect(amount).toHaveValue('$9,000.50');

  // A press beside the old amount is no place in it.
  await amount.click({ position: { x: 5, y: 10 } });
  // The new digits replace the old amount instead of joining it, and leaving the field adds the
  // cents.
  await page.keyboard.type('8000');
  await field(page, 'Merchant').focus();
  await expect(amount).toHaveValue('$8,000.00');
});

test('the mouse is told what an icon does, and neither a stray click nor Escape closes a form that holds something', async ({
  page,
  app,
}) => {
  const dialog = page.getByRole('dialog', { name: 'Add Transaction' });
  // A point near the corner of the window, beside the dialog.
  const clickBeside = () => page.mouse.click(5, 5);
  await app.open('/transactions');

  await button(page, 'Filters').hover();
  await expect(page.getByTitle('Filters')).toBeVisible();

  await button(page, /^Add/).click();
  await expect(field(page, 'Amount')).toBeFocused();
  // The app has suggested it, so nobody would lose it.
  await expect(dialog.getByText('Wallet')).toBeVisible();
  await clickBeside();
  await expect(dialog).toBeHidden();

  await button(page, /^Add/).click();
  await field(page, 'Amount').fill('5');
  // With an amount typed, the same click that closed the form before has to leave it open. It is
  // tried again with the category choice opened, followed by Escape; whatever those two close, the
  // amount must still be there.
  await clickBeside();
  await button(page, /^Category/).click();
  await clickBeside();
  await page.keyboard.press('Escape');
  await expect(field(page, 'Amount')).toHaveValue('$5.00');
  // The close button does close a form that holds something, unlike the stray click.
  await dialog.getByRole('button', { name: 'Close' }).click();
  await expect(dialog).toBeHidden();

  // Nor several choices that wait for their button.
  await button(page, 'Filters').click();
  await button(page, 'Accounts').click();
  await page.getByRole('checkbox', { name: 'Joint Checking' }).click();
  await clickBeside();
  // Finding this button at all shows that the click beside has not closed the choice of accounts.
  await button(page, 'Done').click();
  await expect(page.getByRole('dialog', { name: 'Filters' })).toBeVisible();
});

test('the keyboard alone adds an account, and a menu starts at what is chosen', async ({ page, app }) => {
  await app.open('/accounts');
  await button(page, 'Add an account').press('Enter');
  await button(page, 'Add manual account').press('Enter');
  await button(page, 'Cash').press('Enter');
  await expect(field(page, 'Name')).toBeFocused();
  await page.keyboard.type('Rainy days');
  await page.keyboard.press('Enter');
  // The first Enter leaves the name for the type, and this one opens its menu.
  await page.keyboard.press('Enter');
  await expect(page.getByRole('radio', { name: 'Checking' })).toBeFocused();
  // One step from Checking, which is already chosen, reaches Money Market; a menu that started at
  // its top could end elsewhere.
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await expect(button(page, /^Type ?Money Market/)).toBeFocused();
  await page.keyboard.press('Tab');
  await page.keyboard.type('50');
  await page.keyboard.press('Enter');
  await expect(button(page, /^Yours since/)).toBeFocused();
  // Tab passes the date without opening it, and Enter on what follows has to add the account.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await expect(button(page, /^Rainy days/)).toBeVisible();
});

test.describe('signed out', () => {
  async function openInTab(page: Page, name: string) {
    // Waiting for the popup has to begin together with the click, or the new tab could open
    // unnoticed.
    const [tab] = await Promise.all([page.waitForEvent('popup'), page.getByText(name, { exact: true }).click()]);
    await tab.waitForLoadState();
    return tab;
  }

  test('links lead to the pages of the server while nothing else is set', async ({ page, server }) => {
    await openWelcome(page);
    const terms = await openInTab(page, 'Terms of Use');
    expect(terms.url()).toBe(`${server.url}/about/terms`);

    await beginSignUp(page, newAddress());
    // The sign-up has been started by now, so the mailbox has a code of six digits to show.
    const mailbox = await openInTab(page, 'Open the mailbox');
    expect(mailbox.url()).toBe(`${server.url}/mailbox`);
    await expect(mailbox.getByText(/^\d{6}$/).first()).toBeVisible();
  });

  test('Enter goes on to the next field, and submits after the last', async ({ page, allowConsoleError }) => {
    allowConsoleError(/status of (400|403)/);
    await openSignIn(page);
    await expect(field(page, 'Email')).toBeFocused();
    await page.keyboard.type('nobody@example.com');
    await page.keyboard.press('Enter');
    await expect(field(page, 'Password')).toBeFocused();
    // Password is the last field, so this submits. It is still empty, which brings the message and
    // leaves the focus in place.
    await page.keyboard.press('Enter');
    await expect(page.getByText('This field is required')).toBeVisible();
    await expect(field(page, 'Password')).toBeFocused();
  });
});
