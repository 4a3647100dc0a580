/*
 * Tests the cash flow screen with the reports switched off, the spending card of the dashboard,
 * and the announcement of the reports. Expected values are read from the screen rather than
 * written down: a month's expenses come from the name of its bar, and a category's amount from its
 * row. They are then compared with what the next screen shows.
 */
import type { Locator } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

/** The first amount that an element names, in whole dollars. */
async function readAmount(element: Locator) {
  // An element without an amount gives 0, since Number('') is 0. "$1,234.56" loses its sign and
  // comma and is rounded to 1235.
  const [amount = ''] = (await element.innerText()).match(/\$[\d,.]+/) ?? [];
  return Math.round(Number(amount.replace(/[$,]/g, '')));
}

test('without the reports, the tab shows each period and what it is made of', async ({ page, app, controls }) => {
  await controls.setFlag('reports-mobile', 'off');
  await app.open('/cash-flow');
  const expenses = button(page, /^Expenses \$/);
  await expect(expenses).toBeVisible();
  await app.expectAccessible();

  const lastMonth = page.getByRole('button', { name: /: income \$[\d,]+, expenses \$[\d,]+, savings/ }).nth(1);
  // From "June 2026: income $5,000, expenses $3,200, savings $1,800" this takes "June 2026" and
  // "$3,200". A name of another form fails the test here, as null can't be destructured.
  const [, month = '', spent] = /^(.+): .+ expenses (\$[\d,]+), savings/.exec(
    (await lastMonth.getAttribute('aria-label')) ?? '',
  )!;
  await lastMonth.click();
  await expect(heading(page, month)).toBeVisible();
  await expect(expenses).toHaveAccessibleName(`Expenses ${spent}`);

  await button(page, /^Savings /).click();
  await expect(button(page, /^Savings rate \d+%$/)).toBeVisible();

  // A category reads the same here, in its detail, and with the same filter.
  await button(page, 'Filters').click();
  await button(page, /^Accounts/).click();
  await page
    .getByRole('checkbox', { name: /Checking/ })
    .first()
    .click();
  await button(page, 'Done').click();
  await button(page, 'Apply').click();
  // Waits until the filter has changed the expenses. Otherwise the category below could be read
  // from the unfiltered list.
  await expect(expenses).not.toHaveAccessibleName(`Expenses ${spent}`);
  const category = page.getByRole('button', { name: /\(\d+\.\d%\)$/ }).first();
  const amount = await readAmount(category);
  await category.click();
  await expect(page.getByText(`Spent in ${month}`)).toBeVisible();
  await expect(button(page, 'Filters, 1')).toBeVisible();
  // The detail has cents where the row may have none, so both are compared in whole dollars:
  // "$1,234.56" agrees with "$1,235".
  expect(await readAmount(page.getByText(/^\$[\d,]+\.\d\d$/).first())).toBe(amount);
});

test('the dashboard compares the spending, and leads to the cash flow', async ({ page, app }) => {
  await app.open('/');
  const card = page.getByTestId('dashboard-spending');
  await expect(card).toContainText(/\$[\d,]+ spent/);

  await card.getByRole('button', { name: 'Compare spending: Last month' }).click();
  await page.getByRole('radio', { name: 'This year vs. last year' }).click();
  await expect(card).toContainText('This year');
  await expect(card.getByRole('button', { name: 'Compare spending: Last year' })).toBeVisible();

  await card.getByRole('button', { name: 'See your cash flow' }).click();
  await expect(heading(page, 'Reports')).toBeVisible();
});

test('the reports are announced once', async ({ page, app, controls }) => {
  await controls.setFlag('reports-mobile-announcement-v1', 'on');
  await app.open('/');
  await button(page, 'Explore Reports').click();
  await expect(heading(page, 'Reports')).toBeVisible();

  await button(page, 'Back').click();
  await app.restart();
  // Waits for the dashboard to have its content first. On a page that is still empty, the check
  // that the button is hidden would pass at once.
  await expect(page.getByTestId('dashboard-spending')).toContainText('spent');
  await expect(button(page, 'Explore Reports')).toBeHidden();
});
