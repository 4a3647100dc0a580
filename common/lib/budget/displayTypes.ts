import type {
  BudgetVariability,
  CategoryGroupType,
  Common_GetJointPlanningDataQuery as PlanningData,
} from '../../generated/graphql';
import type { BudgetAmounts, BudgetSectionType } from './amounts';

type CategoryGroup = PlanningData['categoryGroups'][number];
export type Goal =
  PlanningData['goalsV2'][number] | NonNullable<PlanningData['savingsGoalMonthlyBudgetAmounts'][number]['savingsGoal']>;
type DebtAccount = NonNullable<PlanningData['debtPaydownMonthlyBudgetAmounts'][number]['account']>;

/** One row of the budget. */
export interface DisplayBudgetItem {
  id: string;
  name: string;
  icon?: string;
  itemType: 'category' | 'category_group' | 'goal' | 'debt_paydown';
  amounts?: BudgetAmounts;
  groupId: string;
  groupType: BudgetSectionType;
  /** The bucket that it belongs to. Only expenses have one. */
  budgetVariability?: BudgetVariability;
  excludeFromBudget?: boolean;
  /** Its group is budgeted as a whole. */
  groupLevelBudgetingEnabled?: boolean;
  rolloverPeriod?: CategoryGroup['rolloverPeriod'];
  goal?: Goal;
  /** One from before the savings goals, which is planned in the list itself. */
  isEarlierGoal?: boolean;
  debtAccount?: DebtAccount;
}

/** A section of the budget: a category group, a bucket of the flexible budget, the goals or the debts. */
export interface DisplayBudgetGroup {
  id: string;
  type: BudgetSectionType;
  name: string;
  budgetVariability?: BudgetVariability;
  groupLevelBudgetingEnabled?: boolean;
  rolloverPeriod?: CategoryGroup['rolloverPeriod'];
  budgetedCategories: DisplayBudgetItem[];
  budgetedAmounts: BudgetAmounts;
  unbudgetedCategories: DisplayBudgetItem[];
  unbudgetedAmounts?: BudgetAmounts;
  /** It stands for a category group, which can be opened. */
  isSectionEditable?: boolean;
  isGoalsSection?: boolean;
  isDebtPaydownSection?: boolean;
  sectionTitle?: string;
}

interface DisplayBudgetType {
  title: string;
  type: CategoryGroupType;
  displayGroups: DisplayBudgetGroup[];
}

export interface DisplayBudget {
  startDate: string;
  displayTypes: DisplayBudgetType[];
  hiddenGroupsByType: Partial<Record<CategoryGroupType, DisplayBudgetGroup[]>>;
  goalsSections: DisplayBudgetGroup[];
  debtPaydownSections: DisplayBudgetGroup[];
}
