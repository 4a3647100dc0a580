/*
 * Drives budgeting through the page: setting up a first budget, switching the system, moving money
 * and resetting a rollover. Four of the tests have the server refuse a named operation, expect its
 * message, and press the same button again; the second press must go through with what was entered
 * before. Checks after `app.restart` show that a result was kept and did not merely stay on
 * screen. Where a test needs certain amounts or a certain system beforehand, it sets them through
 * GraphQL before opening the page.
 */
import type { Page } from '@playwright/test';
import { expect, test, type App } from '../testing/fixtures.ts';
import { button, expectAlert, field, heading } from '../testing/page.ts';

/**
 * The name becomes part of a regular expression as it is, so a name with special characters would
 * have to be escaped. The tests read the amount separately, from the accessible name.
 */
const planned = (page: Page, name: string) => page.getByRole('button', { name: new RegExp(`^${name}, planned`) });
const next = (page: Page) => button(page, 'Continue').click();
const radio = (page: Page, name: string) => page.getByRole('radio', { name });

/** A household that has an account, and neither history nor a budget. */
async function openWithoutBudget(page: Page, app: App) {
  await app.graphql(`mutation {
    createManualAccount(input: { type: "depository", subtype: "checking", name: "Checking", displayBalance: 100 }) {
      account { id }
    }
  }`);
  await app.open('/budget');
  await expect(page.getByText("We'll create a sample plan", { exact: false })).toBeVisible();
}

/**
 * The amount is typed and then expected back in the same spelling, so pass it the way the budget
 * displays it: "1,200" gives "Rent, planned $1,200", while "1200" would fill the field but miss
 * the final check. That check also waits until the saved amount is back in the list.
 */
async function enterAmount(page: Page, name: string, amount: string) {
  await planned(page, name).click();
  await expect(heading(page, name)).toBeVisible();
  await field(page, 'Amount').fill(amount);
  await button(page, 'Save').click();
  await expect(planned(page, name)).toHaveAccessibleName(`${name}, planned $${amount}`);
}

test.describe('without a budget', () => {
  // Holds for this block alone; the tests below it run on the default household, which already has
  // a budget.
  test.use({ householdOptions: { sample: false } });

  test('a category budget is set up step by step, and stays', async ({ app, page, controls }) => {
    await openWithoutBudget(page, app);
    // Has to be in place before the press it is meant for. It uses itself up on that request,
    // which is why the second press succeeds.
    await controls.refuse('Common_ResetBudget', { message: 'Not now.' });
    await button(page, 'Create my plan').click();
    await expectAlert(page, 'Not now.');

    await button(page, 'Create my plan').click();
    await expect(planned(page, 'Paychecks')).toHaveAccessibleName('Paychecks, planned $5,000');
    await app.expectAccessible();
    await next(page);

    await expect(heading(page, "Decide how you'd like to budget")).toBeVisible();
    await radio(page, 'Category Budget').click();
    await app.expectAccessible();
    await next(page);

    await enterAmount(page, 'Groceries', '450');
    await app.expectAccessible();
    await next(page);

    await expect(heading(page, "You're all set!")).toBeVisible();
    await button(page, 'Go to my budget').click();
    await expect(planned(page, 'Groceries')).toHaveAccessibleName('Groceries, planned $450');

    await app.restart();
    await expect(planned(page, 'Groceries')).toHaveAccessibleName('Groceries, planned $450');
    // Rent was not touched on the way, so its $1,500 comes from the sample plan and shows that
    // editing Groceries left the rest alone.
    await expect(planned(page, 'Rent')).toHaveAccessibleName('Rent, planned $1,500');
  });

  test('a flexible budget is set up from sorted expenses', async ({ app, page }) => {
    await openWithoutBudget(page, app);
    await button(page, 'Create my plan').click();
    await expect(planned(page, 'Paychecks')).toBeVisible();
    await next(page);
    await radio(page, 'Flex Budget').click();
    await next(page);
    await expect(heading(page, 'How flex budgeting works')).toBeVisible();
    await next(page);

    await app.expectAccessible();
    await button(page, 'Restaurants: Flexible').click();
    // A click moves the expense on to the next kind and changes the button's name with it. Two
    // clicks in a row on "Groceries: Flexible" would look for a name that is gone after the first,
    // whereas a double click finds the button once and takes it two kinds further, to Fixed.
    // Restaurants gets a single click and so comes up later, on the step with a frequency.
    await button(page, 'Groceries: Flexible').dblclick();
    await expect(button(page, 'Groceries: Fixed')).toBeVisible();
    await next(page);

    await expect(heading(page, 'Does this look right for your fixed expenses?')).toBeVisible();
    // Sorted in just before, and planned all the same.
    await expect(planned(page, 'Groceries')).toHaveAccessibleName('Groceries, planned $600');
    await enterAmount(page, 'Rent', '1,200');
    await next(page);

    await page.getByRole('button', { name: /^🍜 ?Restaurants/ }).click();
    await button(page, /^Expense Frequency/).click();
    await radio(page, 'Every 3 months').click();
    await field(page, 'Target Amount').fill('300.00');
    // Moves the focus out of the target field. The monthly budget then follows from target and
    // frequency: $300 every 3 months makes $100.00 a month.
    await field(page, 'Monthly budget').focus();
    await expect(field(page, 'Monthly budget')).toHaveValue('$100.00');
    await app.expectAccessible();
    await button(page, 'Save').click();
    await expect(
      page.getByRole('button', { name: /Restaurants.*Every 3 months · \$300.*\$100 a month/ }),
    ).toBeVisible();
    await next(page);

    await enterAmount(page, 'Flexible', '900');
    await next(page);
    await button(page, 'Go to my budget').click();

    await app.restart();
    await expect(planned(page, 'Rent')).toHaveAccessibleName('Rent, planned $1,200');
    // The monthly share is what the budget shows, $100, and not the target of $300.
    await expect(planned(page, 'Restaurants')).toHaveAccessibleName('Restaurants, planned $100');
    await expect(planned(page, 'Flexible')).toHaveAccessibleName('Flexible, planned $900');
  });
});

test('the budgeting system is switched once the server agrees, and the flexible budget rolls over', async ({
  app,
  page,
  controls,
}) => {
  await app.open('/budget');
  await button(page, 'Budget settings').click();
  await radio(page, 'Flex Budget').click();
  await page.getByRole('switch', { name: 'Make your Flexible budget a rollover' }).click();
  await field(page, 'Starting balance').fill('$25.00');
  await app.expectAccessible();

  await controls.refuse('Mobile_UpdateBudgetSettings', { message: 'Not now.' });
  await button(page, 'Save').click();
  await expectAlert(page, 'Not now.');
  // After a refusal the form stays open with the choices as they were, so the next press sends
  // them again without retyping.
  await expect(radio(page, 'Flex Budget')).toBeChecked();
  await expect(field(page, 'Starting balance')).toHaveValue('$25.00');

  await button(page, 'Save').click();
  await expect(page.getByText('Budget settings updated')).toBeVisible();
  await expect(planned(page, 'Flexible')).toBeVisible();

  await app.restart();
  await button(page, 'Budget settings').click();
  await expect(field(page, 'Starting balance')).toHaveValue('$25.00');
  await radio(page, 'Category Budget').click();
  // The starting balance belongs to the flexible budget and leaves the form as soon as the other
  // system is picked, before anything is saved.
  await expect(field(page, 'Starting balance')).toBeHidden();
  await button(page, 'Save').click();
  await expect(planned(page, 'Mortgage')).toBeVisible();
  await expect(planned(page, 'Flexible')).toBeHidden();
});

test('a flexible budget can be returned to from its settings', async ({ app, page }) => {
  // Done before the page is opened, so that the settings show Flex Budget as the saved system and
  // not as a fresh choice.
  await app.graphql('mutation { updateBudgetSettings(input: { budgetSystem: "fixed_and_flex" }) { budgetSystem } }');
  await app.open('/budget');
  // The settings take a moment to fade out. What goes wrong then shows when they are opened again.
  for (let visit = 0; visit < 2; visit++) {
    await button(page, 'Budget settings').click();
    await expect(radio(page, 'Flex Budget')).toBeChecked();
    await button(page, 'Close').click();
  }
  await expect(planned(page, 'Flexible')).toBeVisible();
});

/**
 * The part of a category that the query below asks for. The amounts are null where there is no
 * budget for the month, so read them with optional chaining.
 */
interface Category {
  id: string;
  name: string;
  group: { type: string };
  budgetAmountsForMonth: { plannedAmount: number; remainingAmount: number; previousMonthRolloverAmount: number } | null;
}

async function readCategories(app: App) {
  // The date part of the ISO string, such as 2031-04-09, which is the day in UTC and not in the
  // local time zone.
  const month = new Date().toISOString().slice(0, 10);
  const { categories } = await app.graphql<{ categories: Category[] }>(
    `query ($month: Date!) {
      categories {
        id
        name
        group { type }
        budgetAmountsForMonth(month: $month) { plannedAmount remainingAmount previousMonthRolloverAmount }
      }
    }`,
    { month },
  );
  return categories;
}

/**
 * Sets the planned amount of one category for the current month, found by its exact name; if two
 * share a name, the first is taken. Call it before opening the budget, so that the page loads with
 * the new amount.
 */
async function plan(app: App, name: string, amount: number) {
  const categoryId = (await readCategories(app)).find((category) => category.name === name)?.id;
  await app.graphql(
    `mutation ($input: UpdateOrCreateBudgetItemMutationInput!) { updateOrCreateBudgetItem(input: $input) { budgetItem { id } } }`,
    { input: { categoryId, amount, startDate: new Date().toISOString().slice(0, 10), timeframe: 'month' } },
  );
}

test('money is moved between two budgets, once, when the server agrees', async ({ app, page, controls }) => {
  // These amounts carry the sums at the end: moving 40 leaves Pets with 900 - 40 = 860 and
  // Groceries with 10 + 40 = 50.
  await plan(app, 'Pets', 900);
  await plan(app, 'Groceries', 10);
  await app.open('/budget');
  await planned(page, 'Groceries').scrollIntoViewIfNeeded();
  // Looks for an overspent row, such as one ending in "-$1,250 remaining". The first one need not
  // be Groceries, which is why both From and To are picked explicitly in the sheet.
  await page
    .getByRole('button', { name: /, -\$[\d,]+ remaining$/ })
    .first()
    .click();
  await expect(heading(page, 'Move money')).toBeVisible();
  // The budget stays in sight behind the sheet.
  await expect(page.getByText('Left to budget')).toBeVisible();

  await button(page, /^From/).click();
  await page.getByPlaceholder('Search...').fill('Pets');
  await page.getByRole('button', { name: /Pets/ }).click();
  // More than Pets can have left out of its 900, to provoke the check against the remaining
  // amount.
  await field(page, 'Amount').fill('99999');
  await button(page, /^To/).click();
  await page.getByPlaceholder('Search...').fill('Groceries');
  await page.getByRole('button', { name: /Groceries/ }).click();
  await app.expectAccessible();

  await button(page, 'Move').click();
  await expectAlert(page, /is greater than the \$\d+ remaining/);

  await field(page, 'Amount').fill('40');
  await controls.refuse('Mobile_MoveMoneyScreenMutation', { message: 'Not now.' });
  await button(page, 'Move').click();
  await expectAlert(page, 'Not now.');
  await button(page, 'Move').click();
  await expect(page.getByText('Success!')).toBeVisible();
  // The message has to be gone before the list is read, as the sheet closes on its own after a
  // success.
  await expect(page.getByText('Success!')).toBeHidden();
  await expect(planned(page, 'Groceries')).toHaveAccessibleName('Groceries, planned $50');
  // Move was pressed three times. The oversized amount was stopped before any request, so the
  // refused and the accepted one make two.
  expect(await controls.requests('Mobile_MoveMoneyScreenMutation')).toHaveLength(2);

  await app.restart();
  await expect(planned(page, 'Groceries')).toHaveAccessibleName('Groceries, planned $50');
  await expect(planned(page, 'Pets')).toHaveAccessibleName('Pets, planned $860');
});

test("a category's rollover starts afresh after a yes", async ({ app, page, controls }) => {
  // Takes the first category that carries something over. The truthiness test passes by a missing
  // budget, null and a rollover of 0 alike, since with those there would be nothing to reset.
  const rolled = (await readCategories(app)).find((each) => each.budgetAmountsForMonth?.previousMonthRolloverAmount);
  await app.open(`/categories/${rolled?.id}`);
  // The first digit must be 1 to 9, so "-$120 from earlier months" fits and "$0 from earlier
  // months" does not. This makes the $0 further down a real change.
  await expect(page.getByText(/^-?\$[1-9][\d,]* from earlier months$/)).toBeVisible();

  await controls.refuse('Mobile_ResetRolloverMutation', { message: 'Not now.' });
  await button(page, 'Reset rollover').click();
  await expect(page.getByText(/change the rollover balance to \$0 for/)).toBeVisible();
  await button(page, "Yes, I'm Sure").click();
  await expectAlert(page, 'Not now.');
  // The refusal leaves the question open, so it is answered again without pressing Reset rollover
  // a second time.
  await button(page, "Yes, I'm Sure").click();

  await expect(page.getByText('$0 from earlier months')).toBeVisible();
  await app.restart();
  await expect(page.getByText('$0 from earlier months')).toBeVisible();
});
