/*
 * Tests that the reports agree with their transactions, with each other and with what was saved.
 * Figures are read from the screen as numbers, and most comparisons are made between two such
 * readings, or between a reading and an amount from the server. Because the summary counts up to
 * its figures and reports reload after a change, values are read until they settle, and are polled
 * where new data has to arrive.
 */
import type { Page } from '@playwright/test';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, heading } from '../testing/page.ts';

/**
 * Keeps digits and points only, so "$1,234.50" gives 1234.5. A minus sign is lost too, and a text
 * without digits gives 0.
 */
const toAmount = (text: string) => Number(text.replace(/[^\d.]/g, ''));

async function openSpending(page: Page, app: App) {
  await app.open('/reports');
  await page.getByRole('radio', { name: 'Spending' }).click();
  await expect(page.getByText('Total spending')).toBeVisible();
}

/**
 * The name of a pill ends in its current choice, so it is found by its beginning, and the new name
 * proves that the choice was taken. The pill's name goes into a pattern unescaped and must hold no
 * special characters.
 */
const choose = async (page: Page, pill: string, choice: string) => {
  await button(page, new RegExp(`^${pill}: `)).click();
  await button(page, choice).click();
  await expect(button(page, `${pill}: ${choice}`)).toBeVisible();
};

/** The figure in a row of the summary, once it has stopped counting. */
async function readFigure(page: Page, label: string) {
  // Goes from the label up to its parent and takes the element after that, where the figure
  // stands.
  const figure = page.getByText(label, { exact: true }).locator('xpath=../following-sibling::*[1]');
  let shown = '';
  await expect(async () => {
    // Two readings in a row have to agree. Readings of "$900", "$1,200" and "$1,200" end at the
    // third, while the first fails against the empty start.
    const before = shown;
    shown = await figure.innerText();
    expect(shown).toBe(before);
  }).toPass({ intervals: [150] });
  return toAmount(shown);
}

interface Listed {
  amount: number;
  pending: boolean;
  merchant: { name: string };
}

test('a category leads from the chart to its transactions, and an edit there changes the report', async ({
  page,
  app,
}) => {
  await openSpending(page, app);
  await app.expectAccessible();
  const total = await readFigure(page, 'Total spending');

  const groceries = button(page, /^Groceries/);
  const amount = toAmount(/\$[\d,.]+/.exec(await groceries.innerText())?.[0] ?? '');
  await groceries.click();
  await expect(button(page, 'Clear filter Groceries')).toBeVisible();
  expect(await readFigure(page, 'Total spending')).toBe(amount);

  // One of its transactions moves to another category. Pending ones can't.
  const { categories } = await app.graphql<{ categories: { id: string; name: string }[] }>(
    '{ categories { id name } }',
  );
  const { allTransactions } = await app.graphql<{ allTransactions: { results: Listed[] } }>(
    'query ($filters: TransactionFilterInput) { allTransactions(filters: $filters) { results(limit: 30) { amount pending merchant { name } } } }',
    { filters: { categories: categories.filter(({ name }) => name === 'Groceries').map(({ id }) => id) } },
  );
  const rows = allTransactions.results;
  // The row is pressed by its merchant's name alone, so a merchant that also has a pending
  // transaction among these rows is passed over. Otherwise the press could land on the one that
  // can't be edited.
  const moved = rows.find(
    ({ pending, merchant }) => !pending && !rows.some((row) => row.pending && row.merchant.name === merchant.name),
  )!;
  await page.getByTestId('transactions-list').getByText(moved.merchant.name).first().click();
  await button(page, /Category.*Groceries/).click();
  await page.getByText('Paychecks', { exact: true }).last().click();
  await button(page, 'Back').click();

  // Money spent has a negative amount, so adding it lowers the figure: 500 and -20 give 480.
  // Polling allows for the report to load again.
  await expect.poll(() => readFigure(page, 'Total spending')).toBeCloseTo(amount + moved.amount, 2);
  await button(page, 'Clear filter Groceries').click();
  await expect.poll(() => readFigure(page, 'Total spending')).toBeCloseTo(total + moved.amount, 2);
});

test('the bars and every grouping add up to the same total', async ({ page, app }) => {
  await openSpending(page, app);
  const total = await readFigure(page, 'Total spending');
  await choose(page, 'Chart', 'Bar');
  for (const grouping of ['Merchant', 'Group', 'Fixed / Flexible', 'Business']) {
    await choose(page, 'Group by', grouping);
    const bars = page.getByRole('button', { name: /^\w+ \d{4}, \$/ });
    await expect(bars.first()).toBeVisible();
    // Bars of the previous grouping may still be there at first, so the sum is taken again until
    // it fits.
    await expect
      .poll(async () => {
        const names = await bars.evaluateAll((elements) =>
          elements.map((each) => each.getAttribute('aria-label') ?? ''),
        );
        // The name is split at a comma with a space, which leaves the commas inside an amount
        // alone: "December 2025, $1,200.50" adds 1200.5.
        return names.reduce((sum, name) => sum + toAmount(name.split(', ')[1] ?? ''), 0);
      })
      .toBeCloseTo(total, 2);
  }
});

test('a saved report opens as it was saved, and its name goes with its filters', async ({ page, app }) => {
  await app.open('/reports');
  await button(page, 'Saved reports').click();
  await page.getByText('Eating out, month by month').click();

  await expect(button(page, 'Group by: Merchant')).toBeVisible();
  await expect(page.getByText('Eating out, month by month').filter({ visible: true })).toBeVisible();
  await button(page, /^Filters/).click();
  await expect(page.getByText('Restaurants').last()).toBeVisible();
  await button(page, 'Clear all').click();
  await expect(page.getByText('Last 12 months')).toBeVisible();
  await expect(heading(page, 'Summary')).toBeVisible();
  // Only visible matches count, since the name may remain in the page on a screen that is hidden.
  await expect(page.getByText('Eating out, month by month').filter({ visible: true })).toHaveCount(0);
});

test('both addresses of the reports lead to their tab', async ({ page, app }) => {
  for (const address of ['/reports', '/cash-flow']) {
    await app.open(address);
    await expect(heading(page, 'Summary')).toBeVisible();
    await expect(page.getByRole('tab', { name: 'Reports' })).toHaveAttribute('aria-selected', 'true');
    await expect(page).toHaveTitle('Reports · Quorvan');
    // The address has to stay as it was opened, so neither of the two may redirect to the other.
    await expect(page).toHaveURL(address);
  }
});
