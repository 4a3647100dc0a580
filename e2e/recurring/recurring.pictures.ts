/*
 * Registers pictures of the recurring screens: the month, the full list, the details of a day, and
 * a household without sample data.
 */
import { picture } from '../testing/picture.ts';
import { daysOf, openLastMonth, openRecurring, options } from './recurring.helpers.ts';

picture('recurring', async ({ page, app }) => {
  await openRecurring(page, app);
});

picture('recurring-list', async ({ page, app }) => {
  await openRecurring(page, app);
  await page.getByRole('radio', { name: 'All Recurring' }).click();
  await options(page, 'Reelhouse').waitFor();
});

picture('recurring-day', async ({ page, app }) => {
  await openRecurring(page, app);
  // The argument is evaluated first, so the calendar has already paged back when its days are
  // looked up.
  await daysOf(page, await openLastMonth(page))
    .last()
    .click();
  await page.getByText('Last transactions').first().waitFor();
});

picture(
  'recurring-empty',
  async ({ page, app }) => {
    await app.open('/recurring');
    await page.getByText('Add account').waitFor();
    // This text only has to be in the document; it need not be visible.
    await page.getByText('Netflix').first().waitFor({ state: 'attached' });
  },
  { sample: false },
);
