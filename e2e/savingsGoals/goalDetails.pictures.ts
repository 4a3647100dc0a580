/*
 * Takes three pictures of one goal: its page from the top, its activity, and a single contribution
 * opened. All go through openGoal, which returns only once the chart is drawn.
 */
import { picture } from '../testing/picture.ts';
import type { App } from '../testing/fixtures.ts';
import type { Page } from '@playwright/test';

/** Opens the sample goal with the highest priority, and waits for its chart. */
async function openGoal(page: Page, app: App) {
  const { savingsGoals } = await app.graphql<{ savingsGoals: { id: string; priority: number }[] }>(
    '{ savingsGoals { id priority } }',
  );
  // The smallest number is the highest priority, hence the ascending sort.
  const [first] = savingsGoals.sort((one, other) => one.priority - other.priority);
  await app.open(`/goals/savings/${first?.id}`);
  await page.getByRole('img', { name: "The goal's savings over time" }).locator('svg').waitFor();
}

picture('goal', ({ page, app }) => openGoal(page, app));

picture('goal-events', async ({ page, app }) => {
  await openGoal(page, app);
  await page.getByRole('heading', { name: 'Activity' }).scrollIntoViewIfNeeded();
});

picture('goal-event', async ({ page, app }) => {
  await openGoal(page, app);
  // A key press needs no point in the row, where a click could hit something else.
  await page
    .getByRole('button', { name: /, Contribution, / })
    .first()
    .press('Enter');
  await page.getByText('Include in budget').waitFor();
});
