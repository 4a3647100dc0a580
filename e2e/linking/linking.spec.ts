/*
 * Follows linking through the screens with several providers: a first bank, the other providers,
 * leaving halfway, falling back to another provider, and connecting the same bank twice. The
 * screens are driven through the linking helpers, while the outcome is mostly read from the server
 * with the TOTALS query. Restarts come before several of these checks, so that they don't lean on
 * what the open page remembers.
 */
import { expect, test } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { bankPage, chooseInstitution, connect, openAddAccount } from './linking.helpers.ts';

// The counts below rely on a household that starts without accounts: one test expects an empty
// list, and others expect exact numbers.
test.use({ householdOptions: { sample: false } });

const TOTALS = '{ accounts { displayName } allTransactions { totalCount } }';
interface Totals {
  accounts: { displayName: string }[];
  allTransactions: { totalCount: number };
}

test('a newcomer links a bank, and finds its accounts and transactions', async ({ page, app }) => {
  await app.open('/');
  await button(page, 'Connect your bank & credit cards').click();
  await expect(button(page, /^Banks & credit cards/)).toBeVisible();
  await app.expectAccessible();
  await button(page, /^Banks & credit cards/).click();
  // The text may be in the document more than once, so only a visible one counts.
  await expect(page.getByText(/^This server has only made-up banks/).filter({ visible: true })).toBeVisible();
  await page.getByRole('button', { name: /^Tidewell Bank/ }).click();
  await connect(page, 'Connect 3 accounts');
  await app.expectAccessible();
  await button(page, 'Continue').click();
  await button(page, 'Skip').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await app.restart();
  await expect(page.getByText(/net worth$/).first()).toBeVisible();
  // The invitation to connect a bank goes away once there is an account, which tells a linked
  // household from a new one.
  await expect(button(page, 'Connect your bank & credit cards')).toBeHidden();
  await page.getByRole('tab', { name: 'Accounts' }).click();
  await expect(page.getByText('Tidewell Checking').filter({ visible: true }).first()).toBeVisible();
  await page.getByRole('tab', { name: 'Transactions' }).click();
  await expect(page.getByText(/^\d+ transactions$/)).toBeVisible();
});

test('every other provider links too', async ({ page, app }) => {
  await openAddAccount(page, app);

  await test.step('MX', async () => {
    await chooseInstitution(page, 'Fernhollow');
    await connect(page);
    await button(page, 'Continue').click();
    await button(page, 'Skip').click();
  });
  await test.step('Finicity, behind a notice', async () => {
    await openAddAccount(page, app);
    await chooseInstitution(page, 'Northquay');
    await button(page, 'Continue').click();
    await connect(page);
    await button(page, 'Continue').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });
  await test.step('Coinbase', async () => {
    await openAddAccount(page, app);
    await chooseInstitution(page, 'Coinbase');
    // This consent button need not carry a number of accounts, so the default pattern of connect,
    // "Connect" and a digit, is widened here.
    await connect(page, /^(Authorize|Allow|Connect)/);
  });

  await app.restart();
  const { accounts } = await app.graphql<Totals>(TOTALS);
  // The first word of an account's name is its institution, so several accounts of one bank shrink
  // to a single entry in the set below. The comparison thus proves that each provider added
  // something and that nothing else came in, but not how many accounts there are.
  const names = accounts.map(({ displayName }) => displayName.split(' ')[0]);
  expect(new Set(names)).toEqual(new Set(['Fernhollow', 'Northquay', 'Coinbase']));
});

test('leaving adds nothing, and trouble brings the offer of a backup', async ({ page, app }) => {
  await openAddAccount(page, app);
  for (const name of ['Tidewell', 'Fernhollow', 'Coinbase']) {
    await chooseInstitution(page, name);
    await bankPage(page)
      .getByRole('button', { name: /^(Cancel|Deny)/ })
      .click();
    // The frame has to be gone before the next institution is chosen, as the search lies on the
    // screen that comes back and bankPage looks for an iframe on the page.
    await expect(page.locator('iframe')).toHaveCount(0);
  }
  // An empty array in toMatchObject matches only an empty array, so a single leftover account
  // would fail this.
  expect(await app.graphql<Totals>(TOTALS)).toMatchObject({ accounts: [], allTransactions: { totalCount: 0 } });

  await chooseInstitution(page, 'Tidewell');
  await bankPage(page).getByText('Try a problem').click();
  await bankPage(page).getByRole('button', { name: 'A bank that is down' }).click();
  await bankPage(page).getByRole('button', { name: 'Close' }).last().click();
  await expect(page.getByText(/^Sorry the Plaid connection didn't work\./)).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Connect using MX').click();
  await connect(page);
  await app.restart();
  // The three accounts come from the MX connection alone, since the Plaid attempt before it ended
  // in an error.
  expect((await app.graphql<Totals>(TOTALS)).accounts).toHaveLength(3);
});

test('whoever connects a bank a second time is asked first, and nothing is added without a yes', async ({
  page,
  app,
}) => {
  const countAccounts = async () => (await app.graphql<Totals>(TOTALS)).accounts.length;
  // The numbers are running totals, because all the rounds share one household: Fernhollow brings
  // 3, Northquay 2 more to make 5, and Coinbase 1 more to make 6. Changing the order means
  // changing the counts.
  for (const [name, count] of [
    ['Fernhollow', 3],
    ['Northquay', 5],
    ['Coinbase', 6],
  ] as const) {
    await test.step(name, async () => {
      const choose = async () => {
        await openAddAccount(page, app);
        await chooseInstitution(page, name);
        // Northquay shows a notice first, and the bank's frame comes only after it.
        if (name === 'Northquay') await button(page, 'Continue').click();
      };
      await choose();
      await connect(page, /^(Authorize|Allow|Connect \d)/);
      // The second round goes through the same steps but must stop at the "Existing" heading, so
      // connect, which waits for "synced", can't be used for it.
      await choose();
      await bankPage(page)
        .getByRole('button', { name: /^(Authorize|Allow|Connect \d)/ })
        .click();
      await expect(page.getByRole('heading', { name: /^Existing .* accounts?$/ })).toBeVisible();
      await app.expectAccessible();
      await button(page, 'Cancel').filter({ visible: true }).click();
      expect(await countAccounts()).toBe(count);
    });
  }
});
