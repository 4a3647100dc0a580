/*
 * Asks for the monthly contribution to each goal and shows their total above the cards. Below the
 * total stands the household's average savings over the past whole months, as something to measure
 * it by. The amounts are saved by the cards, so Next only chooses the following screen. A
 * retirement goal leads to the budgets before taxes, and otherwise the set-up ends.
 */
import { DateTime } from 'luxon';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { cn } from '@/theme/classNames';
import { GOALS } from '@common/copy/earlierGoals';
import { toISODate } from '@common/lib/dates';
import { GoalObjective } from '@common/lib/savingsGoals/goalKinds';
import { SetupPage, type StepProps } from '../components/SetupPage';
import { GET_AVERAGE_SAVINGS } from '../documents';
import { GoalLoadingScreenRoute, GoalsPreTaxBudgetsScreenRoute } from '../routes';
import { GoalAmountCards, useGoalAmounts } from './GoalAmountCards';

/**
 * Sets the span that is asked for and also divides its sum. The sentence on the screen says
 * "three" in words, so it has to change along with this.
 */
const MONTHS_AVERAGED = 3;

/** Whole months only: a fourth pay day would raise the average. */
function getPastMonths() {
  // On 17 May this is 1 May, which gives 1 February to 30 April. Both ends are counted from the
  // first of the month, so the current month stays out.
  const thisMonth = DateTime.now().startOf('month');
  return {
    startDate: toISODate(thisMonth.minus({ months: MONTHS_AVERAGED })),
    endDate: toISODate(thisMonth.minus({ days: 1 })),
  };
}

/** How much goes to each goal in a month, beside what the household has been saving. */
export function GoalsMonthlyBudgetsScreen({ showCloseButton = true, showNextButton = true }: StepProps) {
  const { pop, push } = useNavigation();
  const { goals, screenError } = useGoalAmounts();
  // The dates are worked out on each render but stay the same within a month. Neither loading nor
  // failure of this query holds up the cards.
  const { data } = useQuery(GET_AVERAGE_SAVINGS, { variables: getPastMonths() });
  // A sum over the whole span, so 900 is shown as an average of 300. Without an aggregate the
  // sentence is left out, but savings of 0 are still shown.
  const savings = data?.aggregates[0]?.summary.savings;
  // Goals without a contribution add 0. The total covers all active goals and turns green only
  // above 0.
  const total = (goals ?? []).reduce((sum, goal) => sum + (goal.plannedMonthlyContribution ?? 0), 0);
  // One goal with this objective is enough to add the extra step.
  const hasRetirement = goals?.some(({ objective }) => objective === GoalObjective.Retirement);

  return (
    <SetupPage
      title={GOALS.MONTHLY_BUDGETS.TITLE}
      subtitle={GOALS.MONTHLY_BUDGETS.SUBTITLE}
      screenError={screenError}
      onClose={showCloseButton ? () => pop() : undefined}
      onNext={
        showNextButton
          ? () =>
              hasRetirement
                ? push(GoalsPreTaxBudgetsScreenRoute, { showCloseButton, showNextButton })
                : push(GoalLoadingScreenRoute)
          : undefined
      }
    >
      {goals && (
        <View className="gap-xs">
          <View
            className={cn(
              'items-center rounded-lg p-default',
              total > 0 ? 'bg-background-success' : 'bg-background-secondary',
            )}
          >
            <QelText size="lg" weight="medium" color={total > 0 ? 'success' : 'secondary'} className="tabular-nums">
              {formatCurrencyNoCents(total)}
            </QelText>
          </View>
          {typeof savings === 'number' && (
            <QelText size="xs" color="secondary" className="text-center">
              {`In the last three months, your average savings has been ${formatCurrencyNoCents(savings / MONTHS_AVERAGED)}.`}
            </QelText>
          )}
        </View>
      )}
      <GoalAmountCards
        goals={goals}
        name="plannedMonthlyContribution"
        label="Monthly amount"
        getPlaceholder={() => '$0'}
      />
    </SetupPage>
  );
}
