import type { Locator, Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { expectCharts, openCashFlowBars } from './cashFlowTab.helpers.ts';

const ENTRIES_TRIED = 3;

/** More than a year of them, so that the range begins among them. */
test.use({ householdOptions: { sample: true, transactions: 1500 } });

const wholeDollars = (text: string) => Math.round(Number(/\$([\d,.]+)/.exec(text)?.[1]?.replaceAll(',', '')));

/** What the opened screen says it is about: the figure of the details, or the total above the transactions. */
async function readOpenedFigure(page: Page) {
  const detail = page.getByText(/^(?:Spent|Received) in /).locator('xpath=following-sibling::*[1]');
  const total = page.getByTestId('transactions-summary').getByText(/\$/);
  const figure = detail.or(total).filter({ visible: true }).first();
  await expect(figure).toHaveText(/\$[\d,]+\.\d\d/);
  return wholeDollars(await figure.innerText());
}

async function expectSameFigures(page: Page) {
  await expectCharts(page);
  const entries = page.getByRole('button', { name: /\(\d+\.\d%\)$/ });
  await expect(entries.first()).toBeVisible();
  const count = Math.min(ENTRIES_TRIED, await entries.count());
  for (let index = 0; index < count; index++) {
    const pressed = await entries.nth(index).innerText();
    await entries.nth(index).click();
    expect(await readOpenedFigure(page), pressed).toBe(wholeDollars(pressed));
    await button(page, 'Back').click();
  }
}

/** Bars are drawn as they come into view, the latest first. */
async function scrollToFirst(bars: Locator) {
  for (let name: string | null | undefined; name !== (name = await bars.last().getAttribute('aria-label'));) {
    await bars.last().scrollIntoViewIfNeeded();
  }
}

for (const grouping of ['Category', 'Group', 'Merchant']) {
  test(`by ${grouping.toLowerCase()}, what a period is made of opens to the same figure`, async ({ page, app }) => {
    await openCashFlowBars(page, app);
    if (grouping !== 'Category') {
      await button(page, 'Group by: Category').click();
      await button(page, grouping).click();
    }
    await expectSameFigures(page);

    const bars = page.getByRole('button', { name: /: income / });
    const chip = button(page, /^Clear filter/);
    await bars.first().click();
    const current = (await chip.getAttribute('aria-label')) ?? '';
    await expectSameFigures(page);

    // The range begins within this one.
    await scrollToFirst(bars);
    await bars.last().click();
    await expect(chip).not.toHaveAccessibleName(current);
    await expectSameFigures(page);
  });
}
