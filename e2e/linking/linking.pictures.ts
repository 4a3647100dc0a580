/*
 * Takes pictures of the stages of linking, from the groups of institutions to the finished
 * connection. Each picture ends by waiting for an element that belongs to its stage, so the screen
 * is there before it is captured.
 */
import { picture } from '../testing/picture.ts';
import { bankPage, chooseInstitution, connect, openAddAccount } from './linking.helpers.ts';

picture('linking-groups', ({ page, app }) => openAddAccount(page, app));

picture('linking-group', async ({ page, app }) => {
  await openAddAccount(page, app);
  await page.getByRole('button', { name: /^Banks & credit cards/ }).click();
  await page.getByText('Most popular').waitFor();
});

picture('linking-search', async ({ page, app }) => {
  await openAddAccount(page, app);
  await page.getByRole('searchbox').fill('bank');
  await page.getByRole('button', { name: /^Tidewell/ }).waitFor();
});

picture('linking-fallback', async ({ page, app }) => {
  await openAddAccount(page, app);
  await chooseInstitution(page, 'Tidewell');
  await bankPage(page).getByText('Try a problem').click();
  await bankPage(page).getByRole('button', { name: 'A bank that is down' }).click();
  await bankPage(page).getByRole('button', { name: 'Close' }).last().click();
  // This offer follows once the bank that is down has been closed, and it is what the picture is
  // about.
  await page.getByRole('button', { name: 'Connect using MX' }).waitFor();
});

picture('linking-existing', async ({ page, app }) => {
  await openAddAccount(page, app);
  await chooseInstitution(page, 'Tidewell');
  // Pressed here and not through connect, which would wait for a heading ending in "synced", while
  // this path stops at one beginning with "Existing".
  await bankPage(page)
    .getByRole('button', { name: /^Connect \d/ })
    .click();
  await page.getByRole('heading', { name: /^Existing/ }).waitFor();
});

picture('linking-complete', async ({ page, app }) => {
  await openAddAccount(page, app);
  await chooseInstitution(page, 'Marigold');
  await connect(page);
  await page.getByRole('button', { name: 'Continue' }).waitFor();
});
