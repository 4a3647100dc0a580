/*
 * Checks that spending over a budget raises a notification, that it leads to the category, and
 * that it isn't repeated after a restart. A budget is planned through the server for a category
 * without spending, and a new transaction is then moved into that category on screen.
 */
import { expect, test, type App } from '../testing/fixtures.ts';
import { button } from '../testing/page.ts';
import { transactionDetail } from '../transactions/transactionDetail.helpers.ts';

interface BudgetData {
  budgetData: {
    monthlyAmountsByCategory: {
      category: { id: string; name: string; group: { type: string } };
      monthlyAmounts: { actualAmount: number; plannedCashFlowAmount: number | null }[];
    }[];
  };
}

/** Plans $50 of this month for a category in which nothing has been spent, and gives its name. */
async function planSomethingUnused(app: App) {
  // Cuts today's date, in UTC, down to its year and month and adds the first day, so the 17th
  // becomes the 01 of the same month.
  const startDate = `${new Date().toISOString().slice(0, 7)}-01`;
  const { budgetData } = await app.graphql<BudgetData>(
    `query ($startDate: Date!) { budgetData(startMonth: $startDate, endMonth: $startDate) { monthlyAmountsByCategory {
      category { id name group { type } } monthlyAmounts { actualAmount plannedCashFlowAmount }
    } } }`,
    { startDate },
  );
  // Start and end are the same month, so the first monthly amount is the one that counts. A
  // category without a planned amount, shown by null, is passed over.
  const unused = budgetData.monthlyAmountsByCategory.find(
    ({ category, monthlyAmounts: [month] }) =>
      category.group.type === 'expense' && month?.actualAmount === 0 && month.plannedCashFlowAmount !== null,
  );
  const input = { categoryId: unused?.category.id, startDate, amount: 50, timeframe: 'month' };
  await app.graphql(
    `mutation ($input: UpdateOrCreateBudgetItemMutationInput!) {
      updateOrCreateBudgetItem(input: $input) { budgetItem { id } }
    }`,
    { input },
  );
  return unused?.category.name ?? '';
}

test('an expense over budget lights the bell, and is told once', async ({ page, app }) => {
  const detail = transactionDetail(page, app);
  const category = await planSomethingUnused(app);
  const told = button(page, new RegExp(`${category} is over budget`));
  const transactionId = await detail.create();
  // This check runs before the transaction is given the category, so the alert looked for below is
  // one that follows from the choice.
  await app.graphql('mutation { checkActivity { user { id } } }');

  await app.open(`/transactions/${transactionId}`);
  await detail.chooseCategory(category);
  await page.getByRole('tab', { name: 'Dashboard' }).click();
  await button(page, 'Notifications, new').click();
  await told.click();
  await expect(page).toHaveURL(/\/categories\//);
  await expect(button(page, /^Aspen Market/)).toBeVisible();

  await app.restart();
  await app.open('/notifications');
  // Exactly one is expected, as a second telling of the same overspending would make it two.
  await expect(told).toHaveCount(1);
});
