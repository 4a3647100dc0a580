/*
 * Turns a business report into the figures and lists that the profit and loss table shows. The
 * rows are split by owner, gathered into category groups, and divided into income and expenses,
 * while the totals come from the summaries and not from the rows. Whether a household summary
 * exists decides how the totals are made. Expenses stay negative all the way, so each net figure
 * is a sum and nothing is subtracted.
 */
import { sortBy } from 'es-toolkit';
import { CategoryGroupType } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { sumCurrencyAmounts } from '@common/lib/money';
import type { CashFlowGroupMode } from '../saved/viewState';
import type { BusinessReport } from '../useBusinessReport';

/** One category, or one group. Amounts are signed throughout: income is positive, an expense negative. */
export interface ProfitLossBreakdownItem {
  id: string;
  name: string;
  icon?: Maybe<string>;
  amount: number;
  type: CategoryGroupType;
}

export interface ProfitLossGroup extends ProfitLossBreakdownItem {
  categories: ProfitLossBreakdownItem[];
}

/**
 * In group mode the plain breakdowns hold the same groups as the grouped ones. Otherwise they hold
 * single categories.
 */
interface OwnerBreakdowns {
  incomeBreakdown: ProfitLossBreakdownItem[];
  incomeGroupedBreakdown: ProfitLossGroup[];
  expenseBreakdown: ProfitLossBreakdownItem[];
  expenseGroupedBreakdown: ProfitLossGroup[];
}

export interface ProfitLossBusinessEntity extends OwnerBreakdowns {
  id: string;
  name: string;
  color?: Maybe<string>;
  logoUrl?: Maybe<string>;
  grossIncome: number;
  expenses: number;
  netIncome: number;
}

export interface ProfitLossData {
  /** With the household: its own income and what the businesses made. */
  totalIncome: number;
  /**
   * Zero where the report has no household summary.
   */
  personalIncome: number;
  /** The businesses' expenses where only businesses are left. */
  personalExpenses: number;
  netCashFlow: number;
  household: OwnerBreakdowns;
  /** The most profitable first. */
  businessEntities: ProfitLossBusinessEntity[];
  isBusinessOnlyView: boolean;
}

/**
 * Sorts by size whatever the sign, so an expense of -600 stands before one of -70.
 */
const byAmount = <Item extends { amount: number }>(items: readonly Item[]) =>
  sortBy(items, [({ amount }) => -Math.abs(amount)]);

function toGroups(rows: BusinessReport['reports']): ProfitLossGroup[] {
  const groups = new Map<string, ProfitLossGroup>();
  for (const { groupBy, summary } of rows) {
    // Rows without a category or with a zero sum are left out, and a group that has only such rows
    // never comes into being.
    if (!groupBy.category || summary.sum === 0) continue;
    const { id, name, icon, group } = groupBy.category;
    // The amount of 0 is a placeholder until all rows are in. The return below replaces it with
    // the sum of the categories.
    const known = groups.get(group.id) ?? {
      id: group.id,
      name: group.name,
      type: group.type,
      amount: 0,
      categories: [],
    };
    known.categories.push({ id, name, icon, amount: summary.sum, type: group.type });
    groups.set(group.id, known);
  }
  return byAmount(
    [...groups.values()].map((group) => ({
      ...group,
      amount: sumCurrencyAmounts(group.categories.map(({ amount }) => amount)),
      categories: byAmount(group.categories),
    })),
  );
}

function getBreakdowns(rows: BusinessReport['reports'], groupMode: CashFlowGroupMode): OwnerBreakdowns {
  const groups = toGroups(rows);
  // Whatever is not INCOME counts as an expense, so a group of another type would land among the
  // expenses.
  const isIncome = ({ type }: ProfitLossGroup) => type === CategoryGroupType.INCOME;
  // Categories are sorted again after flattening, because they come out group by group. Home with
  // 600 and 70 and Food with 300 would otherwise give 600, 70, 300.
  const flatten = (side: ProfitLossGroup[]): ProfitLossBreakdownItem[] =>
    groupMode === 'group' ? side : byAmount(side.flatMap(({ categories }) => categories));
  const income = groups.filter(isIncome);
  const expenses = groups.filter((group) => !isIncome(group));
  return {
    incomeBreakdown: flatten(income),
    incomeGroupedBreakdown: income,
    expenseBreakdown: flatten(expenses),
    expenseGroupedBreakdown: expenses,
  };
}

/** The profit and loss of the household and its businesses. */
export function transformProfitLossData(report: BusinessReport, groupMode: CashFlowGroupMode): ProfitLossData {
  // Without an id this finds the household's rows: a null businessEntity yields undefined, which
  // equals the missing id.
  const getOwned = (id?: string) =>
    getBreakdowns(
      report.reports.filter(({ groupBy }) => groupBy.businessEntity?.id === id),
      groupMode,
    );
  // Undefined when no summary lacks a business, which is what leads to the view of businesses
  // alone.
  const household = report.businessEntitySummaries.find(({ businessEntity }) => !businessEntity)?.summary;
  const entities = report.businessEntitySummaries.flatMap(({ businessEntity, summary }) => {
    if (!businessEntity) return [];
    const { sumIncome, sumExpense, savings } = summary;
    const { id, name, color, logoUrl } = businessEntity;
    // The net income is taken over from savings and not worked out again from the other two.
    const figures = { grossIncome: sumIncome, expenses: sumExpense, netIncome: savings };
    return [{ id, name, color, logoUrl, ...figures, ...getOwned(id) }];
  });
  const sumOf = (key: 'grossIncome' | 'expenses' | 'netIncome') => sumCurrencyAmounts(entities.map((one) => one[key]));

  // An empty report has neither household nor businesses. It is no business view, and its totals
  // are zero.
  const isBusinessOnlyView = !household && entities.length > 0;
  const personalIncome = household?.sumIncome ?? 0;
  // A business enters the household's total with its net result, its expenses already taken off.
  // With businesses alone the gross income is used, because personalExpenses then carries their
  // expenses. Either way each expense counts once in netCashFlow.
  const totalIncome = isBusinessOnlyView
    ? sumOf('grossIncome')
    : sumCurrencyAmounts([personalIncome, sumOf('netIncome')]);
  const personalExpenses = isBusinessOnlyView ? sumOf('expenses') : (household?.sumExpense ?? 0);

  return {
    totalIncome,
    personalIncome,
    personalExpenses,
    netCashFlow: sumCurrencyAmounts([totalIncome, personalExpenses]),
    household: getOwned(),
    businessEntities: sortBy(entities, [({ netIncome }) => -netIncome]),
    isBusinessOnlyView,
  };
}
