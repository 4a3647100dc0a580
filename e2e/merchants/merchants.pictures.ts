/*
 * Takes pictures of the merchant list, the form of one merchant, and its transactions seen by
 * month.
 */
import { picture } from '../testing/picture.ts';

picture('merchants', async ({ app, page }) => {
  await app.open('/settings/merchants');
  await page.getByText('Greenleaf Market').waitFor();
});

picture('merchant-form', async ({ app, page }) => {
  await app.open('/settings/merchants');
  await page.getByText('Greenleaf Market').click();
  // The fields for a recurring merchant appear only once this switch is on, hence the wait for
  // "Recurring frequency" after it.
  await page.getByRole('switch').first().click();
  await page.getByText('Recurring frequency').waitFor();
});

picture('merchant-detail', async ({ app, page }) => {
  await app.open('/transactions');
  await page.getByText('Bulk Barrel').first().click();
  await page.getByRole('button', { name: /^View \d+ transactions$/ }).click();
  await page.getByRole('button', { name: 'See by month' }).click();
  await page
    .getByText(/^Spent in /)
    .last()
    .waitFor();
});
