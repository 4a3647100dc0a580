/*
 * Brings the business screens into view for five pictures: the list, the form, the setup guide and
 * the two bulk editors for accounts. The first three start from the business settings, the bulk
 * editors from the menu of the accounts page. Each ends by waiting for something on the target
 * screen.
 */
import { chooseFromMenu, openAccounts } from '../accounts/accounts.helpers.ts';
import { picture } from '../testing/picture.ts';

picture('businesses', async ({ app, page }) => {
  await app.open('/settings/businesses');
  await page.getByText('Morgan Design Studio').waitFor();
});

picture('business-form', async ({ app, page }) => {
  await app.open('/settings/businesses');
  await page.getByRole('button', { name: 'Edit Morgan Design Studio' }).click();
  await page.getByRole('button', { name: 'Save business' }).waitFor();
});

picture('business-set-up', async ({ app, page }) => {
  await app.open('/settings/businesses');
  await page.getByRole('link', { name: 'setup guide' }).click();
  await page.getByRole('button', { name: 'Done' }).waitFor();
});

picture('businesses-in-bulk', async ({ app, page }) => {
  await openAccounts(page, app);
  await chooseFromMenu(page, 'Edit businesses');
  // Several accounts may belong to the household, and a wait on more than one match would throw,
  // hence the first.
  await page
    .getByRole('button', { name: /: Household$/ })
    .first()
    .waitFor();
});

picture('owners-in-bulk', async ({ app, page }) => {
  await openAccounts(page, app);
  await chooseFromMenu(page, 'Edit owners');
  await page.getByRole('radiogroup').first().waitFor();
});
