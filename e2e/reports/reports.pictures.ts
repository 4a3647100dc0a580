/*
 * Sets up the pictures of the spending and income tabs, with their bars, filters and empty state.
 * The two helpers do the shared part: openTab waits for the summary and the charts, and showBars
 * changes the chart after that.
 */
import type { Page } from '@playwright/test';
import type { App } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';
import { chooseChart, expectCharts } from './cashFlowTab.helpers.ts';

async function openTab(page: Page, app: App, tab: 'Spending' | 'Income') {
  await app.open('/reports');
  await page.getByRole('radio', { name: tab }).click();
  await page.getByText('Total transactions').waitFor();
  await expectCharts(page);
}

/**
 * Expects a tab that is already open. A bar is recognised by a name such as "December 2025,
 * $1,200", so the wait ends once bars have been drawn.
 */
async function showBars(page: Page) {
  await chooseChart(page, 'Bar');
  await page
    .getByRole('button', { name: /^\w+ \d{4}, \$/ })
    .first()
    .waitFor();
}

picture('reports-spending', ({ page, app }) => openTab(page, app, 'Spending'));

picture('reports-spending-bars', async ({ page, app }) => {
  await openTab(page, app, 'Spending');
  await showBars(page);
  await page
    .getByRole('button', { name: /^\w+ \d{4}, \$/ })
    .nth(1)
    .click();
  await button(page, /^Clear filter/).waitFor();
});

picture('reports-income', ({ page, app }) => openTab(page, app, 'Income'));

picture('reports-filters', async ({ page, app }) => {
  await openTab(page, app, 'Spending');
  await button(page, /^Filters/).click();
  await page.getByText('Filter by').waitFor();
});

picture(
  'reports-empty',
  async ({ page, app }) => {
    await app.open('/reports');
    await page.getByRole('radio', { name: 'Spending' }).click();
    // Without the sample data there are no totals to wait for, so this text marks the finished
    // screen instead.
    await page.getByText('See where your money comes from and where it goes').waitFor();
    await expectCharts(page);
  },
  { sample: false },
);
