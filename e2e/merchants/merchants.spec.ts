/*
 * Follows merchants through their settings: one is edited and found again after a restart, and
 * another is deleted after its transactions have been given to a replacement. Both tests also try
 * what must be refused, a name that is taken and a deletion without a replacement, before they do
 * what is allowed.
 */
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';

/**
 * The logo to upload, as base64; it is decoded into the bytes of a PNG file for the file chooser.
 */
const PIXEL = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

test('a merchant is found, renamed, given a logo and marked as recurring', async ({ app, page }) => {
  await app.open('/settings/merchants');
  await page.getByRole('searchbox', { name: 'Search' }).fill('metro valley');
  await button(page, /^Metro Valley Transit/).click();
  await expect(field(page, 'Name')).toHaveValue('Metro Valley Transit');
  await app.expectAccessible();

  // Listening starts before the press that opens the chooser, and the promise is awaited only
  // where the file is handed over.
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Change logo').click();
  await page.getByText('Select existing photo...').click();
  await (await chooser).setFiles({ name: 'logo.png', mimeType: 'image/png', buffer: Buffer.from(PIXEL, 'base64') });
  // The button can be pressed again once the logo has been dealt with, so the form is filled in
  // only after that.
  await expect(button(page, 'Change logo')).toBeEnabled();

  // This name belongs to another merchant, so the first save is refused. The form stays open with
  // the rest of its entries, and only the name has to be changed for the second save.
  await field(page, 'Name').fill('Parcel & Post');
  await page.getByRole('switch', { name: /^Mark merchant as recurring/ }).click();
  await button(page, /^Recurring frequency/).click();
  await page.getByRole('radio', { name: 'Every month' }).click();
  await field(page, 'Amount').fill('45.00');
  await button(page, /^Starting date/).click();
  await field(page, 'Date').fill('2026-01-05');
  await page.keyboard.press('Enter');
  await button(page, 'Save').click();
  await expect(page.getByText('Another merchant already has this name.')).toBeVisible();
  await field(page, 'Name').fill('Metro Pass');
  await button(page, 'Save').click();

  // The list is still narrowed to "metro valley", which the new name no longer matches, so the
  // merchant drops out until the search is shortened to "metro".
  await expect(button(page, /^Metro Pass/)).toBeHidden();
  await page.getByRole('searchbox', { name: 'Search' }).fill('metro');
  await expect(button(page, /^Metro Pass/)).toBeVisible();
  await app.restart();
  await page.getByRole('searchbox', { name: 'Search' }).fill('metro');
  await button(page, /^Metro Pass/).click();
  // The amount was typed as 45.00 and comes back formatted with its currency sign.
  await expect(field(page, 'Amount')).toHaveValue('$45.00');
  await expect(page.getByRole('switch', { name: /^Mark merchant as recurring/ })).toBeChecked();
});

test('a merchant is read by month, and deleted once another takes over', async ({ app, page }) => {
  await app.open('/transactions');
  await page.getByText('Bulk Barrel').first().click();
  await button(page, /^View \d+ transactions$/).click();
  await expect(heading(page, 'Bulk Barrel')).toBeVisible();
  await button(page, 'See by month').click();
  await expect(page.getByText(/^Spent in /).last()).toBeVisible();
  await app.expectAccessible();

  await button(page, 'Edit merchant').click();
  await button(page, 'More').click();
  await page.getByRole('menuitem', { name: 'Delete merchant' }).click();
  await expect(page.getByText(/^There are \d+ transactions still tied to this merchant\.$/)).toBeVisible();
  // Deletion stays barred while the merchant still has transactions and nobody has been chosen to
  // take them.
  await expect(button(page, 'Delete merchant')).toBeDisabled();
  await button(page, /^New merchant/).click();
  // The merchant being deleted must not be offered as its own replacement.
  await expect(button(page, /^Bulk Barrel/)).toBeHidden();
  await button(page, /^Greenleaf Market/).click();
  await button(page, 'Delete merchant').click();
  await expectAlert(page, 'Merchant successfully deleted', 'Okay');
  await expect(page.getByRole('dialog')).toBeHidden();

  // The server is asked directly, since a merchant could be missing from the screen and still
  // exist.
  const { merchants } = await app.graphql<{ merchants: unknown[] }>('{ merchants(search: "bulk barrel") { id } }');
  expect(merchants).toEqual([]);
});
