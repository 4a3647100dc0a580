import { EXCESS_BUDGET_TYPE } from '../../constants/budget';
import { BudgetVariability, CategoryGroupType } from '../../generated/graphql';
import type { BudgetSectionType } from './amounts';
import type { BudgetSummarySection, BudgetTotal, BudgetTotalSection } from './summary';

export type BudgetOverviewTab = 'summary' | 'income' | 'expenses';

type BudgetOverviewRow = BudgetTotal & {
  id: string;
  type: BudgetSectionType;
  /** It is spent a little each day, so it can be ahead of its pace. */
  hasPace?: boolean;
};

const SECTION_TYPES = { income: CategoryGroupType.INCOME, expenses: CategoryGroupType.EXPENSE };

/** The totals of one view. A flexible budget's expenses are its buckets, any other's its groups. */
export function getBudgetOverviewDataForTab(
  summary: readonly BudgetSummarySection[],
  tab: BudgetOverviewTab,
): BudgetOverviewRow[] {
  const sections = summary.filter((section): section is BudgetTotalSection => section.type !== EXCESS_BUDGET_TYPE);
  if (tab === 'summary') return sections.map((section) => ({ ...section, id: section.type }));

  const section = sections.find(({ type }) => type === SECTION_TYPES[tab]);
  if (!section) return [];
  const { type, budgetVariabilities, categoryGroups = {} } = section;
  return (
    budgetVariabilities?.map((bucket) => ({
      ...bucket,
      id: bucket.type,
      type,
      hasPace: bucket.type === BudgetVariability.FLEXIBLE,
    })) ?? Object.entries(categoryGroups).map(([id, group]) => ({ ...group, id, type }))
  );
}
