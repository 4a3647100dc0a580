/*
 * Runs the update from the earlier goals to the new ones, and stops it halfway, comparing the
 * server's data before and after. `read` fetches both kinds of goals in one request, so a single
 * snapshot shows what was carried over and what was left alone. The first test stops once and then
 * completes the update; the second has it completed from elsewhere while the page is still in the
 * middle of it.
 */
import type { Page } from '@playwright/test';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, expectAlert, heading } from '../testing/page.ts';

test.use({ householdOptions: { sample: true, transactions: 300, earlierGoals: true } });

interface Goals {
  goalsV2: { name: string; type: string; currentAmount: number; archivedAt: string | null }[];
  savingsGoals: { name: string; currentBalance: number }[];
}

const read = (app: App) =>
  app.graphql<Goals>('{ goalsV2 { name type currentAmount archivedAt } savingsGoals { name currentBalance } }');

async function startUpdate(page: Page) {
  await page.getByRole('button', { name: /^A completely reimagined Goals/ }).click();
  await button(page, 'Begin Update').click();
  await expect(heading(page, 'Let’s look at your savings goals')).toBeVisible();
}

test('the update can be left without a trace, and then carries every amount over', async ({ app, page }) => {
  await app.open('/goals');
  // Serves twice: stopping must lead back to exactly this, and the completed update must carry
  // over its amounts.
  const before = await read(app);
  await startUpdate(page);
  await app.expectAccessible();
  await button(page, 'Back').click();
  await expectAlert(page, 'Stop updating your goals?', 'Stop');
  await expect(page.getByRole('button', { name: /^A completely reimagined Goals/ })).toBeVisible();
  expect(await read(app)).toEqual(before);

  await startUpdate(page);
  // The titles are in the order of the steps. Each one is awaited before the next Continue, so
  // that no click lands on the step before.
  for (const title of [
    'Review your targets',
    'Review your monthly contributions',
    'Now for your debts',
    'Which debts do you want to pay down?',
    'Tell us about your debts',
    'You’re all set',
  ]) {
    await button(page, 'Continue').click();
    await expect(heading(page, title)).toBeVisible();
  }
  await button(page, 'Complete upgrade').click();
  await expect(page.getByRole('radio', { name: 'Pay down' })).toBeVisible();
  await expect(page).toHaveURL(/\/goals$/);

  await app.restart();
  await expect(page.getByRole('radio', { name: 'Pay down' })).toBeVisible();
  const { savingsGoals } = await read(app);
  // Only unarchived goals of type asset become savings goals. One named "Emergency Fund" with a
  // `currentAmount` of 900 is expected as the same name with a `currentBalance` of 900. The order
  // counts as well, since `toEqual` compares arrays place by place.
  expect(savingsGoals).toEqual(
    before.goalsV2
      .filter(({ type, archivedAt }) => type === 'asset' && !archivedAt)
      .map(({ name, currentAmount }) => ({ name, currentBalance: currentAmount })),
  );
  await app.open('/budget');
  // The row need only exist in the page; it may be out of sight.
  await expect(page.getByRole('button', { name: 'Emergency Fund, planned $300' })).toBeAttached();
  await app.open('/goals/savings/migrate/finish');
  await expect(page.getByText('You already have the new goals')).toBeVisible();
});

test('whoever stops after the partner has completed the update leaves the new goals alone', async ({ app, page }) => {
  await app.open('/goals');
  await startUpdate(page);
  // Read after the update has begun and before it is completed, so these are the goals that
  // stopping must not remove.
  const { savingsGoals } = await read(app);
  // Stands in for the partner: the server completes the update while this page knows nothing of
  // it.
  await app.graphql('mutation { completeSavingsGoalsMigration { success } }');
  await button(page, 'Back').click();
  await expectAlert(page, 'Stop updating your goals?', 'Stop');
  await expect(page.getByRole('radio', { name: 'Pay down' })).toBeVisible();
  expect((await read(app)).savingsGoals).toEqual(savingsGoals);
});
