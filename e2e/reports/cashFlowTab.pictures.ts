import { picture } from '../testing/picture.ts';
import { button } from '../testing/page.ts';
import { expectCharts, openCashFlowBars, openCashFlowDiagram } from './cashFlowTab.helpers.ts';

picture('cash-flow-bars', ({ page, app }) => openCashFlowBars(page, app));

picture('cash-flow-diagram', ({ page, app }) => openCashFlowDiagram(page, app));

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
