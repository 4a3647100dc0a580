/*
 * Tests that money moved into, out of and on behalf of goals adds up on the pages and on the
 * server. Goals and transactions are prepared with the helpers, the moves are made on the screens,
 * and readHeld then compares the server's figures, including the account's whole balance. The
 * three tests cover single allocations, a whole account given to one goal, and a card purchase
 * that a goal pays for.
 */
import { expect, test } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { addGoal, addTransaction, choose, contribute, getAccount, readHeld } from './goalMoney.helpers.ts';

const SAVINGS = 'Rainy Day Savings';
const STUDIO = 'Studio Checking';

test('money goes into a goal once and out again, and every screen agrees', async ({ app, page, controls }) => {
  const goalId = await addGoal(app, 'Canoe', 1500);
  const { id: accountId } = await getAccount(app, SAVINGS);
  await contribute(app, goalId, accountId, 100);
  await app.open('/goals');
  const tile = page.getByRole('button', { name: /^Canoe/ });
  await expect(tile).toContainText('$100.00');

  await button(page, 'Goal accounts').click();
  await button(page, 'Allocate funds').click();
  // Saving the empty form must explain what is missing instead of sending anything.
  await button(page, 'Save').click();
  await expect(page.getByText('Choose where the money comes from')).toBeVisible();
  await app.expectAccessible();
  await choose(page, 'From', SAVINGS);
  await choose(page, 'To', 'Canoe');
  await page.getByRole('textbox', { name: 'Amount' }).fill('9999999.00');
  await expect(page.getByText('This is more than the account has available')).toBeVisible();
  await page.getByRole('textbox', { name: 'Amount' }).fill('250.00');
  // The delay keeps the first request open while the second click of the double click arrives.
  // Only one may count: 100 and 250 make 350, whereas two would make 600.
  await controls.delay('Common_ContributeToSavingsGoal', 500);
  await button(page, 'Save').dblclick();
  await expect(tile).toContainText('$350.00');
  expect(await readHeld(app, 'Canoe', SAVINGS)).toBe(350);

  await button(page, 'Allocate funds').click();
  await choose(page, 'From', 'Canoe');
  await choose(page, 'To', SAVINGS);
  // One cent more than the 350 the goal holds, which tests the limit itself. Taking out 50.50
  // afterwards leaves 299.50.
  await page.getByRole('textbox', { name: 'Amount' }).fill('350.01');
  await button(page, 'Save').click();
  await expect(page.getByText('This is more than the goal holds in this account')).toBeVisible();
  await page.getByRole('textbox', { name: 'Amount' }).fill('50.50');
  await button(page, 'Save').click();
  await expect(tile).toContainText('$299.50');

  await app.restart();
  await expect(tile).toContainText('$299.50');
  expect(await readHeld(app, 'Canoe', SAVINGS)).toBe(299.5);
});

test('a whole account is given to a goal, and taken out again when it is turned off', async ({ app, page }) => {
  await addGoal(app, 'Canoe');
  const { displayBalance } = await getAccount(app, 'Wallet');
  // The text has no thousands separator, so it fits the page as long as Wallet holds less than
  // $1,000: 86.5 becomes $86.50.
  const balance = `$${displayBalance.toFixed(2)}`;
  await app.open('/goals');
  const tile = page.getByRole('button', { name: /^Canoe/ });

  await button(page, 'Goal accounts').click();
  await button(page, 'Edit accounts').click();
  const wallet = page.getByRole('switch', { name: 'Use Wallet for goals' });
  await wallet.click();
  // Giving the whole account to one goal is a second choice after turning it on, and brings up the
  // button for the linked goal.
  await page.getByRole('group', { name: 'Wallet' }).getByRole('checkbox').click();
  await app.expectAccessible();
  await button(page, 'Linked goal: Select a goal').click();
  await page.getByRole('radio', { name: 'Canoe' }).click();
  await expect(button(page, 'Linked goal: Canoe')).toBeVisible();
  await button(page, 'Done').click();
  await expect(tile).toContainText(balance);
  // The goal must hold exactly the account's balance, not a rounded or partial amount.
  expect(await readHeld(app, 'Canoe', 'Wallet')).toBe(displayBalance);

  await button(page, 'Edit accounts').click();
  await wallet.click();
  // The loss is shown before it is confirmed, so the amount appears here with a minus sign while
  // the account is still on.
  await expect(page.getByText(`-${balance}`)).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Turn off account').click();
  await expect(wallet).not.toBeChecked();
  await button(page, 'Done').click();
  await expect(tile).not.toContainText(balance);

  await app.restart();
  await expect(tile).toContainText('$0.00');
});

test('a purchase on a card is paid from a goal, covered by a transfer, and both are undone', async ({ app, page }) => {
  const goalId = await addGoal(app, 'Canoe', 1500);
  const { id: accountId } = await getAccount(app, STUDIO);
  await contribute(app, goalId, accountId, 300);
  // The card is charged, but the goal's money lies in Studio Checking. That gap is what has to be
  // reconciled later.
  await addTransaction(app, {
    merchantName: 'Paddle Shop',
    amount: -84.32,
    account: 'Travel Card',
    category: 'Shopping',
  });
  // This transfer is larger than the purchase, which shows below that no more than the purchase
  // gets covered.
  await addTransaction(app, { merchantName: 'To the card', amount: -100, account: STUDIO, category: 'Transfer' });

  // Used twice, to link the purchase to the goal and at the end to unlink it.
  const openPurchase = async () => {
    await app.open('/transactions');
    await page.getByRole('searchbox').fill('Paddle');
    await page.getByRole('button', { name: /^Paddle Shop/ }).click();
  };
  await openPurchase();
  // A locator is looked up again at each use, so this one still works after the page has been
  // opened anew.
  const goalRow = page.getByRole('button', { name: /^Spend from goal/ });
  await goalRow.click();
  await page.getByRole('radio', { name: /^Canoe/ }).click();
  await expect(button(page, `Account to reconcile external goal spending: ${STUDIO}`)).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Save').click();
  await expect(goalRow).toContainText('Canoe');
  // 300 less 84.32 leaves 215.68.
  expect(await readHeld(app, 'Canoe', STUDIO)).toBe(215.68);

  await app.open(`/goals/savings/reconciliation/${accountId}`);
  await expect(page.getByText('$0.00 of $84.32 covered')).toBeVisible();
  await page.getByRole('radio', { name: /^To the card/ }).click();
  // The transfer of 100 covers 84.32, the full purchase, and its remaining 15.68 is not counted.
  await expect(page.getByText('$84.32 of $84.32 covered')).toBeVisible();
  await app.expectAccessible();
  await button(page, 'Save').click();
  await expect(page.getByText('$84.32 of $84.32 covered')).toBeHidden();
  // Covering the purchase must not charge the goal a second time, so the amount stays the same.
  expect(await readHeld(app, 'Canoe', STUDIO)).toBe(215.68);

  await app.open('/goals/savings/reconciliation-history');
  await page.getByRole('button', { name: /^Studio Checking.*\$84\.32/ }).click();
  await expect(page.getByRole('button', { name: /^Paddle Shop/ })).toBeVisible();
  await button(page, 'Delete').click();
  // The question opens on top of the details, so the last dialog is the one to confirm.
  await page.getByRole('dialog').last().getByRole('button', { name: 'Delete' }).click();
  // Waits for the list to be back, since the missing entry checked next would also be missing on a
  // page still loading.
  await expect(page.getByText('Filters')).toBeVisible();
  await expect(page.getByRole('button', { name: /\$84\.32/ })).toBeHidden();

  await openPurchase();
  await goalRow.click();
  await page.getByRole('radio', { name: 'No goal' }).click();
  await button(page, 'Save').click();
  await expect(goalRow).toContainText('No goal');
  await app.restart();
  // With the purchase unlinked, its 84.32 returns to the goal: 215.68 becomes 300 again.
  expect(await readHeld(app, 'Canoe', STUDIO)).toBe(300);
});
