/*
 * Brings the budget and its dashboard card to the states that are to be pictured: both budget
 * systems, scrolled rows, an open sheet, no data and a failed load. Settings and failures are put
 * on the server before the app opens, so that its first load already meets them.
 */
import type { Page } from '@playwright/test';
import type { App } from '../testing/fixtures.ts';
import { picture } from '../testing/picture.ts';

/**
 * Many rows match, and waitFor accepts a single element, hence first().
 */
const showRows = (page: Page) =>
  page
    .getByRole('button', { name: /, planned \$/ })
    .first()
    .waitFor();

const switchToFlex = (app: App) =>
  app.graphql(`mutation {
    updateBudgetSettings(input: { budgetSystem: "fixed_and_flex" }) { budgetSystem }
  }`);

picture('budget', async ({ page, app }) => {
  await app.open('/budget');
  await showRows(page);
});

picture('budget-rows', async ({ page, app }) => {
  await app.open('/budget');
  await showRows(page);
  await page.getByText('Food & Dining').scrollIntoViewIfNeeded();
  // Goes on from where the heading came into view, so that the rows below it fill the screen.
  await page.mouse.wheel(0, 400);
});

picture('budget-flex', async ({ page, app }) => {
  await switchToFlex(app);
  await app.open('/budget');
  // This text shows that the other budget system has been drawn.
  await page.getByText('Non-Monthly').first().waitFor();
  await showRows(page);
});

picture('budget-flex-rows', async ({ page, app }) => {
  await switchToFlex(app);
  await app.open('/budget');
  await showRows(page);
  await page.getByRole('button', { name: /^Flexible, planned/ }).scrollIntoViewIfNeeded();
});

picture('budget-left', async ({ page, app }) => {
  await app.open('/budget');
  await page.getByRole('button', { name: /^Left to budget/ }).click();
  await page.getByText('Done').waitFor();
});

picture(
  'budget-empty',
  async ({ page, app }) => {
    await app.open('/budget');
    await page.getByText('Paychecks').waitFor();
  },
  { sample: false },
);

picture('budget-failed', async ({ page, app, controls, allowConsoleError }) => {
  allowConsoleError(/500/);
  // Without an end to the failures, a repeated request could succeed and take the error screen
  // away.
  await controls.fail('Common_GetJointPlanningData', { times: Infinity });
  await app.open('/budget');
  await page.getByRole('button', { name: 'Try again' }).waitFor();
});

picture('budget-card', async ({ page, app }) => {
  await app.open('/dashboard');
  const card = page.getByTestId('dashboard-budget');
  await card
    .getByText(/ planned$/)
    .first()
    .waitFor();
  // Scrolling waits for the amounts, since a card that is still filling could move afterwards.
  await card.scrollIntoViewIfNeeded();
});
