/*
 * Registers named pictures of the receipt screens: the list, one receipt, its item and match
 * dialogs, an upload and the settings. Most scenes open the list first, go to the state wanted
 * through the shared helpers, and end by waiting for a text or control of that state.
 */
import { resolve } from 'node:path';
import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';
import { receiptScreens } from './receipts.helpers.ts';

type Receipts = ReturnType<typeof receiptScreens>;

/**
 * The callback gets the receipt helpers but not the page, so a scene that also needs page-wide
 * buttons calls picture directly.
 */
const fromList = (name: string, show: (receipts: Receipts) => Promise<unknown>) =>
  picture(name, async ({ app, page }) => {
    const receipts = receiptScreens(page, app);
    await receipts.open();
    await show(receipts);
  });

fromList('receipts', ({ row }) => row(/Little Wren/).waitFor());

picture('receipts-empty', ({ app, page }) => receiptScreens(page, app).open(), { sample: false });

fromList('receipt-detail', async ({ row, detail }) => {
  await row(/Little Wren/).click();
  await detail.getByText('Almond Croissant').waitFor();
});

picture('receipt-item', async ({ app, page }) => {
  const receipts = receiptScreens(page, app);
  await receipts.open();
  await receipts.row(/Little Wren/).click();
  await button(page, /^Almond Croissant/).click();
});

picture('receipt-match', async ({ app, page }) => {
  const receipts = receiptScreens(page, app);
  await receipts.open();
  await receipts.row(/Little Wren/).click();
  await button(page, 'Find match').click();
  await page.getByRole('searchbox').waitFor();
});

// The sample paths resolve against the working directory of the process.
fromList('receipt-upload', (receipts) =>
  receipts.pickFiles(['barrel', 'kettle', 'wren'].map((name) => resolve(`backend/receipts/sample/${name}.jpg`))),
);

picture('receipt-settings', async ({ app, page }) => {
  await app.open('/settings/scanned-receipts');
  await page.getByText('Trusted senders').waitFor();
});
