/*
 * Measures how long the budget takes to react to a click, and how long the server needs for a
 * month of it. The page benchmarks first bring the app to rest, then take the time inside the
 * browser, so that the test runner's own messages are not counted. The server benchmark prepares
 * rollovers, sends the query once unmeasured and then times the same query again.
 */
import type { Locator, Page } from '@playwright/test';
import { benchmark } from '../testing/benchmark.ts';
import type { App } from '../testing/fixtures.ts';
import { button, field } from '../testing/page.ts';

const CATEGORY = 'Paychecks';
/**
 * Matches the start of the label, so the row is found whatever amount follows the dollar sign.
 */
const PLANNED = `[aria-label^="${CATEGORY}, planned $"]`;

async function openBudget(page: Page, app: App) {
  await app.open('/budget');
  await page.locator(PLANNED).waitFor();
  // Requests still under way would otherwise compete with the click that is timed next.
  await page.waitForLoadState('networkidle');
}

/** The time from a click until something that matches the selector is on the screen. */
const clickUntilShown = (target: Locator, selector: string) =>
  target.evaluate(async (element: HTMLElement, wanted) => {
    // An element at opacity 0 counts as not shown, so a fade-in is not taken as done before it
    // starts.
    const isShown = () =>
      [...document.querySelectorAll(wanted)].some((match) => match.checkVisibility({ opacityProperty: true }));
    const start = performance.now();
    element.click();
    // Looks once a frame, so the result is no finer than the time between two frames.
    while (!isShown()) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  }, selector);

benchmark({ name: 'Budget: first rows', unit: 'ms', goal: 400 }, async ({ page, app }) => {
  await app.open('/');
  await page.waitForLoadState('networkidle');
  return clickUntilShown(page.getByRole('tab', { name: 'Budget' }), PLANNED);
});

benchmark({ name: "Budget: a category's detail", unit: 'ms', goal: 400 }, async ({ page, app }) => {
  await openBudget(page, app);
  // The dollar sign ties the category to the end of the name, which leaves out the button whose
  // name goes on with ", planned $".
  const row = page.getByRole('button', { name: new RegExp(`${CATEGORY}$`) });
  return clickUntilShown(row, `[aria-label^="Change category from ${CATEGORY}"]`);
});

benchmark({ name: 'Budget: another month', unit: 'ms', goal: 200 }, async ({ page, app }) => {
  await openBudget(page, app);
  return page.locator('[aria-checked="true"][aria-label*=" 20"]').evaluate(async (month) => {
    const readEarned = () => /\$[\d,]+ earned/.exec(document.body.textContent)?.[0];
    const before = readEarned();
    const start = performance.now();
    (month.previousElementSibling as HTMLElement).click();
    // The sum may vanish while the month loads, so a missing one counts as not ready. The two
    // months must differ in what was earned, or the loop finds no end.
    while (!readEarned() || readEarned() === before) await new Promise(requestAnimationFrame);
    return performance.now() - start;
  });
});

benchmark({ name: 'Budget: a saved amount shows', unit: 'ms', goal: 17 }, async ({ page, app }) => {
  await openBudget(page, app);
  const label = await page.locator(PLANNED).getAttribute('aria-label');
  // "Paychecks, planned $5,000" gives 5000 and then 5001, so the label waited for, with "$5,001",
  // cannot be there already.
  const amount = Number(label?.replace(/\D/g, '')) + 1;
  await page.locator(PLANNED).click();
  await field(page, 'Amount').fill(String(amount));
  // A person still types when the sheet's chart is drawn.
  await page.waitForLoadState('networkidle');
  // A trial waits until the button can be clicked but does not click. The timed click runs in the
  // page and does no such waiting.
  await button(page, 'Save').click({ trial: true });
  return clickUntilShown(
    button(page, 'Save'),
    `[aria-label="${CATEGORY}, planned $${amount.toLocaleString('en-US')}"]`,
  );
});

const MONTH = `query ($month: Date!) {
  budgetStatus { hasBudget hasTransactions }
  budgetData(startMonth: $month, endMonth: $month) {
    monthlyAmountsByCategory { category { id } monthlyAmounts { ...Amounts } }
    monthlyAmountsByCategoryGroup { categoryGroup { id } monthlyAmounts { ...Amounts } }
    monthlyAmountsForFlexExpense { monthlyAmounts { ...Amounts } }
    totalsByMonth { month totalIncome { plannedAmount } totalExpenses { plannedAmount actualAmount remainingAmount } }
  }
  categoryGroups { id name order type categories { id name icon order group { id } rolloverPeriod { id startMonth } } }
}
fragment Amounts on BudgetMonthlyAmounts {
  month plannedCashFlowAmount actualAmount remainingAmount previousMonthRolloverAmount rolloverType
}`;

const START_ROLLOVER = 'mutation ($input: UpdateCategoryInput!) { updateCategory(input: $input) { category { id } } }';

benchmark({ name: 'Server: a month of the budget', unit: 'ms', goal: 80 }, async ({ app }) => {
  const month = new Date().toISOString().slice(0, 7);
  // Goes back two years and adds the first day: 2031-05 becomes 2029-05-01.
  const rolloverStartMonth = `${Number(month.slice(0, 4)) - 2}${month.slice(4)}-01`;
  const { categories } = await app.graphql<{ categories: { id: string; group: { type: string } }[] }>(
    '{ categories { id group { type } } }',
  );
  // Up to ten expense categories get a rollover with a long past, so the timed answer has to
  // include them.
  for (const { id } of categories.filter(({ group }) => group.type === 'expense').slice(0, 10)) {
    await app.graphql(START_ROLLOVER, { input: { id, rolloverEnabled: true, rolloverStartMonth } });
  }
  // The first request of a process also compiles the code that answers it.
  await app.graphql(MONTH, { month: `${month}-01` });
  const start = performance.now();
  await app.graphql(MONTH, { month: `${month}-01` });
  return performance.now() - start;
});
