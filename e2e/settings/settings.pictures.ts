/*
 * Brings the app to one settings screen after another, each under the name of its picture. Some
 * are reached through the menu, others straight by their address. Each callback ends by waiting
 * for something that belongs to the finished screen, so that it does not return while the screen
 * is still loading.
 */
import { expect } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';
import { openSettings } from './settings.helpers.ts';

picture('settings', async ({ app, page }) => {
  await app.open();
  // Needs no further wait, as the helper returns only when the Settings heading is visible.
  await openSettings(page);
});

picture('settings-profile', async ({ app, page }) => {
  await app.open();
  await openSettings(page, 'Profile');
  // The heading alone, which the helper waits for, could be there before the form is.
  await expect(page.getByText('Full Name')).toBeVisible();
});

picture('settings-display', async ({ app, page }) => {
  await app.open();
  await openSettings(page, 'Display & Navigation');
  await expect(page.getByText('Display ownership on transaction list')).toBeVisible();
});

picture('settings-navigation', async ({ app, page }) => {
  await app.open('/settings/navigation');
  await expect(page.getByText('Side navigation')).toBeVisible();
});

picture('settings-demo-mode', async ({ app, page }) => {
  await app.open('/demo-mode');
  await expect(button(page, 'Turn on')).toBeVisible();
});

picture('settings-security', async ({ app, page }) => {
  await app.open();
  await openSettings(page, 'Security');
  await expect(button(page, 'Change password')).toBeVisible();
});

picture('settings-preferences', async ({ app, page }) => {
  await app.open('/settings/preferences');
  await expect(page.getByText('Review new transactions')).toBeVisible();
});

picture('settings-delete-history', async ({ app, page }) => {
  await app.open('/settings/data');
  await button(page, 'Delete transaction history').click();
  await expect(page.getByText('Include synced transactions')).toBeVisible();
});

picture('settings-import', async ({ app, page }) => {
  await app.open('/settings/data/import');
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Choose a file').click();
  // Both dates can be read two ways, so the import stops at its question about the day, which is
  // the state wanted here. They are fixed, which keeps the question the same on any day.
  const text =
    'Date,Description,Amount,Account\n03/04/2026,BLUE DOOR CAFE,-4.50,Everyday\n03/05/2026,CORNER MARKET,-30.10,Everyday';
  await (await chooser).setFiles({ name: 'history.csv', mimeType: 'text/csv', buffer: Buffer.from(text) });
  await expect(page.getByText('Which day is 03/04/2026?')).toBeVisible();
});

picture('settings-import-checked', async ({ app, page }) => {
  const today = new Date().toISOString().slice(0, 10);
  // The account is made before the import opens, under the name that the file uses, so the rows
  // find it and no account has to be chosen.
  await app.graphql(
    'mutation ($input: CreateManualAccountMutationInput!) { createManualAccount(input: $input) { errors { message } } }',
    { input: { name: 'Travel Purse', type: 'depository', subtype: 'cash', displayBalance: 259.81 } },
  );
  await app.open('/settings/data/import');
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Choose a file').click();
  // Dates of the form 2026-03-04 leave no doubt about the day, so this file gets to its check
  // without a question.
  const text = `Date,Description,Amount,Account\n${today},BLUE DOOR CAFE,-4.50,Travel Purse\n${today},CORNER MARKET,-30.10,Travel Purse`;
  await (await chooser).setFiles({ name: 'history.csv', mimeType: 'text/csv', buffer: Buffer.from(text) });
  await button(page, 'Check 2 rows').click();
  // The balance is asked for after the check, for an account that is kept by hand.
  await expect(page.getByText('What is the balance of Travel Purse now?')).toBeVisible();
});
