/*
 * Checks that whatever covers the app, the lock or the offline screen, hides the work beneath it
 * and returns it unchanged. The table `covers` tells how each cover comes and goes, and the loop
 * runs the same two tests for each entry, one over a form with an open sheet and one over a bank's
 * page. Two further tests follow a field that saves itself behind the lock, and a sign-up that
 * loses its connection halfway.
 */
import type { Page } from '@playwright/test';
import { beginSignUp, newAddress, openWelcome, setVisibility } from '../auth/auth.helpers.ts';
import { bankPage, chooseInstitution, openAddAccount } from '../linking/linking.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, field, heading } from '../testing/page.ts';
import { transactionDetail } from '../transactions/transactionDetail.helpers.ts';

test.use({ hasAppLock: true });

const covers = [
  {
    name: 'the lock',
    title: 'Quorvan is locked',
    // Leaving the page brings the lock, and coming back makes its buttons usable for the test.
    async cover(page: Page) {
      await setVisibility(page, 'hidden');
      await setVisibility(page, 'visible');
    },
    uncover: (page: Page) => button(page, 'Pass').click(),
  },
  {
    name: 'a lost connection',
    title: 'No Internet Connection',
    cover: (page: Page) => page.context().setOffline(true),
    uncover: (page: Page) => page.context().setOffline(false),
  },
];

/** The texts that a person can see, select or find in the page. */
const readAll = (page: Page) => page.evaluate(() => document.body.innerText);

for (const { name, title, cover, uncover } of covers) {
  test(`${name} lies over a form and its sheet, which nothing reaches, and gives them back as they were`, async ({
    app,
    page,
    allowConsoleError,
  }) => {
    allowConsoleError(/ERR_INTERNET_DISCONNECTED|WebSocket/);
    const detail = transactionDetail(page, app);
    await app.open('/transactions');
    await button(page, 'Add transaction').click();
    await field(page, 'Amount').fill('25.17');
    await field(page, 'Merchant').fill('Quince Orchard');
    await detail.row('Category').click();
    const search = page.getByRole('searchbox').last();
    await search.fill('groc');
    await expect(search).toBeFocused();

    await cover(page);
    await expect(heading(page, title)).toBeVisible();
    await expect(page).toHaveTitle('Quorvan');
    // `innerText` leaves out text that is not rendered, so content that is merely painted over
    // would still fail here. It also leaves out what fields hold: `groc` catches the names that
    // the search lists, not the typed word.
    expect(await readAll(page)).not.toMatch(/groc|Category|Dashboard|\$/i);
    if (title === 'Quorvan is locked') {
      await button(page, 'Fail').click();
      await app.expectAccessible();
    }
    // Should the focus slip through the cover, an `x` would land in a field, and the values
    // compared further down would differ.
    for (const key of ['Escape', 'Tab', 'x', 'Tab', 'x', 'Shift+Tab', 'x']) await page.keyboard.press(key);
    // Goes back from inside the page, and then waits a fixed time: nothing is meant to change, so
    // there is no event to wait for.
    await page.evaluate(() => history.go(-1));
    await page.waitForTimeout(300);
    await page.evaluate(() => history.go(-2));
    await page.waitForTimeout(300);
    await expect(heading(page, title)).toBeVisible();

    // After the failed attempt above, the lock wants this button pressed before `Pass` can be.
    if (title === 'Quorvan is locked') await button(page, /^Continue with/).click();
    await uncover(page);
    await expect(search).toBeFocused();
    await expect(search).toHaveValue('groc');
    // Closes the sheet alone. The form beneath must still hold its entries, with 25.17 now written
    // as an amount.
    await page.keyboard.press('Escape');
    await expect(field(page, 'Amount')).toHaveValue('$25.17');
    await expect(field(page, 'Merchant')).toHaveValue('Quince Orchard');
    // A single step back has to leave the form and land on the list, so the steps tried under the
    // cover must not have used up any history.
    await page.goBack();
    await expect(field(page, 'Amount')).toBeHidden();
    await expect(heading(page, 'Transactions')).toBeVisible();
  });

  test(`a bank's own page stays open behind ${name}`, async ({ app, page, allowConsoleError }) => {
    allowConsoleError(/ERR_INTERNET_DISCONNECTED|WebSocket/);
    await openAddAccount(page, app);
    await chooseInstitution(page, 'Tidewell Bank');
    await bankPage(page).getByText('Try a problem').click();
    const wrongPassword = bankPage(page).getByRole('button', { name: 'A wrong password' });
    await expect(wrongPassword).toBeVisible();

    await cover(page);
    await expect(heading(page, title)).toBeVisible();
    await expect(wrongPassword).toBeHidden();
    await uncover(page);
    // The button came only after `Try a problem`, so a bank page that had started over would not
    // show it.
    await expect(wrongPassword).toBeVisible();
  });
}

test('a field that saves itself has done so behind the lock, and is typed on in afterwards', async ({ app, page }) => {
  const detail = transactionDetail(page, app);
  const id = await detail.create();
  await detail.open();
  await detail.amount.fill('9');
  await setVisibility(page, 'hidden');
  await setVisibility(page, 'visible');
  await button(page, 'Pass').click();
  await expect(detail.amount).toBeFocused();
  const query = 'query Get($id: UUID!) { getTransaction(id: $id) { amount } }';
  const expectSaved = (amount: number) =>
    expect.poll(() => app.graphql(query, { id })).toEqual({ getTransaction: { amount } });
  // The field shows the amount without its sign: 9 is stored as -9. The server is polled because
  // the saving happens without a press of any button.
  await expectSaved(-9);

  // Typed at the caret, without touching the field first. 9 becomes 91, stored as -91; a caret
  // moved to the front would give 19, and a selected text would leave just 1.
  await page.keyboard.type('1');
  await page.keyboard.press('Tab');
  await expectSaved(-91);
  await expect(detail.amount).toHaveValue('$91.00');
});

test('a sign-up goes on where the line was lost', async ({ page, allowConsoleError }) => {
  allowConsoleError(/ERR_INTERNET_DISCONNECTED|WebSocket/);
  await openWelcome(page);
  await beginSignUp(page, newAddress());
  const code = field(page, 'Verification code input');
  await code.fill('123');
  await page.context().setOffline(true);
  await expect(heading(page, 'No Internet Connection')).toBeVisible();
  await page.context().setOffline(false);
  // Both the step and the three digits have to survive; a sign-up begun anew would have neither.
  await expect(code).toBeFocused();
  await expect(code).toHaveValue('123');
});
