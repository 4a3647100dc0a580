/*
 * Registers pictures of the transaction screens, each by a name and the steps that lead to the
 * view. Those made with fromDetail first create the usual purchase and open it, then take one more
 * action. The others start from the list or from a transaction already in it. Where the last step
 * sets off work, a closing wait keeps the picture from being taken too early.
 */
import { expect } from '../testing/fixtures.ts';
import { picture } from '../testing/picture.ts';
import { RECEIPT, transactionDetail } from './transactionDetail.helpers.ts';

type Detail = ReturnType<typeof transactionDetail>;

/** A picture that starts from the detail screen of the usual purchase. */
const fromDetail = (name: string, show: (detail: Detail) => Promise<unknown>) =>
  picture(name, async ({ app, page }) => {
    const detail = transactionDetail(page, app);
    // The purchase must exist before `open`, which searches the list for it.
    await detail.create();
    await detail.open();
    await show(detail);
  });

// With an empty search, `open` enters the first row of the list, so nothing has to be created.
picture('transaction-synced', ({ app, page }) => transactionDetail(page, app).open(''));

picture('transaction-explanation', async ({ app, page }) => {
  const detail = transactionDetail(page, app);
  await detail.open('');
  await page.getByRole('link', { name: /^Original statement/ }).click();
});

picture('transaction-add', async ({ app, page }) => {
  const { button, amount } = transactionDetail(page, app);
  await app.open('/transactions');
  await button('Add transaction').click();
  await amount.fill('12.50');
  // The new balance appears in answer to the amount, and the picture should include it.
  await page.getByText('New Balance').waitFor();
});

picture('transaction-add-suggestions', async ({ app, page }) => {
  await app.open('/transactions');
  await transactionDetail(page, app).button('Add transaction').click();
  await page.getByRole('textbox', { name: 'Merchant' }).fill('ar');
});

fromDetail('transaction-amount', ({ amount }) => amount.click());

fromDetail('transaction-merchant', ({ row }) => row('Merchant').click());

fromDetail('transaction-category', ({ row }) => row('Category').click());

fromDetail('transaction-tags', ({ row }) => row('Tags').click());

fromDetail('transaction-attachments', async ({ attach, button }) => {
  await attach(RECEIPT);
  // Waits for the attachment to become usable, so that the picture does not catch it halfway.
  await expect(button(/^tax-forms/)).toBeEnabled();
  // Brings the lower end of the screen, with the attachment, into view.
  await button('Delete transaction').scrollIntoViewIfNeeded();
});

fromDetail('transaction-attachment-viewer', async ({ attach, button }) => {
  await attach(RECEIPT);
  await button(/^tax-forms/).click();
});

fromDetail('transaction-split-editor', async ({ button }) => {
  await button('Split').click();
  await button('Add split').click();
});

fromDetail('transaction-split-form', async ({ button, addSplit }) => {
  await button('Split').click();
  // 50.00 and the remaining 34.32 make up the whole purchase, so the form is shown complete.
  await addSplit('50.00', 'Gifts');
  await addSplit();
});

fromDetail('transaction-split-original', async ({ button, addSplit }) => {
  await button('Split').click();
  await addSplit('50.00', 'Gifts');
  await addSplit();
  await button('Split into 2 transactions').click();
  // This button shows that the split went through and that the original is on the screen again.
  await button('Edit splits').waitFor();
});
