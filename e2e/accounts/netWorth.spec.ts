/*
 * Checks that the Accounts tab, the dashboard and an account's own screen agree after each write.
 * openAllScreens visits the screens first and returns expectAgreement, which remembers the last
 * net worth and compares the screens with balances read from the server. Each test then makes one
 * change after another, returning to the Accounts tab and calling that check every time. The order
 * matters, since later changes work on what earlier ones left.
 */
import type { Page } from '@playwright/test';
import { openDashboard } from '../dashboard/dashboard.helpers.ts';
import { investmentsOn } from '../investments/investments.helpers.ts';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';
import { transactionDetail } from '../transactions/transactionDetail.helpers.ts';
import { accountRow, chooseFromMenu, dollars, openAccountEditor, readBalances, sumOf } from './accounts.helpers.ts';

/**
 * The dashboard rounds where the Accounts tab shows cents: 1234.56 is $1,235 there and $1,234.56
 * here.
 */
const wholeDollars = new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD', maximumFractionDigits: 0 });

const goToTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();
/**
 * The same test id serves the net worth and a single account's balance, so the result depends on
 * the screen that is open.
 */
const shownBalance = (page: Page) => page.getByTestId('balance-header').last();

/** Opens every screen first, so that each holds figures that a write makes wrong. Ends on the Accounts tab. */
async function openAllScreens(page: Page, app: App) {
  const { netWorthTitle, investments } = await openDashboard(page, app);
  // Undefined at first, so the opening check passes its poll at once.
  let previous: number | undefined;

  /** Call it on the Accounts tab, after a write that changes the net worth. */
  async function expectAgreement() {
    // Waits until the server's sum has moved. A change that leaves the net worth as it was would
    // therefore time out here.
    await expect.poll(async () => sumOf(await readBalances(app))).not.toBe(previous);
    const accounts = await readBalances(app);
    const netWorth = sumOf(accounts);
    // Accounts excluded from the net worth are left out of their group's sum as well.
    const sumOfGroup = (title: string) => sumOf(accounts.filter(({ type }) => type.display === title));
    previous = netWorth;

    await expect(shownBalance(page)).toHaveText(dollars.format(netWorth));
    for (const title of ['Cash', 'Investments']) {
      // The doubled backslash keeps the dollar sign literal. With a single one, the pattern would
      // treat it as the end of the name.
      await expect(button(page, new RegExp(`^${title} \\$`))).toContainText(dollars.format(sumOfGroup(title)));
    }
    await goToTab(page, 'Dashboard');
    await expect(netWorthTitle).toHaveText(`${wholeDollars.format(netWorth)} net worth`);
    await expect(investments).toContainText(`${wholeDollars.format(sumOfGroup('Investments'))} investments`);
    await goToTab(page, 'Accounts');
  }

  await goToTab(page, 'Accounts');
  await expectAgreement();
  return expectAgreement;
}

test('every screen shows the same amounts after each change to an account', async ({ page, app }) => {
  const expectAgreement = await openAllScreens(page, app);
  // The balance is what the account's own screen should show after the change, which can differ
  // from what the account adds to the net worth.
  async function edit(name: string, change: () => Promise<unknown>, balance: string) {
    await accountRow(page, name).click();
    await openAccountEditor(page);
    await change();
    // The editor has to be gone before the balance and the Back button of the screen below are
    // used.
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(shownBalance(page)).toHaveText(balance);
    await button(page, 'Back').click();
    await expectAgreement();
  }

  await button(page, 'Link account').click();
  await button(page, 'Add manual account').click();
  await button(page, 'Cash').click();
  await field(page, 'Name').fill('Jar');
  await field(page, 'Balance').fill('1000.00');
  await button(page, 'Add account').click();
  await expectAgreement();

  await accountRow(page, 'Jar').click();
  await chooseFromMenu(page, 'Add transaction');
  const transaction = transactionDetail(page, app);
  await transaction.amount.pressSequentially('25');
  await field(page, 'Merchant').fill('Aspen Market');
  await transaction.chooseCategory('Groceries');
  await button(page, 'Add Transaction').click();
  // The transaction is an expense: 1000.00 - 25 = 975.00.
  await expect(shownBalance(page)).toHaveText('$975.00');
  await button(page, 'Back').click();
  await expectAgreement();

  await edit(
    'Jar',
    async () => {
      await field(page, 'Balance').fill('400.00');
      await button(page, 'Save').click();
    },
    '$400.00',
  );
  // The exclusion takes 400 off the net worth, yet the account itself still shows $400.00.
  await edit(
    'Jar',
    async () => {
      await page.getByRole('switch', { name: 'Exclude from net worth' }).click();
      await button(page, 'Save').click();
    },
    '$400.00',
  );
  await edit(
    "Sam's Roth IRA",
    async () => {
      for (const step of ['Close account', 'Next', 'Close']) await button(page, step).click();
    },
    '$0.00',
  );

  await accountRow(page, 'Wallet').click();
  await openAccountEditor(page);
  await button(page, 'Delete account').click();
  await expectAlert(page, 'Delete Wallet?', 'Delete');
  await expect(accountRow(page, 'Wallet')).toHaveCount(0);
  await expectAgreement();
});

test('every screen shows the same amounts after each change to a holding', async ({ page, app }) => {
  const expectAgreement = await openAllScreens(page, app);
  const screen = investmentsOn(page);
  // The write has to end on the account's screen, because the summary and the balance are checked
  // there before going back.
  async function change(write: () => Promise<unknown>) {
    await accountRow(page, 'Joint Brokerage').click();
    await expect(screen.row('VTI')).toBeVisible();
    await write();
    await expect(heading(page, 'Summary')).toBeVisible();
    const account = (await readBalances(app)).find(({ displayName }) => displayName === 'Joint Brokerage');
    // If the account is missing, NaN is formatted as $NaN, which matches no real balance, so the
    // test fails.
    await expect(shownBalance(page)).toHaveText(dollars.format(account?.displayBalance ?? NaN));
    await button(page, 'Back').click();
    await expectAgreement();
  }

  await change(async () => {
    await screen.openSearch();
    await screen.row('KSTL').click();
    await screen.quantity.fill('3');
    await page.getByRole('dialog').getByRole('button', { name: 'Add holding' }).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(screen.row('KSTL')).toContainText('3.00 shares');
  });
  // No button saves the quantity: it is filled in, and going back is enough for the row to show
  // 7.00 shares.
  await change(async () => {
    await screen.row('KSTL').click();
    await screen.quantity.fill('7');
    await button(page, 'Back').click();
    await expect(screen.row('KSTL')).toContainText('7.00 shares');
  });
  await change(async () => {
    await screen.row('KSTL').click();
    await chooseFromMenu(page, 'Delete holding');
    // A row that remains shows that the list is back, so the missing KSTL is not just a list still
    // loading.
    await expect(screen.row('VTI')).toBeVisible();
    await expect(screen.row('KSTL')).toBeHidden();
  });
});
