/*
 * Shows the setup step in which expenses are budgeted, either for one bucket of a flexible budget
 * or for a whole category budget. The optional budgetVariability prop decides the copy, the groups
 * listed, the footer and the next step. Amounts come from useThisMonthBudget, whose remaining
 * fields are handed on to the list.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { BUDGET } from '@common/copy/budget';
import { BudgetVariability, CategoryGroupType } from '@common/generated/graphql';
import { getSummaryRowsAndLeftToBudget } from '@common/lib/budget/summary';
import {
  BudgetOnboardingNonMonthlyExpensesRoute,
  BudgetOnboardingSuccessRoute,
  BudgetOnboardingSummaryModalRoute,
} from '../routes';
import { BudgetOnboardingScreen, type BudgetOnboardingStepProps } from './BudgetOnboardingScreen';
import { OnboardingBudgetExpensesFooterAccessory } from './OnboardingBudgetExpensesFooterAccessory';
import { OnboardingBudgetList } from './OnboardingBudgetList';
import { BudgetOnboardingStep } from './steps';
import { useThisMonthBudget } from './useThisMonthBudget';

const { FIXED, FLEXIBLE } = BudgetVariability;
const { EXPENSES, FIXED_EXPENSES, FLEXIBLE_EXPENSES } = BUDGET.ONBOARDING;

/**
 * Non-monthly expenses are left out because they have a step of their own, so BUCKET_STEPS has an
 * entry for each value allowed here.
 */
type Bucket = typeof FIXED | typeof FLEXIBLE;

const BUCKET_STEPS = {
  [FIXED]: { step: BudgetOnboardingStep.FixedExpenses, copy: FIXED_EXPENSES },
  [FLEXIBLE]: { step: BudgetOnboardingStep.FlexibleExpenses, copy: FLEXIBLE_EXPENSES },
};
const ALL_EXPENSES = { step: BudgetOnboardingStep.Expenses, copy: EXPENSES };

type Props = BudgetOnboardingStepProps & {
  /** One bucket of the flexible budget; without it, all expenses of a category budget. */
  budgetVariability?: Bucket;
};

export function BudgetOnboardingExpenses({ isExistingUser = false, budgetVariability }: Props) {
  const { push, showModal } = useNavigation();
  // The two getters are taken out, so that the rest can be spread into the list as its props.
  const { getGroups, getPlanned, ...budget } = useThisMonthBudget({ isByBucket: Boolean(budgetVariability) });
  const { step, copy } = budgetVariability ? BUCKET_STEPS[budgetVariability] : ALL_EXPENSES;
  // Without a bucket each expense group passes the filter. If getGroups returns undefined, that
  // reaches the list unchanged.
  const groups = getGroups(CategoryGroupType.EXPENSE)?.filter(
    (group) => !budgetVariability || group.budgetVariability === budgetVariability,
  );
  // Feeds both the footer's figure and the modal that explains it, so the two agree.
  const summary = getSummaryRowsAndLeftToBudget(budget.budgetSummaryData, budgetVariability);

  // Fixed expenses lead to the non-monthly step; flexible expenses and the category budget both go
  // on to the success step. isExistingUser is passed along, as the later copy depends on it.
  return (
    <BudgetOnboardingScreen
      step={step}
      title={copy.TITLE}
      description={copy.DESCRIPTION(isExistingUser)}
      footer={
        budgetVariability ? (
          <OnboardingBudgetExpensesFooterAccessory
            title="Left to budget or save"
            value={summary.leftToBudget}
            openInfoModal={() => showModal(BudgetOnboardingSummaryModalRoute, summary)}
          />
        ) : (
          <OnboardingBudgetExpensesFooterAccessory
            title="Total Budgeted Expenses"
            value={getPlanned(CategoryGroupType.EXPENSE)}
          />
        )
      }
      onNext={() =>
        push(budgetVariability === FIXED ? BudgetOnboardingNonMonthlyExpensesRoute : BudgetOnboardingSuccessRoute, {
          isExistingUser,
        })
      }
    >
      <OnboardingBudgetList {...budget} groups={groups} />
    </BudgetOnboardingScreen>
  );
}
