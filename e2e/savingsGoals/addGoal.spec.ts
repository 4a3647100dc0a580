/*
 * Drives the goals pages in a browser through three tests: a goal added in the step-by-step form,
 * one given up midway, and the sample goals put in a new order. What the pages show is then
 * compared with what the server answers over GraphQL or with the pages after app.restart(), so a
 * change that only the open page knows about fails the test. Refusals are set up through controls
 * before the click that sends the request.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';

/**
 * Up to two words may stand before the name in the tile's label, and a space has to follow it, so
 * "Camper vans" does not match "Camper van". The name goes into the pattern unescaped.
 */
const tile = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^(\\w+ ?\\w* )?${name} `) });

async function choose(page: Page, field: string, value: string) {
  await page.getByText(field, { exact: true }).click();
  // The value may stand on the page more than once, so the last match in document order is taken.
  await page.getByText(value, { exact: true }).last().click();
}

test('a goal is added step by step, with what an account holds for it and a monthly plan', async ({
  app,
  page,
  controls,
}) => {
  await app.open('/goals');
  await button(page, 'Add a goal').click();
  await app.expectAccessible();

  // The refusal has to be in place before "Car" is pressed, because that press already creates the
  // goal. The second press below must succeed, which counts on one refusal covering one request.
  await controls.refuse('Common_CreateSavingsGoals', { message: 'Not now.' });
  await button(page, 'Car').click();
  await expect(page.getByRole('alertdialog')).toContainText('Not now.');
  await button(page, 'OK').click();
  await button(page, 'Car').click();

  await page.getByRole('textbox', { name: 'Name' }).fill('Camper van');
  await page.getByPlaceholder('No target').fill('6000');
  await choose(page, 'Month', 'June');
  // Two years ahead keeps the target in the future in whatever year the test runs: in 2026 it
  // picks June 2028.
  await choose(page, 'Year', String(new Date().getFullYear() + 2));
  await button(page, 'Continue').click();

  await button(page, 'Add account').click();
  await page.getByText('Rainy Day Savings').last().click();
  const amount = page.getByRole('textbox', { name: 'Amount from Rainy Day Savings' });
  await amount.fill('999999');
  await expect(page.getByRole('alert')).toHaveText(/^Only \$[\d,.]+ is available$/);
  await expect(button(page, 'Continue')).toBeDisabled();
  await amount.fill('500');
  await app.expectAccessible();
  await button(page, 'Continue').click();

  // Going back and forth moves nothing twice.
  const front = page.getByRole('main');
  await expect(front).toContainText(/each month\?/);
  await button(page, 'Back').click();
  await expect(amount).toHaveValue('$500.00');
  await button(page, 'Continue').click();
  await expect(front).toContainText(/each month\?/);
  await expect(front).toContainText('$500.00');

  // An account that is taken out again takes its money along.
  await button(page, 'Back').click();
  await button(page, 'Remove Rainy Day Savings').click();
  await button(page, 'Continue').click();
  // Waiting for the question first matters, since the check for a missing amount would also pass
  // before the step has appeared.
  await expect(front).toContainText(/each month\?/);
  await expect(front).not.toContainText('$500.00');
  await button(page, 'Back').click();
  await button(page, 'Add account').click();
  await page.getByText('Rainy Day Savings').last().click();
  await amount.fill('500');
  await button(page, 'Continue').click();

  const plan = page.getByRole('textbox', { name: 'Monthly amount, Rainy Day Savings' });
  await expect(plan).not.toHaveValue('$0.00');
  // $6,000.00 less $500.00 leaves $5,500.00, which $1 a month cannot reach in about two years. At
  // $900 a month it takes seven months.
  await plan.fill('1');
  await expect(page.getByText('At risk').last()).toBeVisible();
  await plan.fill('900');
  await button(page, 'Continue').click();

  await expect(page.getByText('Congrats!')).toBeVisible();
  await button(page, 'Save and view goals').click();
  await expect(tile(page, 'Camper van')).toContainText('$500.00');
  await expect(tile(page, 'Camper van')).toBeInViewport();

  await app.restart();
  // 500 of 6,000 is 8.33 percent, shown as 8%.
  await expect(tile(page, 'Camper van')).toContainText('8% of $6,000.00');
  const { savingsGoals } = await app.graphql<{ savingsGoals: { name: string; plannedMonthlyContribution: number }[] }>(
    '{ savingsGoals { name plannedMonthlyContribution } }',
  );
  expect(savingsGoals).toContainEqual({ name: 'Camper van', plannedMonthlyContribution: 900 });
});

test('giving up a new goal takes it back', async ({ app, page }) => {
  await app.open('/goals');
  await button(page, 'Add a goal').click();
  await button(page, 'Wedding').click();
  await button(page, 'Exit').click();
  // Both answers to the question are tried: keeping the goal must leave the form open, so that
  // Exit can be pressed again.
  await button(page, 'Keep goal').click();
  await button(page, 'Exit').click();
  await button(page, 'Discard').click();

  await expect(page.getByText('Set a target')).toBeHidden();
  // Choosing a kind of goal already creates it on the server, so a closed form alone would not
  // prove that it is gone.
  const { savingsGoals } = await app.graphql<{ savingsGoals: { name: string }[] }>('{ savingsGoals { name } }');
  expect(savingsGoals.map(({ name }) => name)).not.toContain('Wedding');
});

test('goals are put in order, and stay so', async ({ app, page }) => {
  await app.open('/goals');
  await button(page, 'Goal options').click();
  await page.getByRole('menuitem', { name: 'Edit priorities' }).click();
  const dialog = page.getByRole('dialog');
  await expect(dialog).toContainText('#4');
  // The wait starts before the key press, as a response that came earlier would be missed. It is
  // awaited only after the press.
  const saved = page.waitForResponse((response) => !!response.request().postData()?.includes('GoalsPriorities'));
  await dialog.locator('[tabindex="0"]', { hasText: /^House Repairs/ }).press('Alt+ArrowUp');
  await saved;
  await button(page, 'Done').click();

  await app.restart();
  const names = page.getByText(/^(Emergency Fund|Down Payment|House Repairs|Retirement)$/);
  // With a list, toHaveText checks the number of matches and their order, so this one line proves
  // the new ranking.
  await expect(names).toHaveText(['Emergency Fund', 'House Repairs', 'Down Payment', 'Retirement']);
});
