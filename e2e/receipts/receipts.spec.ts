/*
 * Drives receipt scanning in a browser, from choosing or sharing drawn pictures to a matched,
 * corrected or deleted receipt, and the setting up of a sender's address. Purchases are made
 * through the API before the upload, so that the reader has something to match or to miss. The
 * amounts on the papers, in the purchases and in the expectations depend on each other and must be
 * changed together. Checks after a restart show what was really kept.
 */
import { expect, test as base } from '../testing/fixtures.ts';
import { button, expectAlert, field } from '../testing/page.ts';
import { drawReceipt, receiptScreens, type PaperReceipt } from './receipts.helpers.ts';

/**
 * Builds the receipt helpers from the same page and app that the test itself uses, for each test
 * that names them.
 */
const test = base.extend<{ receipts: ReturnType<typeof receiptScreens> }>({
  receipts: ({ page, app }, use) => use(receiptScreens(page, app)),
});

/**
 * Without tax the total is 6.40 + 11.25 = 17.65, the price of the purchase made in the first test.
 */
const TEA: PaperReceipt = {
  merchant: 'Juniper Tea House',
  items: [
    ['Oat Biscuits', 6.4],
    ['Green Tea', 11.25],
  ],
};
/**
 * The total is 23.90 + 7.15 + 2.10 = 33.15, which the first test expects both on the row and in
 * the new transaction's form.
 */
const TOOLS: PaperReceipt = {
  merchant: 'Harbor Tools',
  items: [
    ['Claw Hammer', 23.9],
    ['Wood Screws', 7.15],
  ],
  tax: 2.1,
};

test('two receipts are read: one finds its purchase, the other becomes a new transaction', async ({
  app,
  page,
  receipts,
}) => {
  // Has to equal the total of TEA and exist before the upload. No purchase is made for TOOLS,
  // which therefore stays waiting.
  await receipts.buy('Juniper Tea House', 17.65);
  await receipts.open();
  await receipts.pick(TEA, TOOLS);
  await app.expectAccessible();
  await button(page, 'Upload 2 receipts').click();

  await expect(receipts.row(/Juniper Tea House/)).toContainText('Manual transaction created', receipts.whileReading);
  // The status and the amount are separate texts on the row, and its text content joins them
  // without a space.
  await expect(receipts.row(/Harbor Tools/)).toContainText('Waiting for match$33.15', receipts.whileReading);
  await app.expectAccessible();

  await button(page, /^Create transaction/)
    .first()
    .click();
  const form = page.getByRole('dialog', { name: 'Add Transaction' });
  await expect(field(page, 'Amount')).toHaveValue('$33.15');
  await form.getByRole('button', { name: /^Account/ }).click();
  await page.getByText('Joint Checking').last().click();
  await button(page, /^Category/).click();
  await page.getByRole('searchbox').last().fill('Home Improvement');
  await page.getByRole('dialog').last().getByText('Home Improvement').last().click();
  await form.getByRole('button', { name: 'Add Transaction' }).click();
  await expect(receipts.row(/Harbor Tools/)).toContainText('Manual transaction created');

  await app.restart();
  await receipts.row(/Harbor Tools/).click();
  // The note lists the items as quantity, title and price. The pattern ends at 23.9, so a price
  // written as 23.90 would match too.
  await expect(page.getByRole('textbox', { name: 'Notes' })).toHaveValue(/1 x Claw Hammer - 23\.9/);
});

test('a picture that fails is sent again, its receipt corrected by keyboard, and its match found by hand', async ({
  app,
  page,
  controls,
  receipts,
  allowConsoleError,
}) => {
  // Neither name nor amount fits the 33.15 of TOOLS, so the receipt is still unmatched when the
  // search by hand begins.
  await receipts.buy('Somewhere else', 40);
  await receipts.open();
  await receipts.pick(TOOLS);
  // The 503 is provoked on purpose, so its console error is allowed before the upload that causes
  // it.
  allowConsoleError(/503/);
  await controls.fail('Common_StartRetailSync', { status: 503, times: 2 });
  await button(page, 'Upload 1 receipt').click();
  await button(page, 'Try again').click();

  await expect(receipts.row(/Harbor Tools/)).toContainText('Waiting for match', receipts.whileReading);
  await receipts.row(/Harbor Tools/).press('Enter');
  // The tip brings the sum to 33.15 + 6.85 = 40.00. The total is then set to 40.01, a cent away
  // from the purchase of 40, so the two amounts can be told apart at the end.
  await receipts.correct('Tip', '6.85');
  await receipts.correct('Total', '40.01');
  await button(page, /^Claw Hammer/).press('Enter');
  await field(page, 'Item').fill('Framing Hammer');
  await field(page, 'Quantity').fill('2');
  await page.getByRole('dialog').last().getByRole('button', { name: 'Save' }).click();
  // Two hammers at 23.90 each make 47.80.
  await expect(receipts.detail.getByText('$47.80')).toBeVisible();
  await app.expectAccessible();

  await button(page, 'These aren’t US dollars').click();
  // Only an exact match proves that the dollar sign is gone, since a loose one would also find
  // "$47.80".
  await expect(receipts.detail.getByText('47.80', { exact: true })).toBeVisible();
  await button(page, 'They are in dollars').click();
  await expect(receipts.detail.getByText('$47.80')).toBeVisible();

  await button(page, 'Find match').click();
  await page.getByRole('searchbox').fill('Somewhere');
  await page.getByRole('button', { name: /^Somewhere else/ }).click();
  await expect(receipts.detail.getByRole('button', { name: 'View transaction' })).toBeVisible();

  await app.restart();
  // The receipt keeps its corrected total, while the linked transaction keeps the 40.00 it was
  // bought for.
  await expect(receipts.row(/Harbor Tools/)).toContainText('$40.01');
  await receipts.row(/Harbor Tools/).click();
  await expect(field(page, 'Amount')).toHaveValue(/40\.00/);
});

test('a receipt is replaced only by a new picture, and deleted without a question', async ({ page, receipts }) => {
  await receipts.open();
  await button(page, /^Retake/).click();
  // This browser has no camera.
  await expect(page.getByText('No camera found')).toBeVisible();
  await button(page, 'Close').click();
  // Closing the camera without a picture leaves the failed receipt as it was.
  await expect(page.getByText('Unable to scan')).toBeVisible();

  // The first belongs to the receipt above it.
  await button(page, /^Delete receipt/)
    .nth(1)
    .click();
  await expect(page.getByText('Unable to scan')).toBeHidden();
});

test('pictures shared from another app wait for a look, and one alone is read at once', async ({ page, receipts }) => {
  const [tea, tools] = await Promise.all([drawReceipt(TEA), drawReceipt(TOOLS)]);
  // Buffers can't be passed into the page as they are, so each picture crosses over as a base64
  // data URI and is stored there under the key for shared files.
  const share = (...pictures: Buffer[]) =>
    page.evaluate(
      (uris) => {
        const items = uris.map((uri, index) => ({ uri, type: 'image/jpeg', name: `shared-${index}.jpg` }));
        localStorage.setItem('stand-in:shared', JSON.stringify(items));
      },
      pictures.map((picture) => `data:image/jpeg;base64,${picture.toString('base64')}`),
    );

  // Local storage belongs to the origin, so the app has to be open before anything is shared. Each
  // reload then starts the app with the pictures already stored.
  await receipts.open();
  await share(tea, tools);
  await page.reload();
  // Takes away the tools and leaves the tea, the only one to be uploaded.
  await button(page, 'Remove receipt 2').click();
  await button(page, 'Upload 1 receipt').click();
  await expect(receipts.row(/Juniper Tea House/)).toBeVisible(receipts.whileReading);

  // With a single picture there is no upload button to press; the receipt appears after the reload
  // alone.
  await share(tools);
  await page.reload();
  await expect(receipts.row(/Harbor Tools/)).toBeVisible(receipts.whileReading);
});

test('an address is trusted once its code is entered', async ({ app, page, controls }) => {
  await app.open('/settings/scanned-receipts');
  await page.getByRole('switch', { name: 'Add transaction notes' }).click();
  await button(page, 'Add email address').click();
  await field(page, 'Email address').fill('friend@example.org');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Pending - Check your email to verify')).toBeVisible();
  await app.expectAccessible();

  const code = field(page, 'Verification code for friend@example.org');
  await code.fill('000000');
  await page.keyboard.press('Enter');
  // Waits until the refused code is cleared, or the clearing could wipe out the right code filled
  // in next.
  await expect(code).toHaveValue('');
  const [mail] = await controls.mails('friend@example.org');
  await code.fill(mail?.code ?? '');
  await button(page, 'Save').click();
  await expect(code).toBeHidden();

  await app.restart();
  await expect(page.getByRole('switch', { name: 'Add transaction notes' })).toBeChecked();
  await button(page, 'Remove friend@example.org').click();
  await expectAlert(page, 'Remove email address?', 'Remove');
  await expect(page.getByText('friend@example.org')).toBeHidden();
});
