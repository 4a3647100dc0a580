/*
 * Sets up the screens to be pictured for the cash flow and for two parts of the dashboard. Each
 * setup sets the flags it needs before opening the app, and then waits for something that appears
 * once the wanted state is reached. Without that last wait, a picture could catch a screen that is
 * still loading.
 */
import { picture } from '../testing/picture.ts';

/**
 * Matches a name that ends in a share with one decimal, such as "Groceries $320 (12.5%)".
 */
const BREAKDOWN_ROW = /\(\d+\.\d%\)$/;

picture('cash-flow', async ({ app, page, controls }) => {
  await controls.setFlag('reports-mobile', 'off');
  await app.open('/cash-flow');
  await page.getByRole('button', { name: BREAKDOWN_ROW }).first().waitFor();
});

picture('cash-flow-filters', async ({ app, page, controls }) => {
  await controls.setFlag('reports-mobile', 'off');
  await app.open('/cash-flow');
  await page.getByRole('button', { name: 'Filters' }).click();
  await page.getByRole('button', { name: /^Accounts/ }).waitFor();
});

picture('cash-flow-failing', async ({ app, page, controls, allowConsoleError }) => {
  allowConsoleError(/500/);
  await controls.setFlag('reports-mobile', 'off');
  // Both queries fail without limit, so that a repeated request can't replace the error with data.
  for (const name of ['Common_GetCashFlowTimeframeAggregates', 'Mobile_GetCashFlowByEntity']) {
    await controls.fail(name, { times: Infinity });
  }
  await app.open('/cash-flow');
  await page.getByText("We couldn't load your cash flow").waitFor();
});

picture(
  'cash-flow-empty',
  async ({ app, page, controls }) => {
    await controls.setFlag('reports-mobile', 'off');
    await app.open('/cash-flow');
    await page.getByRole('button', { name: 'Add account' }).waitFor();
    // Matches a text that is a whole-dollar amount and nothing else: "$0" or "$1,200", but not
    // "$12.50".
    await page
      .getByText(/^\$[\d,]+$/)
      .first()
      .waitFor();
  },
  { sample: false },
);

picture('cash-flow-detail', async ({ app, page, controls }) => {
  await controls.setFlag('reports-mobile', 'off');
  await app.open('/cash-flow');
  await page.getByRole('button', { name: BREAKDOWN_ROW }).first().click();
  await page.getByText(/on average$/).waitFor();
});

picture('dashboard-spending', async ({ app, page }) => {
  await app.open('/');
  const card = page.getByTestId('dashboard-spending');
  await card.getByText('Day 15').waitFor();
  await card.evaluate((element) => element.scrollIntoView({ block: 'center' }));
});

picture('reports-announcement', async ({ app, page, controls }) => {
  await controls.setFlag('reports-mobile-announcement-v1', 'on');
  await app.open('/');
  await page.getByRole('button', { name: 'Explore Reports' }).waitFor();
});
