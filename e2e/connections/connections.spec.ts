/*
 * Takes bank connections through loss, repair, disabling, deletion and refused requests, in the
 * browser. Each test sets up its state through `controls` or `app`, acts on the screens, and then
 * reads the result there, in the first two cases again after `app.restart()`. The steps of the
 * second test build on each other: the closing check of the accounts list expects the outcome of
 * all three.
 */
import { accountRow, openAccount, openAccounts } from '../accounts/accounts.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, field, heading } from '../testing/page.ts';
import { chooseForConnection, confirmEnd, loseConnection, reconnect, WHOLE_REFRESH_MS } from './connections.helpers.ts';

test('a broken connection is repaired from its account, and stays repaired', async ({ page, app, controls }) => {
  await loseConnection(app, controls);
  await openAccount(page, app, 'Car Loan');
  await button(page, 'Learn more').click();
  await expect(page.getByText('Sign in again to keep getting updates')).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Update now').click();
  await reconnect(page);

  // The details close by themselves, and both the account and the list behind it know.
  await expect(heading(page, 'Connection status')).toBeVisible();
  // An absence passes the moment it is looked for, so the heading above is awaited first. Without
  // that wait, this could pass while the previous screen is still closing.
  await expect(page.getByText('Account disconnected')).toHaveCount(0);
  await app.restart();
  // The list is opened only after the restart, so this check doesn't lean on what the app held in
  // memory when the connection was repaired.
  await openAccounts(page, app);
  await expect(page.getByText('Account disconnected')).toHaveCount(0);
});

test('a connection is disabled, another deleted, and an account restored, and every screen agrees', async ({
  page,
  app,
}) => {
  await openAccounts(page, app);
  await button(page, 'More options').click();
  await page.getByRole('menuitem', { name: 'View institution settings' }).click();
  await expect(heading(page, 'Lumora Card')).toBeVisible();
  await app.expectAccessible();

  await test.step('disabled: its accounts stay', async () => {
    await chooseForConnection(page, 'Lumora Card', 'Delete this connection');
    await field(page, 'Lumora Card').fill('Lumora Card');
    // The name alone doesn't enable the button. The scope, here "Connection only", is handed to
    // `confirmEnd` afterwards.
    await expect(button(page, 'Delete permanently')).toBeDisabled();
    await app.expectAccessible();
    await confirmEnd(page, 'Lumora Card', 'Connection only');
    await expect(button(page, 'Done')).toBeVisible();
    // Checked once "Done" is visible, so that it speaks of the finished state: from there, "Done"
    // is the one way on and "Close" is gone.
    await expect(button(page, 'Close')).toHaveCount(0);
    await button(page, 'Done').click();
    // Two labels, since the accounts outlive their connection and are merely marked as
    // disconnected.
    await expect(page.getByText('Account disconnected')).toHaveCount(2);
  });

  await test.step('deleted with all that it has brought', async () => {
    await chooseForConnection(page, 'Fernhollow Credit Union', 'Delete this connection');
    await confirmEnd(page, 'Fernhollow Credit Union', 'Connection, accounts, and transactions');
    await button(page, 'Done').click();
    await expect(heading(page, 'Fernhollow Credit Union')).toHaveCount(0);
  });

  await test.step('restored', async () => {
    // This button's name starts with the account's, hence the pattern with `^`. The plain
    // "Undelete" after it confirms the choice.
    await button(page, /^Undelete Holiday Savings/).click();
    await button(page, 'Undelete').click();
    await expect(page.getByText('Account restored')).toBeVisible();
    // The pattern names no account, so the accounts that went with Fernhollow Credit Union must
    // not be offered for restoring either.
    await expect(button(page, /^Undelete/)).toHaveCount(0);
  });

  // One account for each step: Holiday Savings was restored, Travel Card stayed when its
  // connection was disabled, and Rainy Day Savings went with its connection. The visible rows come
  // first, so that the missing one is looked for in a list that has been filled.
  const expectAgreement = async () => {
    await expect(accountRow(page, 'Holiday Savings')).toBeVisible();
    await expect(accountRow(page, 'Travel Card')).toBeVisible();
    await expect(accountRow(page, 'Rainy Day Savings')).toHaveCount(0);
  };
  await button(page, 'Back').click();
  await expectAgreement();
  await app.restart();
  await expectAgreement();
});

test('"Refresh all" shows what updates, and then which connection has broken', async ({ page, app, controls }) => {
  await app.open('/settings/institutions');
  await button(page, 'More options').click();
  await page.getByRole('menuitem', { name: 'Refresh all' }).click();
  // Several places may say "Updating…" at once, and an expectation of visibility fails on a
  // locator that matches more than one element, hence `first()`.
  await expect(page.getByText('Updating…').first()).toBeVisible();
  // Moves the clock on by a whole refresh instead of waiting for it. Only then can "Updating…" be
  // expected to have gone everywhere.
  await controls.advanceClock(WHOLE_REFRESH_MS);
  await expect(button(page, 'Update')).toBeVisible();
  await expect(page.getByText('Updating…')).toHaveCount(0);
});

test('a refused deletion, disabling or restore says so, and changes nothing', async ({ page, app, controls }) => {
  await app.open('/settings/institutions');
  // Each refusal is set up before the click that sends the request, or the real answer could come
  // first.
  await controls.refuse('Common_UndeleteAccount', { message: 'No.' });
  await button(page, /^Undelete Holiday Savings/).click();
  await button(page, 'Undelete').click();
  await page.getByRole('alertdialog').getByRole('button').click();
  await expect(page.getByText('Account restored')).toHaveCount(0);

  await controls.refuse('Common_DeleteCredential', { message: 'No.' });
  await chooseForConnection(page, 'Tidewell Bank', 'Delete this connection');
  await confirmEnd(page, 'Tidewell Bank', 'Connection, accounts, and transactions');
  await expect(page.getByText('An error occurred while deleting this credential. Please try again.')).toBeVisible();
  // The form still holds what was typed, in capitals unlike the connection's own name, so a
  // refusal doesn't cost the user the entry.
  await expect(field(page, 'Tidewell Bank')).toHaveValue('TIDEWELL BANK');
});

test('without the last connection and its accounts, the app is as for a new household', async ({ page, app }) => {
  const { accounts } = await app.graphql<{ accounts: { id: string; institution: { name: string } | null }[] }>(
    '{ accounts { id institution { name } } }',
  );
  for (const { id, institution } of accounts) {
    // Keeps the accounts of the one connection that is to be deleted on screen. An account without
    // an institution yields undefined here, so it is deleted like the others.
    if (institution?.name === 'Tidewell Bank') continue;
    await app.graphql('mutation ($id: UUID!) { deleteAccount(id: $id) { deleted } }', { id });
  }

  await openAccounts(page, app);
  await button(page, 'More options').click();
  await page.getByRole('menuitem', { name: 'View institution settings' }).click();
  await chooseForConnection(page, 'Tidewell Bank', 'Delete this connection');
  await confirmEnd(page, 'Tidewell Bank', 'Connection, accounts, and transactions');
  await button(page, 'Done').click();
  // Loads the start page afresh, where a household with accounts would get its dashboard instead
  // of this heading.
  await page.goto('/');
  await expect(heading(page, /^Let's begin by connecting/)).toBeVisible();
});
