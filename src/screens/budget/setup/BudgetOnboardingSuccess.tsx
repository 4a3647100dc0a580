/*
 * Closes the walkthrough with a summary of the new budget and a button that leads to the budget
 * itself. This month's data is turned into rows and a remainder, each row becomes a card, and the
 * remainder gets a card coloured by its sign. The button clears the walkthrough and its modals
 * away before it opens the budget.
 */
import { CheckAnimation } from '@/components/kit/motion/CheckAnimation';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { formatCurrencyNoCents } from '@/lib/privacy/formatCurrency';
import { layer } from '@/navigation/layer/commands';
import { openDestination } from '@/navigation/roots/openDestination';
import { getRouteForName } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import { useTheme } from '@/theme/useTheme';
import { BUDGET } from '@common/copy/budget';
import { BudgetVariability } from '@common/generated/graphql';
import { getSummaryRowsAndLeftToBudget } from '@common/lib/budget/summary';
import { BudgetOnboardingScreen } from './BudgetOnboardingScreen';
import { getTotalInk } from './OnboardingBudgetExpensesFooterAccessory';
import { BudgetOnboardingStep } from './steps';
import { useThisMonthBudget } from './useThisMonthBudget';

const { TITLE, DESCRIPTION } = BUDGET.ONBOARDING.SUCCESS;

/**
 * Needs one entry for each colour getTotalInk can return, since the card looks its background up
 * by that name. A new ink there needs a background here.
 */
const TOTAL_BACKGROUNDS = {
  secondary: 'bg-background-secondary',
  success: 'bg-background-success',
  danger: 'bg-background-danger',
};

/**
 * A row without a value is shown as a zero amount, unlike in BudgetOnboardingSummaryModal, where a
 * placeholder takes its place.
 */
function OnboardingBudgetSummaryCard({ title, value = 0, green }: { title: string; value?: number; green: boolean }) {
  return (
    <QelView className="flex-row justify-between gap-sm rounded-lg border border-divider-primary bg-background-primary p-default shadow-sm">
      <QelText>{title}</QelText>
      <QelText weight="medium" color={green ? 'success' : 'primary'} className="tabular-nums">
        {formatCurrencyNoCents(value)}
      </QelText>
    </QelView>
  );
}

/**
 * One ink drives text and background together: 250 left gives success on both, -250 gives danger,
 * and 0 gives secondary.
 */
function OnboardingBudgetLeftToBudgetCard({ value }: { value: number }) {
  const ink = getTotalInk(value);
  return (
    <QelView className={cn('flex-row justify-between gap-sm rounded-lg p-default', TOTAL_BACKGROUNDS[ink])}>
      <QelText weight="medium" color={ink}>
        Left to budget or save
      </QelText>
      <QelText weight="medium" color={ink} className="tabular-nums">
        {formatCurrencyNoCents(value)}
      </QelText>
    </QelView>
  );
}

/** The end of the walkthrough, which leads to the budget from wherever it began. */
export function BudgetOnboardingSuccess() {
  const theme = useTheme();
  const { popToRoot } = useNavigation();
  const { budgetListData, budgetSummaryData, isFlexBudgetSystem, error, refetch } = useThisMonthBudget();
  // Runs on each render, even before the data is there; the result is drawn only once
  // budgetListData exists. The flexible system asks for the summary of its flexible bucket, and
  // the category system passes no variability.
  const { rows, leftToBudget } = getSummaryRowsAndLeftToBudget(
    budgetSummaryData,
    isFlexBudgetSystem ? BudgetVariability.FLEXIBLE : undefined,
  );

  // The order matters: the stack is popped and the modals are dismissed first, so the budget
  // doesn't open beneath or on top of the walkthrough.
  function openBudget() {
    const route = getRouteForName('Budget');
    popToRoot();
    layer.dismissAllModals();
    // Without a registered route the walkthrough is still closed, and the user ends up at the
    // root.
    if (route) openDestination(route, theme);
  }

  return (
    <BudgetOnboardingScreen
      step={BudgetOnboardingStep.Success}
      picture={<CheckAnimation size={80} style={{ alignSelf: 'center', marginTop: 8 }} />}
      title={TITLE}
      description={DESCRIPTION}
      nextButtonText="Go to my budget"
      onNext={openBudget}
    >
      {budgetListData ? (
        <>
          {rows.map(({ title, value, type }) => (
            <OnboardingBudgetSummaryCard key={title} title={title} value={value} green={type === 'income'} />
          ))}
          <OnboardingBudgetLeftToBudgetCard value={leftToBudget} />
        </>
      ) : error ? (
        <InlineError onRetry={() => refetch()} />
      ) : (
        <LoadingArea />
      )}
    </BudgetOnboardingScreen>
  );
}
