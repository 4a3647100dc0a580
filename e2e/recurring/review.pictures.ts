/*
 * Registers pictures of the recurring review, the search for a merchant to add, and bill sync when
 * connected, refused or explained. Each scene opens its address directly and waits for something
 * that appears only once the content is there.
 */
import { button } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';

picture('recurring-review', async ({ page, app }) => {
  await app.open('/recurring/review');
  await page.getByText('Recent transactions', { exact: true }).first().waitFor();
});

picture('recurring-add', async ({ page, app }) => {
  await app.open('/recurring/add');
  await page.getByRole('searchbox').fill('little');
  // Waits for a result of the search, not just for the filled field.
  await button(page, /^Little Wren Coffee/).waitFor();
});

picture('bill-sync', async ({ page, app }) => {
  await app.open('/recurring/bill-sync');
  await button(page, 'Disconnect bill sync').waitFor();
});

picture('bill-sync-refused', async ({ page, app, household, controls }) => {
  // The refusal has to be in place before the page opens and asks for the state.
  await controls.setCreditReport(household.email, {
    status: 'inactive_error',
    errorMessage: 'Manual review required due to delivery issues or fraud alerts',
  });
  await app.open('/recurring/bill-sync');
  await page.getByRole('alert').waitFor();
});

picture('bill-sync-education', async ({ page, app }) => {
  await app.open('/recurring?bte=true');
  await button(page, 'Go to bill sync').waitFor();
});
