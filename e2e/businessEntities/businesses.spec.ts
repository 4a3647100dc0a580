/*
 * Follows a business through the interface, from the setup guide through its accounts, logo and
 * new name to a restart, and then checks what the dashboard card says and where it leads. The
 * first test removes the two existing businesses, so that the guide begins with none. Screens that
 * are covered stay in the page, so texts that may occur on several of them are looked up through
 * `shown`.
 */
import type { Page } from '@playwright/test';
import { loadLowerCards } from '../dashboard/dashboard.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';

/**
 * Base64 text that is turned into a buffer for the upload, so the test needs no image file on
 * disk.
 */
const PIXEL = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

const link = (page: Page, name: string) => page.getByRole('link', { name, exact: true });
/** On the visible screen; those that it covers stay in the page. */
const shown = (page: Page, text: string) => page.getByRole('main').getByText(text, { exact: true });
const radio = (page: Page, name: string | RegExp) => page.getByRole('radio', { name });

async function remove(page: Page, name: string) {
  await button(page, `Edit ${name}`).click();
  await button(page, 'Remove business').click();
  await expectAlert(page, `Remove "${name}"?`, 'Remove');
}

test('a business is set up with its accounts, edited, and removed', async ({ app, page }) => {
  await app.open('/settings/businesses');
  await app.expectAccessible();
  await remove(page, 'Larkspur Honey');
  await remove(page, 'Morgan Design Studio');

  await button(page, 'Set up business tracking').click();
  await button(page, 'Get started').click();
  await radio(page, /Not yet/).click();
  await button(page, 'Next').click();
  // The guide does not go on without a business; once Corner Bakery is saved, the same button can
  // be pressed.
  await expect(button(page, 'Next')).toBeDisabled();
  await button(page, 'Add a business').click();
  await field(page, 'Name').fill('Corner Bakery');
  await button(page, /^Legal structure/).click();
  await radio(page, 'Nonprofit').click();
  await app.expectAccessible();
  await button(page, 'Save business').click();
  await expect(button(page, 'Edit Corner Bakery')).toBeVisible();
  await button(page, 'Next').click();
  // The button's name joins the account and its present owner. Assigning Wallet here is what makes
  // the link read "1 account" afterwards, with Joint Checking left out of the list behind it.
  await button(page, 'Wallet: Household').click();
  await radio(page, 'Corner Bakery').click();
  await app.expectAccessible();
  await button(page, 'Next').click();
  await button(page, 'Continue').click();
  await button(page, 'Done').click();

  await expect(shown(page, 'Nonprofit')).toBeVisible();
  await link(page, '1 account').click();
  await expect(shown(page, 'Wallet')).toBeVisible();
  await expect(shown(page, 'Joint Checking')).toBeHidden();
  await page.goBack();

  await button(page, 'Edit Corner Bakery').click();
  await button(page, 'Upload logo or brand image').click();
  // Not awaited yet: the listener must exist before the press that opens the chooser, or the event
  // would be missed. The promise is awaited once the button has been pressed.
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Select existing photo...').click();
  await (await chooser).setFiles({ name: 'logo.png', mimeType: 'image/png', buffer: Buffer.from(PIXEL, 'base64') });
  // Saving waits for this, as the button takes its new name and is enabled again when the logo has
  // been taken in.
  await expect(button(page, 'Change logo')).toBeEnabled();
  await field(page, 'Name').fill('Corner Café');
  await button(page, 'Save business').click();
  await expect(button(page, 'Edit Corner Café')).toBeVisible();

  await app.restart();
  await button(page, 'Edit Corner Café').click();
  await expect(button(page, 'Change logo')).toBeVisible();
});

test('the dashboard tells how each business is doing, and leads to its report and accounts', async ({ app, page }) => {
  await app.open();
  await loadLowerCards(page);
  const card = page.getByTestId('dashboard-businesses');
  await card.scrollIntoViewIfNeeded();
  const studio = card.getByRole('button', { name: /^Morgan Design Studio/ });
  await expect(studio).toContainText('1 month');

  await button(page, 'Time range: 1 month').click();
  await radio(page, '1 year').click();
  await expect(studio).toContainText('1 year');
  await studio.click();
  await expect(heading(page, 'Reports')).toBeVisible();
  await page.goBack();

  // The same press on the business now leads to its accounts; with the earlier view of the card it
  // led to the reports.
  await card.getByRole('radio', { name: 'Net assets' }).click();
  await studio.click();
  await expect(shown(page, 'Studio Checking')).toBeVisible();
  await expect(shown(page, 'Joint Checking')).toBeHidden();
});
