import { isInBudget, readBudget, type Budget } from '../../budget/budget.ts';
import type { Amounts } from '../../budget/amounts.ts';
import { readStatus } from '../../budget/status.ts';
import { fromCents } from '../../frame/money.ts';
import { startOfMonth } from '../../frame/months.ts';
import { entity, formatDollars, linkBlock, tableBlock, text } from '../blocks/blocks.ts';
import { day, defineTool, listOf, oneOf } from './defineTool.ts';

const MAX_TABLE_ROWS = 12;

const toFigures = ({ planned, actual, remaining }: Amounts) => ({
  planned: fromCents(planned ?? 0),
  actual: fromCents(actual),
  remaining: fromCents(remaining ?? 0),
});

const only = ([amounts]: Amounts[]) => amounts && toFigures(amounts);

/** Each category with a budget of its own, and each group that is budgeted as a whole. */
function listRows({ categories, groups, byCategory, byGroup }: Budget) {
  const wholeGroups = groups.filter((group) => group.groupLevelBudgetingEnabled && group.type !== 'transfer');
  const isOfWhole = (groupId: string) => wholeGroups.some(({ id }) => id === groupId);
  const rows = [
    ...categories
      .filter((category) => isInBudget(category) && !isOfWhole(category.groupId))
      .map((category) => ({ ...category, isGroup: false, amounts: byCategory.get(category.id) })),
    ...wholeGroups.map((group) => ({ ...group, groupId: group.id, isGroup: true, amounts: byGroup.get(group.id) })),
  ];
  return rows.flatMap(({ id, groupId, name, type, isGroup, amounts }) => {
    const figures = only(amounts ?? []);
    return figures ? { id, groupId, name, type, isGroup, ...figures } : [];
  });
}

export const readMonthBudget = defineTool({
  name: 'readMonthBudget',
  description:
    "One month's budget, in dollars: what was planned, what was spent or earned, and what is left, which includes " +
    'what earlier months handed on. Below zero, more was spent than planned.',
  parameters: {
    month: day('Any day of the month; absent for this month'),
    kind: oneOf('Only the planned income or only the planned spending', ['spending', 'income']),
    categories: listOf('Ids of categories or of whole groups; absent for all'),
  },
  describe: () => ({ title: 'Checking your budget' }),
  async run(scope, { month, kind, categories }) {
    const start = startOfMonth(month ?? scope.today());
    const [{ hasBudget }, budget] = [await readStatus(scope), await readBudget(scope, start, start)];
    const { income, expenses } = budget.totals;
    const rows = listRows(budget)
      .filter(({ type }) => !kind || (type === 'income') === (kind === 'income'))
      .filter(({ id, groupId }) => !categories?.length || categories.includes(id) || categories.includes(groupId))
      .filter(({ planned, actual, remaining }) => categories?.length || planned || actual || remaining)
      .sort((a, b) => b.actual - a.actual);
    const table = tableBlock(
      ['Category', 'Left', kind === 'income' ? 'Earned' : 'Spent', 'Budget'],
      rows
        .filter(({ type }) => kind ?? (categories?.length || type === 'expense'))
        .slice(0, MAX_TABLE_ROWS)
        .map((row) => [
          row.isGroup ? text(row.name) : entity('category', row.id, row.name),
          ...[row.remaining, row.actual, row.planned].map((dollars) => text(formatDollars(dollars))),
        ]),
    );
    const link = linkBlock('/plan', 'Open your budget', 'See every category and change the plan');
    return {
      data: { month: start, hasBudget, income: only(income), expenses: only(expenses), rows },
      blocks: hasBudget ? [...table, ...link] : linkBlock('/plan', 'Make a budget', 'Plan what each month may cost'),
    };
  },
});
