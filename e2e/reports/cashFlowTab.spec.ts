/*
 * Tests the cash flow tab from its bars and its diagram down to the transactions, and the picture
 * that can be shared of it. The amounts expected on screen come from the server through readTotals
 * and are formatted here, so the tests don't depend on fixed figures. The sharing test looks into
 * the downloaded file itself, at its name, its width and its bytes.
 */
import { readFile } from 'node:fs/promises';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, field, heading } from '../testing/page.ts';
import { openCashFlowBars, openCashFlowDiagram } from './cashFlowTab.helpers.ts';

/**
 * Later options win over the defaults. 1234.56 becomes "$1,234.56" here and "$1,235" through
 * wholeDollars.
 */
const format = (amount: number, options?: Intl.NumberFormatOptions) =>
  new Intl.NumberFormat('en-US', { style: 'currency', currency: 'USD', ...options }).format(amount);
const wholeDollars = (amount: number) => format(amount, { maximumFractionDigits: 0 });

/** Those of the last months, in the way of the reports. */
async function readTotals(app: App, months: { value: number; includeCurrent: boolean }) {
  // The value and includeCurrent are spread into the period: 1 without the current month is last
  // month alone, and 12 with it ends in the present one.
  const filters = {
    timeframePeriod: { unit: 'month', ...months },
    transactionVisibility: 'non_hidden_transactions_only',
  };
  const { aggregates } = await app.graphql<{ aggregates: { summary: { sumIncome: number; savings: number } }[] }>(
    'query ($filters: TransactionFilterInput) { aggregates(filters: $filters) { summary { sumIncome savings } } }',
    { filters },
  );
  return aggregates[0]!.summary;
}

test('the bars open to a month, and the month to what it was spent on', async ({ page, app }) => {
  // This month may have begun today, and have next to nothing.
  const lastMonth = await readTotals(app, { value: 1, includeCurrent: false });
  await openCashFlowBars(page, app);
  await app.expectAccessible();

  // The second bar stands for last month, the one whose totals were read above.
  await page
    .getByRole('button', { name: /: income / })
    .nth(1)
    .click();
  await expect(button(page, /^Clear filter/)).toBeVisible();
  await expect(page.getByText(wholeDollars(lastMonth.sumIncome), { exact: true }).first()).toBeVisible();

  await button(page, 'Group by: Category').click();
  await button(page, 'Group').click();
  const housing = page.getByRole('button', { name: /Housing/ }).first();
  const [amount = ''] = /\$[\d,]+/.exec(await housing.innerText()) ?? [];
  await housing.click();
  await expect(heading(page, 'Housing').first()).toBeVisible();
  await expect(page.getByText(amount).filter({ visible: true }).first()).toBeVisible();
});

test('the flow and the profit and loss lead to their transactions', async ({ page, app }) => {
  const { savings } = await readTotals(app, { value: 12, includeCurrent: true });
  await openCashFlowDiagram(page, app);
  await app.expectAccessible();

  await page
    .getByRole('button', { name: /Paychecks/ })
    .first()
    .click();
  await expect(button(page, 'Clear filter Paychecks')).toBeVisible();
  await expect(button(page, 'Clear filter Household')).toBeVisible();

  // The plus sign is put in front of the formatted amount, so this expects savings above zero over
  // the twelve months.
  await expect(page.getByText(`+${format(savings)}`)).toBeVisible();
  await button(page, /^Household expenses/).click();
  // The first is the diagram's.
  await button(page, /^Housing/)
    .last()
    .click();
  await button(page, /Mortgage/)
    .last()
    .click();
  await expect(button(page, 'Clear filter Mortgage')).toBeVisible();
  // Choosing the mortgage replaces the earlier choice instead of adding to it.
  await expect(button(page, 'Clear filter Paychecks')).toBeHidden();

  // What is open stays open.
  await app.restart();
  await openCashFlowDiagram(page, app);
  // Housing isn't pressed again after the restart, so its mortgage row can only show if the
  // expanded rows were remembered.
  await expect(button(page, /Mortgage/).last()).toBeVisible();
});

test('a chart is shared as a named picture, with its amounts or without', async ({ page, app }) => {
  await openCashFlowBars(page, app);
  await button(page, 'Share').click();
  const sheet = page.getByRole('dialog');
  await expect(sheet.getByText(/^\$\d+K$/).first()).toBeAttached();

  async function share() {
    // The wait begins before the press, since a download that starts at once would otherwise be
    // missed. It is awaited only after the press.
    const download = page.waitForEvent('download');
    await sheet.getByRole('button', { name: 'Share' }).click();
    const file = await download;
    return { name: file.suggestedFilename(), picture: await readFile(await file.path()) };
  }

  await field(page, 'Chart name').fill('Our year: 2026');
  const full = await share();
  // The colon is dropped and the spaces become hyphens, which makes the typed title usable as a
  // file name.
  expect(full.name).toBe('Our-year-2026.png');
  // The card's own width, three times as sharp, whatever the preview's scale.
  expect(full.picture.readUInt32BE(16)).toBe(3 * 682);

  await page.getByRole('switch', { name: 'Hide dollar amounts' }).click();
  await expect(sheet.getByText(/^\$\d+K$/)).toHaveCount(0);
  // This shows only that the two pictures differ. That the amounts are gone is checked in the
  // sheet just above.
  expect((await share()).picture.equals(full.picture)).toBe(false);
});
