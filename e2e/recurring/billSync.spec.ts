/*
 * Tests how a credit card's bills are synced: disconnecting and reconnecting, linking the card to
 * another account or none, and setting its due day by hand. The locators put the expected state
 * into the button's name, so waiting for a button also waits for the change before it. Each test
 * restarts the app to see that the change was stored.
 */
import { openAccount, openAccountEditor } from '../accounts/accounts.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert } from '../testing/page.ts';

const CARD = 'Everyday Rewards Card';

test('bill sync is disconnected, fails, and connects again', async ({ app, page, household, controls }) => {
  await app.open('/recurring/bill-sync');
  await expect(button(page, new RegExp(`^${CARD}.*Linked to ${CARD}`))).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Disconnect bill sync').click();
  await expectAlert(page, 'Disconnect bill sync?', 'Disconnect');
  await expect(button(page, 'Connect bill sync')).toBeVisible();

  // The report is made to fail after the disconnection, and the restart then lets the page meet
  // the error.
  await controls.setCreditReport(household.email, {
    status: 'inactive_error',
    errorMessage: 'Fraudulent credit report detected',
  });
  await app.restart();
  // The alert has wording of its own for this error and doesn't repeat the message set above.
  await expect(page.getByRole('alert')).toContainText('please remove your fraudulent flag');
  await app.expectAccessible();

  await button(page, 'Try again').click();
  await expect(page.getByText('2 bills waiting for you')).toBeVisible();
  await app.restart();
  await expect(button(page, 'Disconnect bill sync')).toBeVisible();
});

test('a card is linked to another account, and to none', async ({ app, page }) => {
  // The end anchor ties the match to the account's full name, with nothing after it.
  const linkedTo = (account: string) => button(page, new RegExp(`^${CARD}.*Linked to ${account}$`));
  const unlinked = button(page, new RegExp(`^${CARD}.*Link to an account$`));

  await app.open('/recurring/bill-sync');
  await linkedTo(CARD).click();
  await button(page, 'Link to another account').click();
  await page.getByRole('radio', { name: /^Home Mortgage/ }).click();
  await linkedTo('Home Mortgage').click();
  await button(page, 'Unlink').click();
  await expect(unlinked).toBeVisible();

  await app.restart();
  // A card without a link leads straight to the choice of accounts, without the menu used above.
  await unlinked.click();
  await page.getByRole('radio', { name: new RegExp(`^${CARD}`) }).click();
  await expect(linkedTo(CARD)).toBeVisible();
});

test('the due day of a card is set in its account', async ({ app, page }) => {
  const dueDay = (text: string) => button(page, `Payment due date ${text}`);

  await openAccount(page, app, CARD);
  await openAccountEditor(page);
  // Accepts whichever day was synced, so the test doesn't depend on the sample's date.
  await button(page, /^Payment due date .+ \(synced\)$/).click();
  // Without an exact match, "17th of the month" and "27th of the month" would be found as well.
  await page.getByRole('radio', { name: '7th of the month', exact: true }).click();
  await expect(dueDay('7th of the month')).toBeVisible();
  await button(page, 'Save').click();
  // The editor has to close before the restart, which could otherwise cut off the saving.
  await expect(button(page, 'Save')).toBeHidden();

  await app.restart();
  await openAccount(page, app, CARD);
  await openAccountEditor(page);
  await expect(dueDay('7th of the month')).toBeVisible();
});
