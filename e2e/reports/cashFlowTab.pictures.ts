/*
 * Sets up the pictures of the cash flow tab: its bars, its flow diagram, a month of overspending,
 * the profit and loss, and the sheet for sharing. The setups build on the shared openers and go on
 * from there to the state they need. Data and flags are put in place before the app is opened.
 */
import type { Page } from '@playwright/test';
import { addTransaction } from '../savingsGoals/goalMoney.helpers.ts';
import type { App } from '../testing/fixtures.ts';
import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';
import { expectCharts, openCashFlowBars, openCashFlowDiagram } from './cashFlowTab.helpers.ts';

picture('cash-flow-bars', ({ page, app }) => openCashFlowBars(page, app));

picture('cash-flow-diagram', ({ page, app }) => openCashFlowDiagram(page, app));

/** Opens the flow of a month in which a new roof cost more than came in. */
async function openOverspentMonth(page: Page, app: App) {
  // The amount is negative because it is money spent. It is added before the page opens, so that
  // the flow is loaded with it.
  await addTransaction(app, {
    merchantName: 'Acme Roofing',
    amount: -14_000,
    account: 'Joint Checking',
    category: 'Home Improvement',
  });
  await openCashFlowDiagram(page, app);
  await button(page, /^Dates: /).click();
  await button(page, 'This month')
    .or(page.getByRole('menuitem', { name: 'This month', exact: true }))
    .click();
  // This entry of the flow is the sign that the chosen month has been drawn, with its shortfall
  // covered from elsewhere.
  await button(page, /^Savings or credit, /).waitFor();
}

picture('cash-flow-overspent', async ({ page, app, controls }) => {
  // The flow by business is another one.
  await controls.setFlag('feat-business-entities-web-mobile', 'off');
  await openOverspentMonth(page, app);
});

picture('cash-flow-profit-and-loss', async ({ page, app }) => {
  await openCashFlowDiagram(page, app);
  await button(page, /^Household expenses/).click();
  await page.getByText('Net cash flow').scrollIntoViewIfNeeded();
});

picture('cash-flow-share', async ({ page, app }) => {
  await openCashFlowBars(page, app);
  await button(page, 'Share').click();
  await button(page, 'Center').waitFor();
  await expectCharts(page);
});
