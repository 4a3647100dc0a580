/*
 * Runs the app against a server of its own whose Plaid is a scripted one, and follows a single
 * bank through its life: leaving twice, linking, late transactions, and repair of a login that has
 * run out. The scripted Plaid and the item offered to it are shared objects, so the test changes
 * what the bank answers by setting fields on the item while the app is running. The steps build on
 * each other and can't be reordered.
 */
import {
  createItem,
  KEYS,
  startScriptedPlaid,
  tell,
  toAccount,
  type ScriptedPlaid,
} from '../../backend/testing/scriptedPlaid.ts';
import { expect, test as base } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { startServer } from '../testing/server.ts';
import { openAddAccount } from './linking.helpers.ts';

/**
 * Both fixtures live as long as the worker. As ownServer asks for plaid, the scripted Plaid is up
 * before the server needs its address, and it is stopped only after the server.
 */
const test = base.extend<object, { plaid: ScriptedPlaid }>({
  plaid: [
    async ({}, use) => {
      const plaid = await startScriptedPlaid();
      await use(plaid);
      plaid.stop();
    },
    { scope: 'worker' },
  ],
  ownServer: [
    async ({ plaid }, use) => {
      const server = await startServer({ ...KEYS, QUORVAN_PLAID_ENVIRONMENT: plaid.url });
      await use(server);
      await server.stop();
    },
    { scope: 'worker' },
  ],
});

test.use({ householdOptions: { sample: false } });

test('with keys for Plaid, a bank is linked on Plaid’s own page, in a tab beside the app', async ({
  page,
  app,
  plaid,
}) => {
  // Without history the bank gives its account but no transactions yet, which is what brings up
  // the "still sending" notice later on.
  const item = createItem([toAccount('acc-checking-1111', 'Everyday Checking', ['depository', 'checking'], 2140.5)], {
    hasHistory: false,
  });
  plaid.offer(item);

  await openAddAccount(page, app);
  await page.getByRole('searchbox').fill('maple');
  await page.getByRole('button', { name: /^Maple & Sons Bank/ }).click();
  await expect(page.getByText('Plaid opens in a tab of its own')).toBeVisible();
  await app.expectAccessible();

  const openPlaid = async (name: string) => {
    // The wait is set up before the click, as a tab that opened in between would be missed.
    const opened = page.waitForEvent('popup');
    await button(page, name).click();
    return opened;
  };
  const first = await openPlaid('Open Plaid');
  await first.getByRole('button', { name: 'Leave' }).click();
  await expect(page.getByText('Nothing was connected')).toBeVisible();
  const second = await openPlaid('Open Plaid again');
  await second.getByRole('button', { name: 'Leave' }).click();
  // This choice has to reach Plaid: the request looked up below must name investments as its
  // products. The button then reads "Open Plaid" again, without "again" in its name.
  await button(page, 'Only investments').click();
  const third = await openPlaid('Open Plaid');
  const allow = third.getByRole('button', { name: 'Allow' });
  // A tab has no address before its page has come.
  await expect(allow).toBeVisible();
  // The last part of the tab's address is the key to the request, so an address ending in "/abc"
  // looks up "abc".
  expect(plaid.requestOf(third.url().split('/').at(-1) ?? '')).toMatchObject({ products: ['investments'] });
  await allow.click();
  // Where it is still on its way to the next page, the browser may never tell that it has closed.
  void third.close();

  await expect(page.getByRole('heading', { name: 'Your Maple & Sons Bank account has synced' })).toBeVisible();
  await expect(page.getByText('Your bank is still sending your transactions')).toBeVisible();
  await button(page, 'Continue').click();
  await button(page, 'Skip').click();
  await page.goto('/accounts');
  await expect(page.getByText('Everyday Checking').filter({ visible: true }).first()).toBeVisible();
  await expect(page.getByText('$2,140.50').filter({ visible: true }).first()).toBeVisible();
  await page.goto('/transactions');
  await expect(page.getByText('Your bank is still sending your transactions')).toBeVisible();
  const date = new Date().toISOString().slice(0, 10);
  // The transaction is put in place before the history is declared ready, so the server can't find
  // a finished but empty history.
  tell(item, { account_id: 'acc-checking-1111', amount: 12.5, date, name: 'Corner Bakery' });
  item.hasHistory = true;
  // The server asks again by itself, the more seldom the longer it takes.
  await expect(page.getByText('Corner Bakery').filter({ visible: true }).first()).toBeVisible({ timeout: 120_000 });

  await test.step('and repaired there, once its login has run out', async () => {
    item.error = 'ITEM_LOGIN_REQUIRED';
    await app.graphql('mutation { forceRefreshAllAccounts { success } }');
    // Only one bank has been linked in this household, so the first credential is the one in
    // question.
    const isBroken = async () =>
      (await app.graphql<{ credentials: [{ updateRequired: boolean }] }>('{ credentials { updateRequired } }'))
        .credentials[0].updateRequired;
    // The refresh may answer before the server has noted the failed login, so the flag is polled
    // and not read once.
    await expect.poll(isBroken).toBe(true);
    await page.goto('/settings/institutions');
    await button(page, 'Update').click();
    const repair = await openPlaid('Open Plaid');
    await repair.getByRole('button', { name: 'Allow' }).click();
    await expect(page.getByText('Healthy')).toBeVisible();
    expect(await isBroken()).toBe(false);
  });
});
