/*
 * Browser tests of homes whose value is taken from Zillow. One adds a home by searching for its
 * address, and the other turns an account that is already there from manual to synced. Both
 * restart the app before their last checks, so those rest on what was kept and not on what the
 * screen still held.
 */
import { openAccount, openAccountEditor } from '../accounts/accounts.helpers.ts';
import { button, field } from '../testing/page.ts';
import { expect, test } from '../testing/fixtures.ts';

test('a home is found by its address, and follows its estimate', async ({ page, app }) => {
  await app.open('/accounts');
  await button(page, 'Add an account').click();
  await page.getByRole('button', { name: /^Real estate, vehicles/ }).click();
  await page.getByRole('button', { name: /^Zillow/ }).click();
  await page.getByPlaceholder('Search', { exact: true }).fill('12 oak street');
  await button(page, /14 Oak Street/).click();
  await expect(field(page, 'Name')).toHaveValue('14 Oak Street');
  await button(page, 'Add account').click();
  await expect(page.getByText('Account added')).toBeVisible();

  await app.restart();
  await expect(page.getByText('14 Oak Street')).toBeVisible();
  const { accounts } = await app.graphql<{ accounts: { displayName: string; dataProvider: string }[] }>(
    '{ accounts { displayName dataProvider } }',
  );
  // Other accounts may stand in the list; one entry has to equal this one in both fields.
  expect(accounts).toContainEqual({ displayName: '14 Oak Street', dataProvider: 'zillow' });
});

test('a manual home is handed over to its estimate', async ({ page, app }) => {
  await openAccount(page, app, '48 Larkspur Lane');
  await openAccountEditor(page);
  await page.getByRole('switch', { name: 'Sync value from Zillow' }).click();
  await page.getByPlaceholder('Search', { exact: true }).fill('48 larkspur lane');
  await button(page, /48 Larkspur Lane/).click();
  await expect(page.getByText('it cannot be changed back')).toBeVisible();
  await button(page, 'Save').click();
  // Waiting for the button to go keeps the restart from overtaking the save.
  await expect(button(page, 'Save')).toBeHidden();

  await app.restart();
  await openAccount(page, app, '48 Larkspur Lane');
  await openAccountEditor(page);
  // A disabled switch shows that the handover is final, as the warning before saving said.
  await expect(page.getByRole('switch', { name: 'Sync value from Zillow' })).toBeDisabled();
});
