/*
 * Takes tags through the settings screen: one flow adds, renames and reorders them, the other
 * deletes one. What the screen shows is checked against the server too, by a restart in the first
 * flow and by the log of requests in the second.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';

/**
 * Tag rows are known by the count that ends their name, such as "1 transaction" or "12
 * transactions", which leaves out buttons like "Add tag".
 */
const rows = (page: Page) => page.getByRole('button', { name: /\d+ transactions?$/i });
const row = (page: Page, name: string) => rows(page).filter({ hasText: name });

test('tags are added, renamed and reordered, and stay so', async ({ app, page }) => {
  await app.open('/settings/tags');
  await expect(row(page, 'Vacation')).toBeVisible();
  await app.expectAccessible();

  await button(page, 'Add tag').click();
  // Differs from the existing "Vacation" only in case and outer spaces, and must still count as
  // the same name.
  await page.getByRole('textbox', { name: 'Name' }).fill(' vacation ');
  await button(page, 'Save').click();
  await expect(page.getByText('A tag with this name already exists.')).toBeVisible();
  await page.getByRole('textbox', { name: 'Name' }).fill('Garden');
  await page.getByRole('radio', { name: 'Lime' }).click();
  await app.expectAccessible();
  await button(page, 'Save').click();

  await row(page, 'Garden').click();
  await expect(page.getByRole('radio', { name: 'Lime' })).toBeChecked();
  await page.getByRole('textbox', { name: 'Name' }).fill('Allotment');
  await page.keyboard.press('Enter');

  await expect(row(page, 'Allotment')).toBeVisible();
  // Set up before the key press so the answer can't be missed. `restart` waits only for writes
  // already sent, so without this it could kill the server before the new order went out.
  const moved = page.waitForResponse(
    (response) => !!response.request().postData()?.includes('UpdateTransactionTagOrder'),
  );
  await row(page, 'Reimburse').press('Alt+ArrowUp');
  await moved;

  await app.restart();
  // A list of patterns demands exactly these five rows in this order.
  await expect(rows(page)).toHaveText([/^Reimburse/, /^Tax/, /^Vacation/, /^Subscription/, /^Allotment/]);
});

test('a tag in use is deleted only after a yes from the person and from the server', async ({
  app,
  page,
  controls,
}) => {
  await app.open('/settings/tags');
  await row(page, 'Subscription').click();
  const question = page.getByText(/Deleting a tag will remove it from all \d+ historical transactions\./);

  await button(page, 'Delete tag').click();
  await expect(question).toBeVisible();
  await page.keyboard.press('Escape');

  // Applies to one request only, so the second attempt below gets through.
  await controls.refuse('Common_DeleteTransactionTag', { message: 'Not now.' });
  await button(page, 'Delete tag').click();
  await button(page, 'Delete').click();
  await expect(page.getByRole('alertdialog')).toContainText('Not now.');
  await button(page, 'OK').click();

  await button(page, 'Delete tag').click();
  await button(page, 'Delete').click();
  // The list has to be back first, since a row also counts as hidden while another screen covers
  // it.
  await expect(row(page, 'Vacation')).toBeVisible();
  await expect(row(page, 'Subscription')).toBeHidden();
  // One refused and one accepted; the question left with Escape sent nothing.
  expect(await controls.requests('Common_DeleteTransactionTag')).toHaveLength(2);
});
