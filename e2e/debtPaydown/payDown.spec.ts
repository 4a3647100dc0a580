/*
 * Follows a debt plan through the page, the budget and a restart. The first test is one long
 * story: the interest read at each stage is the yardstick for the next, so its steps cannot be
 * reordered. The second has the server refuse two requests and looks at what the page says then.
 * The third moves between the API and the page, creating a payment over GraphQL, linking it by
 * hand and reading the month's total back from the server.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';

/** A line of the summary, which comes before the charts with some of the same words. */
const row = (page: Page, label: string) => page.getByText(label, { exact: true }).first().locator('..');
/**
 * The name becomes part of a pattern, so it must hold no characters with a meaning in regular
 * expressions.
 */
const planned = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}, planned`) });

/**
 * Takes the first dollar amount: "$1,234.50" gives 1234.5. Text without one gives NaN, which fails
 * a less-than check, so a poll goes on trying.
 */
const readDollars = (text: string | null) => Number(text?.match(/\$([\d,.]+)/)?.[1]?.replaceAll(',', ''));
/**
 * Reads the figure once, without waiting for it to settle, which is why the comparisons below poll
 * it.
 */
const readInterest = async (page: Page) => readDollars(await row(page, 'Projected Interest').textContent());

async function choose(page: Page, action: string) {
  await button(page, 'Pay down options').click();
  await page.getByRole('menuitem', { name: action }).click();
}

/**
 * Leaving out the payment keeps what the field already holds. The Avalanche run below relies on
 * this and still expects the $500.00 of the Snowball run.
 */
async function calculate(page: Page, method: string, monthlyPayment?: string) {
  await button(page, 'Savings Calculator').click();
  await page.getByRole('radio', { name: method }).click();
  if (monthlyPayment) await field(page, 'Monthly payment').fill(monthlyPayment);
  await button(page, 'Calculate').click();
}

test('the methods are compared, and the plan goes into the budget, where a month can be changed', async ({
  app,
  page,
}) => {
  await app.open('/goals/debt-paydown');
  // Waiting for a date also gives the summary time to fill in before the interest is read, once,
  // as the baseline.
  await expect(row(page, 'Debt Free Date')).toContainText(/[A-Z][a-z]{2} 20\d\d/);
  await app.expectAccessible();
  const plannedInterest = await readInterest(page);

  await button(page, 'Savings Calculator').click();
  await expect(page.getByRole('radio', { name: 'Planned payments' })).toBeChecked();
  await app.expectAccessible();
  // `calculate` presses the calculator's button itself, so the calculator has to be closed first.
  await button(page, 'Close').click();

  await calculate(page, 'Snowball', '500');
  await expect(page.getByText(/utilizing the Snowball Method/)).toBeVisible();
  await expect(row(page, 'Debt Free Date')).toContainText(/earlier$/);
  // The figures count up or down to their new values.
  await expect.poll(() => readInterest(page)).toBeLessThan(plannedInterest);
  const snowballInterest = await readInterest(page);
  await calculate(page, 'Avalanche');
  await expect(page.getByText(/Additional monthly payment of \$500.00 applied, utilizing the Avalanche/)).toBeVisible();
  // Equality is allowed: with the same payment, going for the highest rate first costs no more
  // than going for the smallest balance, and both cost the same when they lead to the same order.
  await expect.poll(() => readInterest(page)).toBeLessThanOrEqual(snowballInterest);

  await choose(page, 'Edit debt accounts');
  await page.getByRole('switch', { name: 'Home Mortgage' }).click();
  await app.expectAccessible();
  await button(page, 'Done').click();
  await expect(button(page, 'Show 1 excluded account')).toBeVisible();
  // The mortgage bears most of the interest, so without it less than a tenth may remain: from
  // $50,000 the figure would have to fall below $5,000.
  await expect.poll(() => readInterest(page)).toBeLessThan(snowballInterest / 10);

  await choose(page, 'Apply plan to budget');
  await expect(page.getByRole('checkbox', { name: 'Home Mortgage' })).toHaveCount(0);
  await page.getByRole('checkbox', { name: 'Travel Card' }).click();
  await app.expectAccessible();
  await button(page, 'Save').click();
  await button(page, 'View budget').click();

  // The car loan has its own payment, or what the avalanche adds to it.
  await expect(planned(page, 'Car Loan')).toContainText(/^\$[1-9]/);
  await planned(page, 'Everyday Rewards Card').click();
  await expect(heading(page, 'Everyday Rewards Card')).toBeVisible();
  await field(page, 'Amount').fill('321');
  // `setChecked` gives the same result whichever way the switch stood, so the 321 is meant for
  // this month alone.
  await page.getByRole('switch', { name: 'Apply to all future months' }).setChecked(false);
  await app.expectAccessible();
  await button(page, 'Save').click();
  await expect(planned(page, 'Everyday Rewards Card')).toHaveText('$321');

  await app.restart();
  // Nothing is opened in between, so the budget has to come back by itself with the changed month.
  await expect(planned(page, 'Everyday Rewards Card')).toHaveText('$321');
  await app.open('/goals/debt-paydown');
  await expect(page.getByText(/utilizing the Avalanche Method/)).toBeVisible();
  await expect(button(page, 'Show 1 excluded account')).toBeVisible();
});

test('what the server refuses is told, and nothing looks as if it had been done', async ({ app, page, controls }) => {
  await app.open('/goals/debt-paydown');
  // The refusal must be in place before Save sends the request it names.
  await controls.refuse('Common_SaveDebtPaydownProjectionToBudget', { message: 'Not now.' });
  await choose(page, 'Apply plan to budget');
  await button(page, 'Save').click();
  await expect(page.getByText('Not now.')).toBeVisible();

  await controls.refuse('Common_UpdateAccount', { message: 'Not today.' });
  await choose(page, 'Edit debt accounts');
  const toggle = page.getByRole('switch', { name: 'Car Loan' });
  await toggle.click();
  await expectAlert(page, 'Not today.');
  // The check retries, so a switch that flips at once and then goes back on the refusal passes
  // too.
  await expect(toggle).toBeChecked();
});

test('a payment into a card counts in the budget once it is linked', async ({ app, page }) => {
  const { accounts } = await app.graphql<{ accounts: { id: string; displayName: string }[] }>(
    '{ accounts { id displayName } }',
  );
  const accountId = accounts.find(({ displayName }) => displayName === 'Travel Card')?.id;
  await app.graphql(
    `mutation ($input: CreateTransactionMutationInput!) { createTransaction(input: $input) { transaction { id } } }`,
    { input: { accountId, merchantName: 'Card payment', amount: 123, date: new Date().toISOString().slice(0, 10) } },
  );

  await app.open('/transactions');
  await page.getByRole('button', { name: /Card payment.*123/i }).click();
  const toggle = page.getByRole('switch', { name: 'Pay down debt' });
  await toggle.click();
  await expect(toggle).toBeChecked();
  await app.restart();
  await expect(toggle).toBeChecked();
  // Both this and the payment's date are cut from the UTC time, so they agree on the month near
  // midnight: a payment on 2025-03-14 is looked up under 2025-03-01.
  const month = `${new Date().toISOString().slice(0, 7)}-01`;
  const { debtPaydownMonthlyBudgetAmounts: rows } = await app.graphql<{
    debtPaydownMonthlyBudgetAmounts: { account: { id: string }; monthlyAmounts: { actualAmount: number }[] }[];
  }>(
    `query ($month: Date!) { debtPaydownMonthlyBudgetAmounts(startMonth: $month, endMonth: $month) {
      account { id } monthlyAmounts { actualAmount }
    } }`,
    { month },
  );
  // Start and end are the same month, so exactly one amount is expected. An account missing from
  // the rows gives undefined and fails here.
  expect(rows.find(({ account }) => account.id === accountId)?.monthlyAmounts).toEqual([{ actualAmount: 123 }]);
});
