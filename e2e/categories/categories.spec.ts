/*
 * Works through the category settings: adding, renaming, sorting, disabling and deleting, for
 * categories as well as groups. Rows are found by `row`, opened with `edit` by keyboard, and their
 * order is judged by position on the screen. Server errors are arranged just before the action
 * they should hit, which is then repeated. Two of the tests restart the app to see that the order
 * was kept, and the third asks the server for the transaction counts.
 */
import type { Page } from '@playwright/test';
import { expect, test } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading, IN_DOUBT } from '../testing/page.ts';

/**
 * Allows for an emoji before the name and " Custom" after it, and is otherwise anchored at both
 * ends, so "Rent" does not match a longer name that starts the same way. The name goes in
 * unescaped.
 */
const row = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^([^\\w\\s]+ )?${name}( Custom)?$`) });

// By key: a busy machine takes a click for the hold that lifts a row.
const edit = (page: Page, name: string) => row(page, name).press('Enter');

async function chooseFromMenu(page: Page, action: string) {
  await button(page, 'Add or reorder').click();
  await page.getByRole('menuitem', { name: action }).click();
}

/**
 * Only the start of the button's name is compared, since the current value may follow the label.
 */
async function choose(page: Page, label: string, option: string) {
  await button(page, new RegExp(`^${label}`)).click();
  await page.getByRole('radio', { name: option }).click();
}

/** From top to bottom. */
async function expectOrder(page: Page, names: string[]) {
  const places = async () => {
    const boxes = await Promise.all(names.map((name) => row(page, name).boundingBox()));
    return boxes.map((box) => box?.y ?? NaN);
  };
  // Rows may still be moving or loading, so the positions are read afresh until they fit.
  await expect(async () => {
    const ys = await places();
    // Tops of 120, 180 and 240 equal their sorted copy; 180, 120 and 240 do not. `toSorted` leaves
    // the measured array as it was, where sorting in place would compare it with itself. Rows
    // between the named ones go unnoticed, so name the neighbours that matter.
    expect(ys).toEqual(ys.toSorted((a, b) => a - b));
  }).toPass();
}

async function openExpenses(page: Page) {
  await page.getByRole('radio', { name: 'Expenses' }).click();
  await expect(row(page, 'Housing')).toBeVisible();
}

test('a category is added, changed, moved, disabled and enabled, and stays so', async ({
  app,
  page,
  controls,
  allowConsoleError,
}) => {
  await app.open('/settings/categories');
  await openExpenses(page);
  await app.expectAccessible();

  // This refusal names a field, so its message is expected as text in the form and not as an
  // alert.
  await controls.refuse('Mobile_CreateCategoryMutation', { message: 'This name is taken.', field: 'name' });
  await chooseFromMenu(page, 'Add category');
  await expect(field(page, 'Name')).toBeFocused();
  await expect(page.getByRole('alert')).toHaveCount(0);
  await field(page, 'Name').fill('Allotment');
  await choose(page, 'Group', 'Housing');
  // What was typed is thrown away by no stray key.
  await page.keyboard.press('Escape');
  await app.expectAccessible();
  await button(page, 'Save').click();
  await expect(page.getByText('This name is taken.')).toBeVisible();
  await button(page, 'Save').click();

  await edit(page, 'Allotment');
  await field(page, 'Name').fill('Allotments');
  await button(page, 'Save').click();
  await expectOrder(page, ['Rent', 'Home Improvement', 'Allotments', 'Bills & Utilities']);

  allowConsoleError(/500/);
  // A failure, unlike a refusal, leaves open whether the change was made, hence the other message.
  // The list must then show the old order again, with Allotments still below Home Improvement.
  await controls.fail('Mobile_UpdateCategoryOrderMutation');
  await row(page, 'Allotments').press('Alt+ArrowUp');
  await expectAlert(page, IN_DOUBT);
  await expectOrder(page, ['Home Improvement', 'Allotments']);
  await row(page, 'Allotments').press('Alt+ArrowUp');
  await expectOrder(page, ['Rent', 'Allotments', 'Home Improvement']);
  // Home Improvement is last in Housing by now, so one step down carries it past the heading of
  // Bills & Utilities and makes it the first category there.
  await row(page, 'Home Improvement').press('Alt+ArrowDown');
  await expectOrder(page, ['Bills & Utilities', 'Home Improvement', 'Gas & Electric']);

  await edit(page, 'Rent');
  await button(page, 'Disable category').click();
  await button(page, 'Disable').click();
  // A disabled category keeps its row, through which it can be enabled again.
  await edit(page, 'Rent');
  await button(page, 'Enable category').click();
  await expect(row(page, 'Rent')).toBeVisible();

  await edit(page, 'Mortgage');
  await page.getByRole('switch', { name: 'Make this category a rollover fund' }).click();
  await button(page, 'Save').click();
  await expect(row(page, 'Mortgage')).toBeVisible();

  await app.restart();
  await openExpenses(page);
  await expectOrder(page, [
    'Mortgage',
    'Rent',
    'Allotments',
    'Bills & Utilities',
    'Home Improvement',
    'Gas & Electric',
  ]);
  await edit(page, 'Rent');
  await expect(button(page, 'Disable category')).toBeVisible();
  await button(page, 'Close').click();
  await edit(page, 'Mortgage');
  await expect(page.getByRole('switch', { name: 'Make this category a rollover fund' })).toBeChecked();
});

test('a category in use goes only when another takes its transactions', async ({ app, page, controls }) => {
  await app.open('/settings/categories');
  await openExpenses(page);
  await edit(page, 'Groceries');
  await button(page, 'Disable category').click();
  await expect(page.getByText(/You have \d+ transactions/)).toBeVisible();
  await expect(button(page, 'Disable')).toBeDisabled();
  await app.expectAccessible();

  await button(page, /^Recategorize as/).click();
  await expect(page.getByRole('button', { name: /Coffee/ })).toBeVisible();
  // The category that is going must not be offered as its own replacement.
  await expect(page.getByRole('button', { name: /Groceries/ })).toBeHidden();
  await page.getByRole('button', { name: /Restaurants/ }).click();
  await expect(
    page.getByText(/^Restaurants takes over the plan and balance, so it has \$\d+ (more|less)\.$/),
  ).toBeVisible();

  await controls.refuse('Mobile_DeleteCategoryMutation', { message: 'Not now.' });
  await button(page, 'Disable').click();
  await expectAlert(page, 'Not now.');
  await button(page, 'Disable').click();
  await expect(heading(page, 'Disable category')).toBeHidden();

  // Disabled categories are asked for as well: if Groceries were absent from the answer, its count
  // would be undefined and not the expected 0.
  const { categories } = await app.graphql<{ categories: { name: string; transactionsCount: number }[] }>(
    '{ categories(includeDisabledSystemCategories: true) { name transactionsCount } }',
  );
  const countOf = (name: string) => categories.find((category) => category.name === name)?.transactionsCount;
  expect(countOf('Groceries')).toBe(0);
  expect(countOf('Restaurants')).toBeGreaterThan(0);
});

test('groups are added, put in order and deleted, and their categories stay', async ({ app, page, controls }) => {
  await app.open('/settings/categories');
  await openExpenses(page);

  await controls.refuse('Mobile_AddCategoryGroupMutation', { message: 'Not now.' });
  await chooseFromMenu(page, 'Add group');
  await field(page, 'Name').fill('Outdoors');
  await choose(page, 'Budget', 'By group');
  await app.expectAccessible();
  await button(page, 'Save').click();
  await expectAlert(page, 'Not now.');
  await button(page, 'Save').click();
  await expectOrder(page, ['Outdoors', 'Housing']);

  await chooseFromMenu(page, 'Reorder groups');
  // Starting from Outdoors, Housing, Bills & Utilities, the first key press gives Outdoors, Bills
  // & Utilities, Housing, and the second gives Bills & Utilities, Outdoors, Housing. Nothing is
  // sent for good until Save.
  await page.getByRole('button', { name: /^Housing/ }).press('Alt+ArrowDown');
  await page.getByRole('button', { name: /^Outdoors/ }).press('Alt+ArrowDown');
  await button(page, 'Save').click();
  await expectOrder(page, ['Bills & Utilities', 'Outdoors', 'Housing']);

  await edit(page, 'Housing');
  await button(page, 'Delete group').click();
  // A group that still has categories can be deleted once a new home for them is chosen.
  await expect(button(page, 'Delete')).toBeDisabled();
  await choose(page, 'Move categories to', 'Outdoors');
  await button(page, 'Delete').click();

  await expect(row(page, 'Outdoors')).toBeVisible();
  await expect(row(page, 'Housing')).toBeHidden();
  await app.restart();
  // `openExpenses` would wait for the Housing row, which no longer exists, so the tab is chosen
  // directly here.
  await page.getByRole('radio', { name: 'Expenses' }).click();
  // Mortgage came from Housing and now has to stand between its new group and the next one.
  await expectOrder(page, ['Bills & Utilities', 'Outdoors', 'Mortgage', 'Food & Dining']);
});
