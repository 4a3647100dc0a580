/*
 * Sets the owners of accounts on the screen and checks them there or in the transactions that the
 * server returns. The bulk test compares the owners before and after a save whose first try fails,
 * while the setup test walks through the guided screens. Both restart the app before they look at
 * the owner form for the last time.
 */
import type { Page } from '@playwright/test';
import { accountRow, chooseFromMenu, openAccounts } from '../accounts/accounts.helpers.ts';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, heading, IN_DOUBT } from '../testing/page.ts';

/**
 * Looks for the name within the account's own radio group, since other groups offer the same
 * people. Playwright matches both names as substrings, so Sam also finds a longer name that
 * contains it.
 */
const owner = (page: Page, account: string, name: string) =>
  page.getByRole('radiogroup', { name: `Owner of ${account}` }).getByRole('radio', { name });

interface Transaction {
  account: { displayName: string };
  ownedByUser: { displayName: string } | null;
}

/**
 * Gives the distinct owners in the order they first appear, with a null owner read as Shared:
 * null, Sam, null becomes Shared, Sam. The account is filtered out of the at most 100 transactions
 * asked for, and no match gives an empty list.
 */
async function readOwners(app: App, account: string) {
  const { allTransactions } = await app.graphql<{ allTransactions: { results: Transaction[] } }>(
    '{ allTransactions { results(limit: 100) { account { displayName } ownedByUser { displayName } } } }',
  );
  const owners = allTransactions.results
    .filter((transaction) => transaction.account.displayName === account)
    .map(({ ownedByUser }) => ownedByUser?.displayName ?? 'Shared');
  return [...new Set(owners)];
}

test('owners are set in bulk, and the transactions follow', async ({ app, page, controls, allowConsoleError }) => {
  await openAccounts(page, app);
  expect(await readOwners(app, 'Joint Checking')).toContain('Shared');

  await chooseFromMenu(page, 'Edit owners');
  await expect(owner(page, 'Joint Checking', 'Shared')).toBeChecked();
  await app.expectAccessible();
  await owner(page, 'Joint Checking', 'Sam').click();

  allowConsoleError(/500/);
  // Hits the first save only. The form stays open with its choice, so pressing Save again is
  // enough.
  await controls.fail('Common_UpdateAccountsForEditingOwnership');
  await button(page, 'Save').click();
  await expect(page.getByText(IN_DOUBT)).toBeVisible();
  await button(page, 'Save').click();
  await expect(button(page, 'Save')).toBeHidden();
  // An exact list, as a single transaction left at Shared would have to fail here.
  expect(await readOwners(app, 'Joint Checking')).toEqual(['Sam']);

  await app.restart();
  await chooseFromMenu(page, 'Edit owners');
  await expect(owner(page, 'Joint Checking', 'Sam')).toBeChecked();
});

test('a member sets up shared views once', async ({ app, page }) => {
  // With both times cleared, the profile counts as one that has not been through the setup, and
  // the invitation to it is shown again.
  await app.graphql(`mutation {
    updateUserProfile(input: { dismissedOwnershipWalkthroughAt: null, finishedOwnershipSetupAt: null }) {
      userProfile { id }
    }
  }`);
  await openAccounts(page, app);
  await heading(page, 'Yours, mine and ours').scrollIntoViewIfNeeded();
  await button(page, 'Get started').click();
  await button(page, 'Next').click();
  await button(page, 'Next').click();
  await app.expectAccessible();
  await button(page, 'Get started').click();

  await owner(page, 'Wallet', 'Alex').click();
  await button(page, 'Save owners').click();
  await button(page, 'Done').click();
  await expect(accountRow(page, 'Joint Checking')).toBeVisible();
  await expect(page.getByText('Yours, mine and ours')).toBeHidden();

  await app.restart();
  await expect(accountRow(page, 'Joint Checking')).toBeVisible();
  await expect(page.getByText('Yours, mine and ours')).toBeHidden();
  await chooseFromMenu(page, 'Edit owners');
  await expect(owner(page, 'Wallet', 'Alex')).toBeChecked();
});
