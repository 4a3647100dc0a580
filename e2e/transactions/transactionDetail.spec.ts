/*
 * Tests adding, editing, splitting, attaching to and deleting a transaction, through the screens
 * and against the server. Most tests create a purchase of $84.32 with `detail.create`, enter it
 * with `detail.open`, and then act as a person would. `controls` spoils, slows or counts chosen
 * requests, so the tests can tell what the page shows by itself from what the server confirmed.
 * Restarting and opening again checks what was really kept. Several tests rely on the Wallet
 * account starting at $185.00.
 */
import type { Request } from '@playwright/test';
import { expect, test as base } from '../testing/fixtures.ts';
import { expectAlert, IN_DOUBT } from '../testing/page.ts';
import { RECEIPT, transactionDetail } from './transactionDetail.helpers.ts';

const UPDATE = 'Mobile_UpdateTransactionDetailScreen';
const CHOICE = 'Mobile_UpdateTransactionChoice';
const SPLIT = 'Common_SplitTransactionMutation';
const CREATE = 'Common_CreateTransactionMutation';
const GENERAL_ERROR = 'Sorry, something went wrong';

/**
 * Each test gets its own `detail`, built on the same page and app that the test itself receives.
 */
const test = base.extend<{ detail: ReturnType<typeof transactionDetail> }>({
  detail: ({ page, app }, use) => use(transactionDetail(page, app)),
});

test('every field of a transaction is edited, and stays so', async ({ app, page, controls, detail }) => {
  const { button, row, amount, notes } = detail;
  await detail.create();
  await detail.open();
  await app.expectAccessible();

  await amount.fill('');
  await amount.press('Enter');
  // An emptied amount is not taken as zero: the old value returns.
  await expect(amount).toHaveValue(/\$84\.32$/);
  await amount.fill('90.10');
  // The sign is changed while the amount is still being edited, and one Enter saves both.
  await page.getByRole('radio', { name: 'Credit' }).click();
  await amount.press('Enter');
  await detail.chooseCategory('Gifts');
  await row('Owner').click();
  await page.getByRole('radio', { name: /Sam/ }).click();
  await row('Business').click();
  await page.getByRole('radio', { name: /Morgan/ }).click();
  await row('Tags').click();
  await page.getByRole('checkbox', { name: 'Vacation' }).click();
  await button('Done').click();
  await button('Mark as needs review').click();
  await row('Needs review by').click();
  await page.getByRole('radio', { name: /Alex/ }).click();
  await expect(row('Needs review by')).toContainText('Alex');
  // Left with the note still being typed.
  await notes.fill('Returned the lamp');
  await page.goBack();
  // The list must show the new sign, amount and note before any restart. The search for Aspen
  // still holds, so there is a single row to check.
  await expect(detail.rows).toHaveAccessibleName(/\+\$90\.10.*notes/);
  // Polled, because the note is sent on leaving the screen and its request may come a moment
  // later.
  await expect.poll(() => controls.requests(UPDATE)).toHaveLength(6);

  await app.restart();
  await detail.open();
  await expect(amount).toHaveValue('+$90.10');
  await expect(row('Category')).toContainText('Gifts');
  await expect(row('Owner')).toContainText('Sam');
  await expect(row('Business')).toContainText('Morgan Design Studio');
  await expect(row('Tags')).toHaveAccessibleName('Tags: Vacation');
  await expect(notes).toHaveValue('Returned the lamp');

  await button('Mark as reviewed').click();
  await expect(page.getByText(/^Reviewed by Alex on /)).toBeVisible();
  await expect(row('Needs review by')).toBeHidden();
  await page.getByRole('switch', { name: 'Hide transaction' }).click();
  await button('Back').click();
  // The search still asks for Aspen, so a hidden transaction leaves the list empty.
  await expect(detail.rows).toHaveCount(0);
});

test('an edit shows at once, and comes back with a word when it is not saved', async ({
  page,
  controls,
  allowConsoleError,
  detail,
}) => {
  allowConsoleError(/500/);
  await detail.create();
  await detail.open();

  await controls.refuse(UPDATE, { message: 'This month is closed.' });
  await detail.amount.fill('1.00');
  // Typing a plus turns the debit into a credit at once, before anything is sent.
  await detail.amount.press('+');
  await expect(detail.amount).toHaveValue('+$1.00');
  await detail.amount.press('Enter');
  await expectAlert(page, 'This month is closed.');
  // Both halves of the edit are taken back: the figure and the sign.
  await expect(detail.amount).toHaveValue('$84.32');

  const hide = page.getByRole('switch', { name: 'Hide transaction' });
  await controls.fail(UPDATE);
  await hide.click();
  await expectAlert(page, IN_DOUBT);
  await expect(hide).not.toBeChecked();

  const unsaved = page.getByText('This note may not be saved yet.');
  await controls.fail(UPDATE);
  await detail.notes.fill('Returned the lamp');
  await detail.notes.blur();
  await expectAlert(page, IN_DOUBT);
  await expect(unsaved).toBeVisible();
  // Other fields return to the old value, but a typed note stays, since going back would lose the
  // person's words.
  await expect(detail.notes).toHaveValue('Returned the lamp');
  // Entering and leaving the field is enough to try again, with no change to the text.
  await detail.notes.focus();
  await detail.notes.blur();
  await expect(unsaved).toBeHidden();
  await expect(detail.notes).toHaveValue('Returned the lamp');

  // With the answer held for a minute, Sam can only be shown by the page itself.
  await controls.delay(UPDATE, 60_000);
  await detail.row('Owner').click();
  await page.getByRole('radio', { name: /Sam/ }).click();
  await expect(detail.row('Owner')).toContainText('Sam');
});

test('of two quick edits the last one stays, however slow the first', async ({ app, page, controls, detail }) => {
  await detail.create();
  await detail.open();
  // A request without a body gives no text, and counts as no update.
  const isUpdate = (request: Request) => request.postData()?.includes(UPDATE) ?? false;
  let answers = 0;
  // Counts answers and not requests, because the harm of a late answer comes when it arrives.
  page.on('response', (response) => (answers += Number(isUpdate(response.request()))));
  async function edit(dollars: string) {
    await detail.amount.fill(dollars);
    await detail.amount.press('Enter');
  }

  await controls.delay(UPDATE, 3000);
  // Until the first is sent, the second would take its place.
  await Promise.all([page.waitForRequest(isUpdate), edit('1.00')]);
  await edit('2.00');
  // Checked only after both answers: the slow one for 1.00 must have had its chance to overwrite
  // the 2.00.
  await expect.poll(() => answers).toBe(2);
  await expect(detail.amount).toHaveValue('$2.00');

  // Opened afresh, the amount shows that the server too kept the later edit.
  await app.restart();
  await detail.open();
  await expect(detail.amount).toHaveValue('$2.00');
});

test('a double click on the amount leaves a debit a debit', async ({ page, detail }) => {
  await detail.create();
  await detail.open();
  const { width = 0, height = 0 } = (await detail.amount.boundingBox()) ?? {};
  // The point lies 30 pixels right of the middle. Each press lasts 50 milliseconds, which gives
  // the page time to change under the pointer between press and release.
  await detail.amount.dblclick({ position: { x: width / 2 + 30, y: height / 2 }, delay: 50 });
  await expect(page.getByRole('radio', { name: 'Debit' })).toBeChecked();
});

test('a transaction is added once, with its tags, and moves a manual balance', async ({
  app,
  page,
  controls,
  allowConsoleError,
  detail,
}) => {
  allowConsoleError(/500/);
  const { button, row } = detail;
  // Asks the server and not the screen. Without a Wallet the result is undefined, which fails the
  // comparison.
  const readBalance = async () => {
    const { accounts } = await app.graphql<{ accounts: { displayName: string; displayBalance: number }[] }>(
      '{ accounts { displayName displayBalance } }',
    );
    return accounts.find(({ displayName }) => displayName === 'Wallet')?.displayBalance;
  };
  await app.open('/transactions');
  await button('Add transaction').click();
  // The form opens ready for typing, and the keys that follow rely on that.
  await expect(detail.amount).toBeFocused();
  await detail.amount.pressSequentially('25');
  // The account that a purchase was last entered for by hand.
  await expect(row('Account')).toContainText('Wallet');
  // The form's button differs from the list's "Add transaction" only in its capital T.
  await button('Add Transaction').click();
  // The list fixes number and order: both empty fields complain at once, and nothing else does.
  await expect(page.getByRole('alert')).toHaveText([/^Merchant/, /^Category/]);

  await page.getByRole('textbox', { name: 'Merchant' }).fill('Aspen Market');
  // 185.00 less 25.00.
  await expect(page.getByText('New Balance: $160.00')).toBeVisible();
  await detail.chooseCategory('Groceries');
  await row('Tags').click();
  await page.getByRole('checkbox', { name: 'Vacation' }).click();
  await button('Done').click();
  await expect(row('Tags')).toHaveAccessibleName('Tags: Vacation');
  await app.expectAccessible();

  // Three troubles in a row, with the form kept filled in between: a failure gives a general
  // alert, a refusal that names a field appears as that field's message, and the third strikes
  // after the transaction exists.
  await controls.fail(CREATE);
  await button('Add Transaction').click();
  await expectAlert(page, IN_DOUBT);
  await controls.refuse(CREATE, { field: 'merchantName', message: 'Too long a name.' });
  await button('Add Transaction').click();
  await expect(page.getByRole('alert')).toHaveText('Too long a name.');
  // The delay leaves the creation under way while the second click of the double click arrives.
  await controls.delay(CREATE, 500);
  // Tags are saved by a request of their own after the creation. When that one fails, the button
  // offers to save the tags alone, so that trying again does not add the purchase twice.
  await controls.fail('Mobile_SetTransactionTags');
  await button('Add Transaction').dblclick();
  await expectAlert(page, IN_DOUBT);
  await button('Save Tags').click();

  // The check needs exactly one matching row, so a second purchase would fail it.
  await expect(detail.rows.filter({ hasText: 'Aspen Market' })).toHaveAccessibleName(/\$25\.00.*Vacation/);
  await app.restart();
  // One purchase of 25 was taken off 185; two would leave 135.
  expect(await readBalance()).toBe(160);
});

test('two equal purchases whose answers are lost are added once each, however often the button is pressed', async ({
  app,
  page,
  allowConsoleError,
  detail,
}) => {
  // A cut connection is reported in the console, and here it is expected.
  allowConsoleError(/ERR_CONNECTION_RESET/);
  let answersToCut = 2;
  await page.route('**/graphql', async (route) => {
    // Once two answers are cut, or for other requests, the route steps aside and lets the request
    // go on.
    if (answersToCut === 0 || !route.request().postData()?.includes(CREATE)) return route.fallback();
    answersToCut--;
    // The request does reach the server and is carried out. Only the answer is withheld, so the
    // page cannot know whether the purchase was added.
    await route.fetch();
    return route.abort('connectionreset');
  });
  async function enterPurchase() {
    await detail.button('Add transaction').click();
    await detail.amount.fill('25.00');
    await page.getByRole('textbox', { name: 'Merchant' }).fill('Aspen Market');
    await expect(detail.row('Account')).toContainText('Wallet');
    await detail.chooseCategory('Groceries');
    await detail.button('Add Transaction').click();
    await expectAlert(page, IN_DOUBT);
  }

  await app.open('/transactions');
  await enterPurchase();
  // The first form is left with its outcome unknown. The second purchase has the same content but
  // is a new one, and must not be mistaken for a repeat.
  await page.goBack();
  await expect(detail.amount).toBeHidden();
  await enterPurchase();
  // This press repeats the second purchase, which the server already has, so it must not add a
  // third.
  await detail.button('Add Transaction').click();
  await expect(detail.rows.filter({ hasText: 'Aspen Market' })).toHaveCount(2);
  const { accounts } = await app.graphql<{ accounts: { displayName: string; displayBalance: number }[] }>(
    '{ accounts { displayName displayBalance } }',
  );
  // 185 less two times 25; a third purchase would leave 110.
  expect(accounts.find(({ displayName }) => displayName === 'Wallet')?.displayBalance).toBe(135);
});

test('a manual balance follows the transaction that moved it', async ({ app, page, detail }) => {
  const { button, row, rows, amount, alert } = detail;
  // The same sum may stand in several places, some of them out of sight, so the first visible one
  // counts.
  const expectBalance = (dollars: string) =>
    expect(page.getByText(dollars, { exact: true }).filter({ visible: true }).first()).toBeVisible();
  await app.open('/transactions');
  await button('Add transaction').click();
  await amount.fill('25.00');
  await page.getByRole('textbox', { name: 'Merchant' }).fill('Aspen Market');
  await expect(row('Account')).toContainText('Wallet');
  await detail.chooseCategory('Groceries');
  await button('Add Transaction').click();
  await expect(amount).toBeHidden();

  await app.open('/accounts');
  await button(/Wallet/).click();
  // 185 less 25.
  await expectBalance('$160.00');
  await rows.filter({ hasText: 'Aspen Market' }).click();
  await amount.fill('40.00');
  await amount.press('Enter');
  await button('Back').click();
  // The change from 25 to 40 takes off another 15, not another 40.
  await expectBalance('$145.00');

  await rows.filter({ hasText: 'Aspen Market' }).click();
  await button('Delete transaction').click();
  await alert.getByRole('button', { name: 'Delete' }).click();
  // Deleting gives back the full 40 and so restores the starting balance.
  await expectBalance('$185.00');
});

test('an account of holdings is promised no new balance', async ({ app, page, detail }) => {
  // Made through GraphQL, since the test is about choosing such an account and not about creating
  // it.
  await app.graphql(
    'mutation ($input: CreateManualInvestmentsAccountInput!) { createManualInvestmentsAccount(input: $input) { account { id } } }',
    { input: { name: 'Shares', subtype: 'brokerage', manualInvestmentsTrackingMethod: 'holdings' } },
  );
  async function chooseAccount(name: string) {
    await detail.row('Account').click();
    // The name may also stand on the form beneath, so the last match is taken.
    await page.getByText(name, { exact: true }).last().click();
    await expect(detail.row('Account')).toContainText(name);
  }
  const adjustment = page.getByRole('switch', { name: /^Adjust the account balance/ });
  await app.open('/transactions');
  await detail.button('Add transaction').click();
  await chooseAccount('Wallet');
  // Seen once with Wallet, the switch is known to exist under this name. Otherwise its absence
  // below would prove nothing.
  await expect(adjustment).toBeVisible();

  await chooseAccount('Shares');
  await expect(adjustment).toBeHidden();
  await expect(page.getByText('New Balance')).toBeHidden();
});

test('merchants are suggested under their field, clear of the button', async ({ app, page, detail }) => {
  const merchant = page.getByRole('textbox', { name: 'Merchant' });
  const suggestion = page.getByRole('dialog').getByRole('button', { name: 'Little Wren Coffee' });
  await app.open('/transactions');
  await detail.button('Add transaction').click();
  await merchant.fill('wren');
  await expect(suggestion).toBeVisible();
  // A trial click checks that the button is visible, enabled and not covered, but does not press
  // it. Suggestions lying over it would fail here.
  await detail.button('Add Transaction').click({ trial: true });
  await app.expectAccessible();

  // The suggestion can be reached and chosen with the keyboard alone.
  await merchant.press('Tab');
  await page.keyboard.press('Enter');
  await expect(merchant).toHaveValue('Little Wren Coffee');
  await expect(suggestion).toBeHidden();
});

test("a merchant's usual category is suggested, if it has one", async ({ app, page, detail }) => {
  const { accounts } = await app.graphql<{ accounts: { id: string }[] }>('{ accounts { id } }');
  // Created without a category, so that Corner Deli is a known merchant with no usual category.
  await app.graphql(
    'mutation ($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }',
    { input: { merchantName: 'Corner Deli', amount: -5, accountId: accounts[0]?.id } },
  );
  const merchant = page.getByRole('textbox', { name: 'Merchant' });
  await app.open('/transactions');
  await detail.button('Add transaction').click();
  // A suggestion is filled in first, so that the next merchant has something to clear.
  await merchant.fill('Little Wren Coffee');
  await expect(detail.row('Category')).toContainText('Coffee Shops');

  // Waits for this one question among the GraphQL requests. The empty category then counts as the
  // result of the answer and not of the time before it.
  const answer = page.waitForResponse((response) =>
    Boolean(response.request().postData()?.includes('Mobile_GetLatestCategoriesOfMerchant')),
  );
  await merchant.fill('Corner Deli');
  await answer;
  await expect(detail.row('Category')).toContainText('Select category');
});

test('a press on a row both saves the amount and opens the row', async ({ page, detail }) => {
  await detail.create();
  await detail.open();
  await detail.amount.fill('12.00');
  // The press takes the focus from the amount and so saves it. The release comes 100 milliseconds
  // later, when the screen may already have changed, and the row must still count it as a click.
  await detail.row('Date').click({ position: { x: 20, y: 50 }, delay: 100 });
  await expect(page.getByText('Select a date')).toBeVisible();
  await page.keyboard.press('Escape');
  // Closing the date picker shows the amount as saved by the press alone, without an Enter.
  await expect(detail.amount).toHaveValue('$12.00');
});

test('the original of a split keeps its tags, and hands a new merchant on to its parts', async ({
  page,
  controls,
  detail,
}) => {
  const { button, row } = detail;
  await detail.create();
  await detail.open();
  await row('Tags').click();
  await page.getByRole('checkbox', { name: 'Vacation' }).click();
  await button('Done').click();
  await button('Split').click();
  await detail.addSplit('50.00');
  await detail.addSplit();
  await button('Split into 2 transactions').click();
  await expect(button('Edit splits')).toBeVisible();
  // Splitting gives tags no reason to leave the original.
  await expect(row('Tags')).toHaveAccessibleName('Tags: Vacation');

  await row('Merchant').click();
  await page.getByRole('dialog', { name: 'Change Merchant' }).getByRole('searchbox').fill('Birch Market');
  // The refused change leaves the dialog and its search text in place, so the same button can be
  // pressed again.
  await controls.refuse(CHOICE, { message: 'No.' });
  await button(/^Create new merchant/).click();
  await expectAlert(page, GENERAL_ERROR);
  // The slow answer leaves time for the second click, which must not send the change again.
  await controls.delay(CHOICE, 500);
  await button(/^Create new merchant/).dblclick();

  await expect(row('Merchant')).toContainText('Birch Market');
  // Both parts carry the new merchant, though only the original was changed.
  await expect(button(/Birch Market.*\$/)).toHaveCount(2);
  // One refused and one saved; the double click counts once.
  expect(await controls.requests(CHOICE)).toHaveLength(2);
});

test('a transaction is split, its parts are changed, and the split is removed', async ({
  app,
  page,
  controls,
  detail,
}) => {
  const { button, rows } = detail;
  const splitScreen = page.getByRole('dialog', { name: 'Split Transaction' });
  await detail.create();
  await detail.open();
  await button('Split').click();
  // With no parts there is nothing to save.
  await expect(button('Save')).toBeDisabled();
  await detail.addSplit('50.00', 'Gifts');
  // One part is not a split, and 34.32 is still left over.
  await expect(button('Split into 1 transaction')).toBeDisabled();
  await detail.addSplit();
  await app.expectAccessible();

  await controls.refuse(SPLIT, { message: 'Not now.' });
  await button('Split into 2 transactions').click();
  await expectAlert(page, 'Not now.');
  // The parts survive the refusal, so the same press works without entering them again.
  await button('Split into 2 transactions').click();
  await expect(button('Edit splits')).toBeVisible();

  await app.restart();
  await detail.find();
  // In the list the two parts stand in place of the original.
  await expect(rows).toHaveCount(2);
  // 84.32 less 50.00: the part that took what was left.
  await rows.filter({ hasText: '$34.32' }).click();
  await expect(page.getByText(/from Aspen Market on .* with a total of \$84\.32/)).toBeVisible();
  await button('Open splits').click();
  await splitScreen.getByRole('button', { name: /\$34\.32/ }).click();
  // Changes made here are held by the split screen until the split as a whole is saved again.
  await page.getByRole('dialog', { name: 'Edit Split' }).getByRole('textbox', { name: 'Notes' }).fill('Milk');
  await button('Save').click();
  await button('Split into 2 transactions').click();
  // The part on the screen beneath is still the same transaction.
  await expect(splitScreen).toBeHidden();
  await expect(detail.notes).toHaveValue('Milk');

  await button('Open splits').click();
  await controls.refuse(SPLIT, { message: 'Still not.' });
  // Done twice, as the refused attempt leaves the splits and the menu in place.
  const removeAll = async () => {
    await button('More options').click();
    await page.getByRole('menuitem', { name: 'Remove all splits' }).click();
  };
  await removeAll();
  await expectAlert(page, 'Still not.');
  await removeAll();
  // A single row with the full amount: the parts are gone and the original is back.
  await expect(rows).toHaveText([/\$84\.32/]);
});

test('a split is swiped away', async ({ page, detail }) => {
  await detail.create();
  await detail.open();
  await detail.button('Split').click();
  await detail.addSplit('50.00');

  const part = detail.button(/\$50\.00/);
  // Puts the pointer on the middle of the part, where the press begins.
  await part.hover();
  const { y = 0, height = 0 } = (await part.boundingBox()) ?? {};
  await page.mouse.down();
  // Drags left to 20 pixels from the window's edge, in small steps that the page can follow.
  await page.mouse.move(20, y + height / 2, { steps: 10 });
  await page.mouse.up();
  // The swipe uncovers the button; removing the part still takes a press.
  await detail.button('Delete Aspen Market').click();
  // The 50.00 is free again, so the whole amount is left to divide.
  await expect(page.getByRole('dialog').getByRole('status')).toContainText('$84.32');
  await detail.addSplit();
});

test('a photo is attached, viewed and deleted', async ({ app, page, controls, detail }) => {
  const { button, alert } = detail;
  const receipt = button(/^tax-forms/);
  await detail.create();
  await detail.open();

  // One byte more than ten million must already be too large. The content is only zeros, since the
  // size alone decides.
  await detail.attach({ name: 'huge.jpg', mimeType: 'image/jpeg', buffer: Buffer.alloc(10_000_001) });
  await expectAlert(page, 'The file huge.jpg is too large.');
  // The step that ties the file to the transaction is refused, and the photo must then not appear
  // as attached.
  await controls.refuse('Common_AddTransactionAttachment', { message: 'No room.' });
  await detail.attach(RECEIPT);
  await expectAlert(page, 'An error occurred while trying to upload the file.');
  await expect(receipt).toBeHidden();
  await detail.attach(RECEIPT);
  await expect(receipt).toBeEnabled();

  // After the restart the photo has to come from the server, not from the page that sent it.
  await app.restart();
  await detail.open();
  const deleteReceipt = async () => {
    await receipt.click();
    // The picture has to finish loading before the viewer's button is used.
    await expect(page.getByRole('dialog').getByRole('progressbar')).toBeHidden();
    await button('Delete attachment').click();
    await alert.getByRole('button', { name: 'Delete' }).click();
  };
  await controls.refuse('Mobile_DeleteAttachment', { message: 'No.' });
  // The second attempt starts from the receipt again, so a refused deletion must leave it on the
  // detail screen.
  await deleteReceipt();
  await expectAlert(page, GENERAL_ERROR);
  await deleteReceipt();
  await expect(button('Add an attachment')).toBeVisible();
  await expect(receipt).toBeHidden();
});

test('a PDF is handed to the browser, and not to the picture viewer', async ({ app, page, detail }) => {
  // The app's own picker takes only photos.
  const transactionId = await detail.create();
  type Signed = { signed: { info: { path: string; requestParams: { signature: string } } } };
  const { info } = (
    await app.graphql<Signed>(
      'mutation ($transactionId: UUID!) { signed: getTransactionAttachmentUploadInfo(transactionId: $transactionId) { info { path requestParams { signature } } } }',
      { transactionId },
    )
  ).signed;
  const file = { name: 'invoice.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.7\n') };
  // The signed values are sent as form fields beside the file.
  const uploaded = await page.request.post(info.path, { multipart: { file, ...info.requestParams } });
  const { public_id: publicId } = (await uploaded.json()) as { public_id: string };
  await app.graphql(
    'mutation ($input: TransactionAddAttachmentMutationInput!) { addTransactionAttachment(input: $input) { attachment { id } } }',
    { input: { transactionId, publicId, filename: 'invoice', extension: 'pdf', sizeBytes: file.buffer.length } },
  );
  await detail.open();

  // Listens on the whole context and not on this page, since the file may open in another tab.
  const opened = page.context().waitForEvent('response', (response) => response.url().includes('/images/'));
  await detail.button(/^invoice/).click();
  expect((await opened).headers()['content-type']).toBe('application/pdf');
  // The detail screen is still there, and no viewer was opened over it.
  await expect(detail.amount).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a transaction is deleted only after a yes from the person and from the server', async ({
  page,
  controls,
  detail,
}) => {
  const { button, alert } = detail;
  await detail.create();
  await detail.open();

  await controls.refuse('Common_DeleteTransactionMutation', { message: 'It is locked.' });
  await button('Delete transaction').click();
  // The alert's own Delete is the yes from the person; the refusal set up above is the server's
  // no.
  await alert.getByRole('button', { name: 'Delete' }).click();
  await expectAlert(page, 'It is locked.');
  // The refused transaction is still open, so the deletion can be asked for again.
  await button('Delete transaction').click();
  await alert.getByRole('button', { name: 'Delete' }).click();

  await expect(button('Add transaction')).toBeVisible();
  // The list is still searched for Aspen, so no row means that the purchase is gone.
  await expect(detail.rows).toHaveCount(0);
});

test('a transaction that was deleted elsewhere says so', async ({ app, page, detail }) => {
  const id = await detail.create();
  await detail.find();
  // The row must be on the screen before the deletion, so that the page holds a row for something
  // that no longer exists.
  await expect(detail.rows).toHaveCount(1);
  // Sent straight to the server, without the page taking part.
  await app.graphql(`mutation { deleteTransaction(input: { id: "${id}" }) { deleted } }`);

  await detail.rows.click();
  await expect(page.getByText('Transaction not found')).toBeVisible();
  await detail.button('Okay').click();
  await expect(detail.button('Add transaction')).toBeVisible();
});

test('a statement is explained, or the failure is', async ({ page, controls, detail }) => {
  await detail.open('');
  // Refused without end, so that a repeated request cannot succeed and hide the failure.
  await controls.refuse('Mobile_ExplainTransaction', { message: 'No.', times: Infinity });
  await page.getByRole('link', { name: /^Original statement/ }).click();
  await expect(page.getByText('Oops! Failed to generate an explanation.')).toBeVisible();

  await controls.clear();
  // Going back and opening again asks anew, now that nothing is refused.
  await detail.button('Back').click();
  await page.getByRole('link', { name: /^Original statement/ }).click();
  // Either wording will do, as the test takes whichever transaction is first in the list.
  await expect(page.getByText(/earlier transaction|first transaction/)).toBeVisible();
});
