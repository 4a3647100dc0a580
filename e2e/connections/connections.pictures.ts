/*
 * Brings bank connections into six states for pictures, in the settings and on the page of a
 * single account. Healthy scenes need nothing but navigation, while those of a lost connection
 * first call `loseConnection`, which refreshes the accounts and advances the clock. A wait or a
 * last choice closes each scene.
 */
import { openAccount } from '../accounts/accounts.helpers.ts';
import { button, heading } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';
import { chooseForConnection, loseConnection } from './connections.helpers.ts';

picture('connections-settings', async ({ page, app, controls }) => {
  // Comes before the page is opened, so that the list already loads with the connection lost and
  // offers Update.
  await loseConnection(app, controls);
  await app.open('/settings/institutions');
  await button(page, 'Update').waitFor();
});

picture('connections-delete', async ({ page, app }) => {
  await app.open('/settings/institutions');
  await chooseForConnection(page, 'Tidewell Bank', 'Delete this connection');
  // Stops at the choice: the deletion is not confirmed, so the connection remains.
  await page.getByRole('radio', { name: 'Connection only' }).click();
});

picture('connections-status', async ({ page, app }) => {
  await openAccount(page, app, 'Rainy Day Savings');
  await heading(page, 'Connection status').scrollIntoViewIfNeeded();
  await page.getByText('Issues reported').waitFor();
});

picture('connections-trends', async ({ page, app }) => {
  await openAccount(page, app, 'Rainy Day Savings');
  await button(page, 'A made-up bank, show trends').click();
  await page.getByText('Average update time').waitFor();
});

picture('connections-feedback', async ({ page, app }) => {
  await openAccount(page, app, 'Rainy Day Savings');
  await button(page, 'This connection has problems').click();
  await page.getByText('Missing transactions').waitFor();
});

picture('connections-lost', async ({ page, app, controls }) => {
  await loseConnection(app, controls);
  // The car loan is the account whose connection the refresh has just lost; another account would
  // not show this notice.
  await openAccount(page, app, 'Car Loan');
  await button(page, 'Learn more').click();
  await page.getByText('Sign in again to keep getting updates').waitFor();
});
