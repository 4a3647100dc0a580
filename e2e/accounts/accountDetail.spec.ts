/*
 * Drives the account detail in a browser: reading it, editing, closing and deleting an account,
 * adding one by hand, and sharing a milestone. Most tests open an account of the sample household
 * by its name and compare what the page shows before and after a step. `controls` makes named
 * GraphQL operations fail or be refused, and moves the clock. Such a failure is set up before the
 * press that sends the operation, and the same press is then repeated to show that the user can go
 * on.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import {
  accountRow,
  chooseFromMenu,
  openAccount,
  openAccountEditor,
  openAccounts,
  openMilestone,
} from './accounts.helpers.ts';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert } from '../testing/page.ts';

const UPDATE = 'Common_UpdateAccount';
/**
 * 31 days, so at least as long as any month.
 */
const MONTH_MS = 31 * 24 * 3_600_000;
const PIXEL = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==';

const textbox = (page: Page, name: string) => page.getByRole('textbox', { name });
/**
 * Takes the last one in the document, since Playwright refuses to read from a locator that matches
 * several elements.
 */
const balance = (page: Page) => page.getByTestId('balance-header').last();
const editor = (page: Page) => page.getByRole('dialog', { name: 'Edit Account' });

test.describe('the detail', () => {
  test("shows the row's balance, past ones under the finger, and the transactions", async ({ page, app }) => {
    await openAccount(page, app, 'Travel Card');
    await expect(page.getByRole('meter', { name: 'Credit utilization' })).toBeVisible();
    await expect(page.getByTestId('transactions-summary')).toContainText('transactions');
    await page.getByRole('radio', { name: '1Y' }).click();
    const chart = page.getByRole('slider');
    // Any number from 360 to 369 will do, so a year of days passes and a shorter period doesn't.
    await expect(chart).toHaveAttribute('aria-valuemax', /^36\d$/);
    await app.expectAccessible();
    const current = await balance(page).innerText();

    // Matches "Sep 1 - Oct 1" as well as "Sep 1 ’25 - Sep 1 ’26", with the curly apostrophe that
    // the page writes.
    const readPeriod = page.getByText(/^\w{3} \d+( ’\d\d)? - \w{3} \d+( ’\d\d)?$/);
    await chart.hover();
    await expect(readPeriod).toBeVisible();
    await expect(balance(page)).not.toHaveText(current);
    // Leaving the chart has to bring back today's balance, not keep the last one pointed at.
    await page.mouse.move(0, 0);
    await expect(balance(page)).toHaveText(current);

    await chart.hover();
    await page.mouse.down();
    // The box can't be null here, as hovering has just needed the chart to be visible. Its top is
    // what the two moves below are measured from: 95 pixels under it, then 30 above it.
    const { y } = (await chart.boundingBox())!;
    await page.mouse.move(100, y + 95, { steps: 5 });
    // A drag goes on above the chart.
    await page.mouse.move(120, y - 30, { steps: 5 });
    await expect(readPeriod).toBeVisible();
    // Only letting go ends the reading, though the pointer had left the chart before.
    await page.mouse.up();
    await expect(balance(page)).toHaveText(current);

    await button(page, 'Back').click();
    await expect(page.getByRole('heading', { name: 'Summary' })).toBeHidden();
    // The row in the list must show the very text that the detail did.
    await expect(page.getByText(current, { exact: true }).first()).toBeVisible();
  });

  test('can still be left after the appearance has changed', async ({ page, app }) => {
    await openAccount(page, app, 'Wallet');
    const inkOf = () => balance(page).evaluate((text) => getComputedStyle(text).color);
    const lightInk = await inkOf();
    await page.emulateMedia({ colorScheme: 'dark' });
    // Polls, because the new colours may come a moment after the media setting changes.
    await expect.poll(inkOf).not.toBe(lightInk);
    await button(page, 'Back').click();
    await expect(page.getByRole('heading', { name: 'Summary' })).toBeHidden();
  });

  test('refreshes the account, and tells of a refusal', async ({ page, app, controls }) => {
    await openAccount(page, app, 'Joint Checking');
    // Holds for one call: the next refresh goes through without anything being lifted.
    await controls.refuse('Common_ForceRefreshAccount', { message: 'The bank is closed.' });
    await chooseFromMenu(page, 'Refresh account');
    await expect(page.getByText('The bank is closed.')).toBeVisible();

    const count = page.getByTestId('transactions-summary');
    const before = await count.innerText();
    // Its bank has told of all that there is until today.
    await controls.advanceClock(MONTH_MS);
    await chooseFromMenu(page, 'Refresh account');
    // Seen first and gone afterwards: checking only that it is hidden would pass before the
    // refresh had even begun.
    await expect(page.getByText('Getting the latest')).toBeVisible();
    await expect(page.getByText('Getting the latest')).toBeHidden();
    // `before` was read as inner text, so this compares inner text too. Against the raw text
    // content, a mere difference in spacing could pass as a change.
    await expect(count).not.toHaveText(before, { useInnerText: true });

    // No time has passed since the last refresh, which is what gets this one turned down.
    await chooseFromMenu(page, 'Refresh account');
    await expect(page.getByText('You’ve recently refreshed this account')).toBeVisible();
  });

  test('does not call a refresh that failed a success', async ({ page, app }) => {
    // Nothing is made to fail here: in the sample household, this account's refresh doesn't
    // succeed by itself.
    await openAccount(page, app, 'Car Loan');
    await chooseFromMenu(page, 'Refresh account');
    await expect(page.getByText("We couldn't refresh this account")).toBeVisible();
    await expect(button(page, 'Update now')).toBeVisible();
  });

  test('lists the transactions of an investment account under its holdings', async ({ page, app }) => {
    // Ids aren't known beforehand, so the account is looked up by its subtype. The fee is added
    // before the page opens, so that the first load already has it.
    const { accounts } = await app.graphql<{ accounts: { id: string }[] }>(
      '{ accounts(filters: { accountSubtype: "brokerage" }) { id } }',
    );
    await app.graphql(
      'mutation Add($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }',
      { input: { accountId: accounts[0]?.id, amount: -4.95, merchantName: 'Trading Fee' } },
    );
    await openAccount(page, app, 'Joint Brokerage');
    await expect(button(page, /^VTI /)).toBeVisible();
    await page.getByTestId('transactions-summary').scrollIntoViewIfNeeded();
    await expect(button(page, /^Trading Fee/)).toBeVisible();
  });

  test('can be tried again when it or its chart fails to load', async ({ page, app, controls, allowConsoleError }) => {
    allowConsoleError(/500/);
    await openAccounts(page, app);
    // Both have to be set before the row is pressed, since that starts the loading. The error for
    // the whole detail comes first, and the chart's own shows only once that is overcome.
    await controls.fail('Mobile_GetAccountDetailScreen', { times: 2 });
    await controls.fail('Mobile_GetAggregateSnapshots', { times: 2 });
    await accountRow(page, 'Wallet').click();
    await button(page, 'Try again').click();
    await expect(page.getByText("We couldn't load this chart")).toBeVisible();
    await button(page, 'Try again').click();
    await expect(page.getByRole('slider')).toBeVisible();
  });
});

test.describe('editing', () => {
  test('saves what was changed, and stays when that is refused', async ({ page, app, controls }) => {
    await openAccount(page, app, 'Wallet');
    await openAccountEditor(page);
    await app.expectAccessible();
    await textbox(page, 'Name').fill('Loan from Jo');
    await textbox(page, 'Balance').fill('250.00');
    await button(page, /^Counts as/).click();
    await page.getByRole('radio', { name: 'Liability' }).click();
    // An account that becomes a liability needs a type of that side, so saving is held back until
    // one is chosen below.
    await button(page, 'Save').click();
    await expect(page.getByText('This field is required')).toBeVisible();

    await button(page, /^Type/).click();
    await page.getByRole('radio', { name: 'Student' }).click();
    await textbox(page, 'Interest rate').fill('4.125');
    await button(page, /^Owner/).click();
    await page.getByRole('radio', { name: /Sam/ }).click();
    // Refused by the server this time, with the field named. The editor stays open with what was
    // typed, so that pressing Save again is enough.
    await controls.refuse(UPDATE, { message: 'That name is taken.', field: 'name' });
    await button(page, 'Save').click();
    await expect(page.getByText('That name is taken.')).toBeVisible();
    await button(page, 'Save').click();
    await expect(page.getByRole('heading', { name: 'Loan from Jo' })).toBeVisible();
    await expect(balance(page)).toHaveText('$250.00');

    await button(page, 'Back').click();
    // Starts afresh, so that the values below come from what was saved and not from what the page
    // still held. The rate keeps its three decimals and gains a percent sign.
    await app.restart();
    await page.getByRole('tab', { name: 'Accounts' }).click();
    await accountRow(page, 'Loan from Jo').click();
    await openAccountEditor(page);
    await expect(textbox(page, 'Interest rate')).toHaveValue('4.125%');
    await expect(button(page, /^Owner.*Sam/)).toBeVisible();
  });

  test('previews an inverted balance, and changes the logo', async ({ page, app }) => {
    await openAccount(page, app, 'Rainy Day Savings');
    // Waits for the detail to load, as the balance is read right after. Putting a minus before it
    // gives the inverted one only because these savings are above zero.
    await expect(page.getByRole('slider')).toBeVisible();
    const inverted = `-${await balance(page).innerText()}`;
    await openAccountEditor(page);
    await page.getByRole('switch', { name: 'Invert balance' }).click();
    // Looked for in the dialog alone, so that a balance on the page behind can't satisfy it.
    await expect(editor(page).getByText(inverted)).toBeVisible();

    const logo = button(page, 'Change logo').locator('img').last();
    const original = (await logo.getAttribute('src'))!;
    await button(page, 'Change logo').click();
    // Begins to wait before the press and is awaited after it; the other way round, the event
    // could be missed.
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Select existing photo...').click();
    await (await chooser).setFiles({ name: 'logo.png', mimeType: 'image/png', buffer: Buffer.from(PIXEL, 'base64') });
    await expect(logo).not.toHaveAttribute('src', original);
    await button(page, 'Change logo').click();
    await button(page, 'Remove logo').click();
    // Removing the chosen picture brings back the logo from before, not an empty place. The
    // locator looks the image up anew for each check.
    await expect(logo).toHaveAttribute('src', original);

    await button(page, 'Save').click();
    await expect(balance(page)).toHaveText(inverted);
  });

  test('closes an account and reopens it', async ({ page, app, controls, allowConsoleError }) => {
    allowConsoleError(/500/);
    await openAccount(page, app, 'Family Car');
    await expect(page.getByRole('slider')).toBeVisible();
    // Kept for the end: closing sets the balance to $0.00, and reopening must restore this very
    // amount.
    const value = await balance(page).innerText();
    await openAccountEditor(page);
    await button(page, 'Close account').click();
    await button(page, 'Next').click();
    await app.expectAccessible();
    await controls.fail(UPDATE);
    await button(page, 'Close').click();
    // Any message will do, as long as there is one. The second press then goes through, since the
    // failure was for one call.
    await expectAlert(page, /./);
    await button(page, 'Close').click();
    await expect(page.getByText(/This account was closed on/)).toBeVisible();
    await expect(balance(page)).toHaveText('$0.00');

    await openAccountEditor(page);
    await button(page, 'Reopen account').click();
    await expect(editor(page)).toBeHidden();
    await expect(balance(page)).toHaveText(value);
  });
});

test.describe('a household without accounts', () => {
  test.use({ householdOptions: { sample: false } });

  // Stops after the name, because what follows depends on the type: a card asks for its balance,
  // while an account tracked by holdings has none to fill in.
  async function startAdding(page: Page, type: string, name: string) {
    await button(page, 'Link account').click();
    await button(page, 'Add manual account').click();
    await button(page, type).click();
    await textbox(page, 'Name').fill(name);
  }

  test('adds one, and is empty again after deleting it', async ({ page, app, controls }) => {
    await app.open('/accounts');
    await startAdding(page, 'Credit Cards', 'Store Card');
    await textbox(page, 'Balance').fill('120.50');
    await app.expectAccessible();
    await controls.refuse('Mobile_CreateManualAccount', { message: 'Not now.' });
    await button(page, 'Add account').last().click();
    await expectAlert(page, 'Not now.');
    await button(page, 'Add account').last().click();
    // What is owed is typed without a sign and shown as negative: 120.50 becomes -$120.50.
    await expect(balance(page)).toHaveText('-$120.50');

    await app.restart();
    await page.getByRole('tab', { name: 'Accounts' }).click();
    await accountRow(page, 'Store Card').click();
    await button(page, 'Set credit limit').click();
    await textbox(page, 'Credit limit').fill('1000.00');
    await button(page, 'Save').click();
    // What is left of the limit: 1000.00 - 120.50 = 879.50.
    await expect(page.getByText('$879.50')).toBeVisible();

    await chooseFromMenu(page, 'Edit account');
    await controls.refuse('Common_DeleteAccount', { message: 'Not yet.' });
    await button(page, 'Delete account').click();
    // The third argument names the button to press in the alert. The refusal comes as a second
    // alert after it, and the next try has to be confirmed again.
    await expectAlert(page, 'Delete Store Card?', 'Delete');
    await expectAlert(page, 'Not yet.');
    await button(page, 'Delete account').click();
    await expectAlert(page, 'Delete Store Card?', 'Delete');
    await expect(page.getByText('See everything you own and owe in one place')).toBeVisible();
    await expect(button(page, 'Link account')).toBeVisible();
  });

  test('goes on to the search for an account that is tracked by its holdings', async ({ page, app }) => {
    await app.open('/accounts');
    await startAdding(page, 'Investments', 'Shares');
    await expect(textbox(page, 'Balance')).toBeHidden();
    await button(page, 'Add holding').click();
    await page.getByRole('searchbox').fill('VTI');
    await expect(button(page, /VTI/)).toBeVisible();
    // The search is left without choosing anything, and still the account is in the list: it was
    // made before the search opened.
    await button(page, 'Close').click();
    await accountRow(page, 'Shares').click();
    await expect(button(page, 'Add holding')).toBeVisible();
  });
});

test('a milestone is shared as a picture', async ({ page, app }, testInfo) => {
  await openMilestone(app);
  await expect(page.getByRole('heading', { name: /just crossed \$/ })).toBeVisible();
  // With amounts hidden, the heading may not give the sum away, so its wording changes altogether.
  await page.getByRole('switch', { name: 'Hide dollar amounts' }).click();
  await expect(page.getByRole('heading', { name: /all time high/ })).toBeVisible();

  // Waits from before the press, so that a quick download isn't missed.
  const download = page.waitForEvent('download');
  await button(page, 'Share').click();
  const path = testInfo.outputPath((await download).suggestedFilename());
  await (await download).saveAs(path);
  const png = await readFile(path);
  // A PNG has its width at byte 16 and its height at byte 20, both big-endian. Only their ratio is
  // checked, to within 0.005 of about 0.717, so a picture of 806 by 1124 pixels passes like one of
  // 403 by 562.
  expect(png.readUInt32BE(16) / png.readUInt32BE(20)).toBeCloseTo(403 / 562, 2);

  await button(page, 'Done').click();
  await expect(page.getByRole('dialog')).toBeHidden();
});
