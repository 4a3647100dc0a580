/*
 * Turns a short list of sample groups into planning data for a single month, so that the amounts
 * of categories, groups and the month all derive from the same few numbers. Each group first
 * becomes a record with its ids and figures. The records feed the group list and the group
 * amounts, and are flattened into rows that the month's totals sum by type and variability.
 * Figures keep short names while they are computed and take the schema's field names at the end.
 */
import { sumBy } from 'es-toolkit';
import {
  BudgetSystem,
  BudgetVariability,
  CategoryGroupType,
  type Common_GetJointPlanningDataQuery as PlanningData,
} from '../../generated/graphql';
import type { DeepPartial } from '../../mocks/types';
import { getStartOfCurrentMonthISO } from '../dates';
import { getVariability } from './variability';

interface Plan {
  planned?: number;
  actual?: number;
  rollover?: number;
  /** Set where the rollover is on. */
  rolloverType?: string;
  /**
   * Picks the bucket of an expense: the group's counts when it is whole, else the category's.
   * Unset, it falls back to the default in `getVariability`.
   */
  variability?: BudgetVariability;
}

/** A name is an id as well. */
interface SampleCategory extends Plan {
  name: string;
  excludeFromBudget?: boolean;
}

interface SampleGroup extends Plan {
  /**
   * Two groups of one name would share an id, and a lookup by id would find just one of them.
   */
  name: string;
  type?: CategoryGroupType;
  /** It is budgeted as a whole, by its own plan. */
  isWhole?: boolean;
  categories: SampleCategory[];
}

interface Options {
  /**
   * Readers compare it as text, so it needs the form of the date they look up, such as 2024-03-01.
   */
  month?: string;
  /** The plan of the flexible bucket. With it, the household has a flexible budget. */
  flexible?: number;
}

const { INCOME, EXPENSE } = CategoryGroupType;

/**
 * Missing amounts count as 0. With 100 planned, 20 rolled over and 70 spent, 50 remain.
 */
const getFigures = ({ planned = 0, actual = 0, rollover = 0, rolloverType }: Plan) => ({
  planned,
  actual,
  rollover,
  remaining: planned + rollover - actual,
  rolloverType: rolloverType ?? null,
});

/**
 * The rollover type is left out because it can't be summed.
 */
type Figures = Pick<ReturnType<typeof getFigures>, 'planned' | 'actual' | 'rollover' | 'remaining'>;

const sumFigures = (list: Figures[]): Figures => ({
  planned: sumBy(list, ({ planned }) => planned),
  actual: sumBy(list, ({ actual }) => actual),
  rollover: sumBy(list, ({ rollover }) => rollover),
  remaining: sumBy(list, ({ remaining }) => remaining),
});

const toTotals = (figures: Figures) => ({
  plannedAmount: figures.planned,
  actualAmount: figures.actual,
  remainingAmount: figures.remaining,
  previousMonthRolloverAmount: figures.rollover,
});

/** The server's answer for a month in which these groups are planned. */
export function makePlan(
  groups: SampleGroup[],
  { month = getStartOfCurrentMonthISO(), flexible }: Options = {},
): DeepPartial<PlanningData> {
  // The schema holds a list of months, hence the array of one. An undefined rollover type takes
  // the default, so the field is null rather than missing.
  const toMonth = (figures: Figures, rolloverType: string | null = null) => [
    {
      month,
      plannedCashFlowAmount: figures.planned,
      actualAmount: figures.actual,
      remainingAmount: figures.remaining,
      previousMonthRolloverAmount: figures.rollover,
      rolloverType,
    },
  ];

  const records = groups.map((group, index) => {
    const record = {
      id: group.name,
      name: group.name,
      order: index,
      type: group.type ?? EXPENSE,
      budgetVariability: group.variability ?? null,
      groupLevelBudgetingEnabled: !!group.isWhole,
      rolloverPeriod: null,
    };
    // `group` points to the bare record, which has no categories of its own, so the data has no
    // cycle.
    const categories = group.categories.map((category, order) => ({
      id: category.name,
      name: category.name,
      icon: '🏷️',
      order,
      budgetVariability: category.variability ?? null,
      excludeFromBudget: !!category.excludeFromBudget,
      rolloverPeriod: null,
      group: record,
    }));
    // An excluded category stays in the group's list but adds nothing to the group's figures: 100
    // and an excluded 40 give 100.
    const counted = group.categories.filter(({ excludeFromBudget }) => !excludeFromBudget).map(getFigures);
    // `plan` and `figures` are working data for the steps below and are taken off again before the
    // groups are returned.
    return { ...record, categories, plan: group, figures: group.isWhole ? getFigures(group) : sumFigures(counted) };
  });

  // A whole group gives one row from its own plan, and its categories' plans are not added on top.
  // Otherwise `index` pairs a sample category with its record, which relies on both lists having
  // the same order and length.
  const rows = records.flatMap(({ plan, ...group }) =>
    plan.isWhole
      ? [{ type: group.type, variability: getVariability(group), figures: group.figures }]
      : plan.categories.map((category, index) => ({
          type: group.type,
          variability: getVariability(group, group.categories[index]),
          figures: getFigures(category),
        })),
  );
  // Income rows have no variability, so they match no bucket here.
  const total = (variability: BudgetVariability) => {
    const figures = sumFigures(rows.filter((row) => row.variability === variability).map((row) => row.figures));
    // Compared with undefined, not tested for truth: a flexible plan of 0 is still a flexible
    // budget. With a plan of 500 and 180 spent, 320 remain, whatever the categories plan.
    if (variability !== BudgetVariability.FLEXIBLE || flexible === undefined) return figures;
    return { ...figures, planned: flexible, remaining: flexible - figures.actual };
  };
  // The names must follow the order of the list. Expenses are later summed from these three, so
  // the flexible plan reaches that total too.
  const [fixed, flex, nonMonthly] = [
    BudgetVariability.FIXED,
    BudgetVariability.FLEXIBLE,
    BudgetVariability.NON_MONTHLY,
  ].map(total) as [Figures, Figures, Figures];

  return {
    budgetSystem: flexible === undefined ? BudgetSystem.GROUPS_AND_CATEGORIES : BudgetSystem.FIXED_AND_FLEX,
    budgetStatus: { hasBudget: true },
    categoryGroups: records.map(({ plan: _plan, figures: _figures, ...group }) => group),
    goalsV2: [],
    savingsGoalMonthlyBudgetAmounts: [],
    debtPaydownMonthlyBudgetAmounts: [],
    budgetData: {
      monthlyAmountsByCategory: groups.flatMap(({ categories }) =>
        categories.flatMap((category) =>
          category.excludeFromBudget
            ? []
            : [
                {
                  category: { id: category.name },
                  monthlyAmounts: toMonth(getFigures(category), category.rolloverType),
                },
              ],
        ),
      ),
      monthlyAmountsByCategoryGroup: records.map(({ id, figures, plan }) => ({
        categoryGroup: { id },
        monthlyAmounts: toMonth(figures, plan.rolloverType),
      })),
      monthlyAmountsForFlexExpense: {
        budgetVariability: BudgetVariability.FLEXIBLE,
        monthlyAmounts: toMonth(flex),
      },
      totalsByMonth: [
        {
          month,
          totalIncome: toTotals(sumFigures(rows.filter(({ type }) => type === INCOME).map(({ figures }) => figures))),
          totalExpenses: toTotals(sumFigures([fixed, flex, nonMonthly])),
          totalFixedExpenses: toTotals(fixed),
          totalFlexibleExpenses: toTotals(flex),
          totalNonMonthlyExpenses: toTotals(nonMonthly),
        },
      ],
    },
  };
}
