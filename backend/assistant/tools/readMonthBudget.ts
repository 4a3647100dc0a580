import { sum } from 'es-toolkit';
import { readBudget, type Budget } from '../../budget/budget.ts';
import type { Amounts } from '../../budget/amounts.ts';
import { listLines } from '../../budget/lines.ts';
import { readStatus } from '../../budget/status.ts';
import { fromCents } from '../../frame/money.ts';
import { endOfMonth, startOfMonth } from '../../frame/months.ts';
import { entity, formatDollars, linkBlock, tableBlock, text } from '../blocks/blocks.ts';
import { day, defineTool, listOf, oneOf } from './defineTool.ts';
import { readPlannedElsewhere } from './plannedElsewhere.ts';
import { difference } from './readMoney.ts';

const MAX_TABLE_ROWS = 12;

const toFigures = ({ planned, rollover, actual, remaining, offBudget }: Amounts) => ({
  planned: fromCents(planned ?? 0),
  carried: fromCents(rollover ?? 0),
  actual: fromCents(actual),
  remaining: fromCents(remaining ?? 0),
  leftOut: fromCents(offBudget),
});

const only = ([amounts]: Amounts[]) => amounts && toFigures(amounts);

/** The budgets that these categories and groups count against, each with the names of those that have no own one. */
function findLines(budget: Budget, ids: string[]) {
  const lines = listLines(budget);
  if (ids.length === 0) return lines.map((line) => ({ ...line, sharedBy: [] as string[] }));
  const { categories, groups } = budget;
  const asked = [...categories, ...groups].filter(({ id }) => ids.includes(id));
  return lines.flatMap((line) => {
    const isAsked = ids.includes(line.id);
    const counting = line.categories.filter(
      (category) => lines.find((each) => each.categories.includes(category)) === line,
    );
    const found = asked.filter(({ id }) => counting.some((category) => category.id === id || category.groupId === id));
    if (!isAsked && found.length === 0) return [];
    return { ...line, sharedBy: isAsked || line.kind === 'category' ? [] : found.map(({ name }) => name) };
  });
}

export const readMonthBudget = defineTool({
  name: 'readMonthBudget',
  description:
    "One month's budget, in dollars: what was planned, what earlier months handed on (`carried`), what was spent or " +
    'earned, and what is left. Below zero, more was spent than planned. What was spent but became known too late to ' +
    'lessen what is left is `leftOut`. `leftToBudget` is the planned income, less ' +
    'what is planned for spending, goals and debts. A category without a plan of its own ' +
    'shares a budget with others: then the row is that budget, and `sharedBy` names the categories that were asked for.',
  parameters: {
    month: day('Any day of the month; absent for this month'),
    kind: oneOf('Only the planned income or only the planned spending', ['spending', 'income']),
    categories: listOf('Ids of categories or of whole groups, or "flexible" for the flexible budget; absent for all'),
  },
  describe: () => ({ title: 'Checking your budget' }),
  async run(scope, { month, kind, categories: ids = [] }) {
    const start = startOfMonth(month ?? scope.today());
    const [{ hasBudget }, budget] = [await readStatus(scope), await readBudget(scope, start, start)];
    const { income, expenses } = budget.totals;
    const elsewhere = await readPlannedElsewhere(scope, start);
    const spare = fromCents((income[0]?.planned ?? 0) - (expenses[0]?.planned ?? 0));
    const leftToBudget = difference(spare, sum(Object.values(elsewhere)));
    const isAll = ids.length === 0;
    const rows = findLines(budget, ids)
      .map(({ categories: _, amounts, ...line }) => ({ ...line, ...toFigures(amounts) }))
      .filter(({ type }) => !kind || (type === 'income') === (kind === 'income'))
      .filter(({ planned, actual, remaining }) => !isAll || planned || actual || remaining)
      .sort((a, b) => b.actual - a.actual);
    const period = { startDate: start, endDate: endOfMonth(start) };
    const table = tableBlock(
      ['Category', 'Left', kind === 'income' ? 'Earned' : 'Spent', 'Budget'],
      rows
        .filter(({ type }) => kind ?? (!isAll || type === 'expense'))
        .slice(0, MAX_TABLE_ROWS)
        .map((row) => [
          row.kind === 'category' ? entity('category', row.id, row.name, period) : text(row.name),
          ...[row.remaining, row.actual, row.planned].map((dollars) => text(formatDollars(dollars))),
        ]),
    );
    const link = linkBlock('/plan', 'Open your budget', 'See every category and change the plan');
    return {
      data: {
        month: start,
        hasBudget,
        income: only(income),
        expenses: only(expenses),
        ...elsewhere,
        leftToBudget,
        rows,
      },
      blocks: hasBudget ? [...table, ...link] : linkBlock('/plan', 'Make a budget', 'Plan what each month may cost'),
    };
  },
});
