/*
 * Shows each expense group as a card whose changes are saved at once, then plans the amounts for
 * the resulting buckets. The cards hand their running saves to noteSave, and continuing waits for
 * those before it recalculates and moves on to the fixed expenses.
 */
import { useRef } from 'react';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { BUDGET } from '@common/copy/budget';
import { BudgetVariability, CategoryGroupType } from '@common/generated/graphql';
import { OnboardingBudgetVariabilityCard } from '../components/OnboardingBudgetVariabilityCard';
import { BudgetOnboardingExpensesRoute, BudgetOnboardingFlexIntroductionModalRoute } from '../routes';
import { BudgetOnboardingScreen, type BudgetOnboardingStepProps } from './BudgetOnboardingScreen';
import { BudgetOnboardingStep } from './steps';
import { useBudgetOnboardingActions } from './useBudgetOnboardingActions';
import { useThisMonthBudget } from './useThisMonthBudget';

const { TITLE, DESCRIPTION } = BUDGET.ONBOARDING.SELECT_VARIABILITIES;

/** Sorts the expenses into the buckets of the flexible budget. */
export function BudgetOnboardingVariabilities({ isExistingUser = false }: BudgetOnboardingStepProps) {
  const { push, showModal } = useNavigation();
  const { getGroups, error, refetch } = useThisMonthBudget();
  const { safeRecalculateFixedAndFlexExpensesBudget } = useBudgetOnboardingActions(isExistingUser);
  const groups = getGroups(CategoryGroupType.EXPENSE);

  // A ref, because adding or removing a save needs no new render, and planAndContinue must see the
  // saves running at the moment of the press.
  const saves = useRef(new Set<Promise<boolean>>());
  // Each save leaves the set once it settles, whatever its outcome, so the set holds only those
  // still running.
  function noteSave(save: Promise<boolean>) {
    saves.current.add(save);
    void save.finally(() => saves.current.delete(save));
  }

  // Waits for the saves still running when the button is pressed. If three of them settle as true,
  // false and true, the step stops there and nothing is recalculated.
  const [isContinuing, planAndContinue] = useLoading(async () => {
    // The amounts are made for the buckets as they are stored. A failure has been told by then.
    if ((await Promise.all(saves.current)).includes(false)) return;
    try {
      await safeRecalculateFixedAndFlexExpensesBudget();
    } catch (failure) {
      // Returning skips the navigation, so the user stays here and can press the button again.
      return alertFailedWrite(failure);
    }
    push(BudgetOnboardingExpensesRoute, { isExistingUser, budgetVariability: BudgetVariability.FIXED });
  });

  return (
    <BudgetOnboardingScreen
      step={BudgetOnboardingStep.Variabilities}
      title={TITLE}
      description={DESCRIPTION}
      right={{
        icon: 'info',
        accessibilityLabel: 'How flex budgeting works',
        onPress: () => showModal(BudgetOnboardingFlexIntroductionModalRoute),
      }}
      isPending={isContinuing}
      onNext={planAndContinue}
    >
      {groups?.map((group) => (
        <OnboardingBudgetVariabilityCard key={group.id} group={group} onSave={noteSave} />
      ))}
      {!groups && (error ? <InlineError onRetry={() => refetch()} /> : <LoadingArea />)}
    </BudgetOnboardingScreen>
  );
}
