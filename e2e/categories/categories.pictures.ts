/*
 * Brings the category settings and the page of a single category into six states for pictures.
 * `openExpenses` leads to the list, from which the editors for a category and a group are opened,
 * while `openDetail` looks up an id by name and goes straight to the category's own page. The
 * flexible variant changes budget data on the server first.
 */
import type { Page } from '@playwright/test';
import type { App } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { picture } from '../testing/picture.ts';

async function openExpenses(page: Page, app: App) {
  await app.open('/settings/categories');
  await page.getByRole('radio', { name: 'Expenses' }).click();
  // Allows for an emoji and a space before the name, but for no other word.
  await button(page, /^\W*Groceries$/).waitFor();
}

async function openDetail(page: Page, app: App, name: string) {
  const { categories } = await app.graphql<{ categories: { id: string; name: string }[] }>(
    '{ categories { id name } }',
  );
  await app.open(`/categories/${categories.find((category) => category.name === name)!.id}`);
  // The text can also occur in hidden parts of the page, so these are filtered out before the
  // first match is taken.
  await page.getByText('planned').filter({ visible: true }).first().waitFor();
}

picture('categories', ({ page, app }) => openExpenses(page, app));

picture('categories-edit', async ({ page, app }) => {
  await openExpenses(page, app);
  // Pressed by key because a slow click on a row can be taken for the hold that lifts it.
  await button(page, /^\W*Travel$/).press('Enter');
  await button(page, 'Disable category').waitFor();
});

picture('categories-edit-group', async ({ page, app }) => {
  await openExpenses(page, app);
  await button(page, 'Shopping').press('Enter');
  await button(page, 'Delete group').waitFor();
});

picture('categories-delete', async ({ page, app }) => {
  await openExpenses(page, app);
  await button(page, /^\W*Groceries$/).press('Enter');
  await button(page, 'Disable category').click();
  await page.getByText(/^You have/).waitFor();
});

picture('categories-detail', ({ page, app }) => openDetail(page, app, 'Entertainment'));

picture('categories-detail-flexible', async ({ page, app }) => {
  const { categories } = await app.graphql<{ categories: { id: string; name: string }[] }>(
    '{ categories { id name } }',
  );
  const categoryId = categories.find(({ name }) => name === 'Groceries')!.id;
  // The system and the plan of zero are both set before the page is opened, so that it loads with
  // them.
  await app.graphql('mutation { updateBudgetSettings(input: { budgetSystem: "fixed_and_flex" }) { budgetSystem } }');
  await app.graphql(
    `mutation ($input: UpdateOrCreateBudgetItemMutationInput!) {
      updateOrCreateBudgetItem(input: $input) { errors { message } }
    }`,
    { input: { categoryId, amount: 0, applyToFuture: true, timeframe: 'month' } },
  );
  await openDetail(page, app, 'Groceries');
});
