/*
 * Shows the budget of one month below a strip of months to choose from. The chosen date feeds
 * useBudgetData, whose whole result goes down to Month, and Month settles between a skeleton, a
 * setup card and the list. The same date goes to forgetOtherMonths with the Apollo client, on
 * route focus and before each reload that useReloadOn starts. An error replaces the list only
 * while there is no data to show.
 */
import { useApolloClient } from '@apollo/client/react';
import { useDeferredValue, useMemo } from 'react';
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { Screen } from '@/components/kit/layout/Screen';
import { CardSkeleton } from '@/components/pages/PageSkeleton';
import { useDebounce } from '@/lib/hooks/useDebounce';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useShownMonth } from '@/lib/hooks/useShownMonth';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { useOnRouteFocus } from '@/navigation/useOnRouteFocus';
import { useReloadOn } from '@/navigation/useReloadOn';
import { OnboardingToast } from '@/screens/accounts/shared/OnboardingToast';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { TEST_IDS } from '@common/constants/testIds';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { parseISODate } from '@common/lib/dates';
import { getEmptyStateCopy } from '../budgetHelpers';
import { TotalsSkeleton } from '../components/TotalsSkeleton';
import { forgetOtherMonths } from '../forgetOtherMonths';
import { BudgetSettingsScreenRoute } from '../routes';
import { useStartBudgetSetup } from '../setup/useStartBudgetSetup';
import { useBudgetData } from '../useBudgetData';
import { BudgetHeader } from './BudgetHeader';
import { BudgetList } from './BudgetList';
import { DateSelector } from './DateSelector';

type BudgetData = ReturnType<typeof useBudgetData>;

/**
 * How long data must be unavailable before the list is disabled. The debounced flag delays the
 * start, and the plain flag beside it ends the wait as soon as data is there.
 */
const FADE_AFTER_MS = 250;

/**
 * The status only picks the subtitle. The button stays pending for as long as the hook reports
 * that the setup is starting.
 */
function CreateBudgetCard({ status }: { status: BudgetData['budgetStatusData'] }) {
  const [isStarting, start] = useStartBudgetSetup();
  return (
    <Empty
      icon="map"
      title="Create a budget"
      subtitle={getEmptyStateCopy(status)}
      buttonTitle="Create my plan"
      buttonType="primary"
      buttonPending={isStarting}
      onPressButton={() => void start()}
    />
  );
}

/** The totals and the first group. */
function MonthSkeleton() {
  return (
    <View className="flex-1 gap-default overflow-hidden p-gutter" style={PAGE_COLUMN}>
      <View className="rounded-lg bg-background-primary pt-default shadow-sm">
        <TotalsSkeleton />
      </View>
      <CardSkeleton rows={6} />
    </View>
  );
}

function Month({ budget, isSavingsGoalsEnabled }: { budget: BudgetData; isSavingsGoalsEnabled: boolean }) {
  const { budgetListData, budgetSummaryData, budgetStatusData, isDataAvailable, isFlexBudgetSystem, refetch } = budget;
  // Wraps refetch for the list's own refresh. The screen's reloads and retries call refetch
  // directly and so bypass isRefreshing.
  const [isRefreshing, refresh] = useLoading(refetch);
  // Read from the loaded data and not from the chosen date, so that the header and the rows are
  // labelled with the month their amounts belong to.
  const month = budgetListData?.startDate;
  // Memoised on the string because the totals below compare dates by identity. A new DateTime on
  // each render would make the deferred totals look like those of another month every time.
  const date = useMemo(() => month && parseISODate(month), [month]);
  // A new amount doesn't wait for the totals, which count up to theirs. Those of another month come with its rows.
  const totals = useMemo(() => ({ date, data: budgetSummaryData }), [date, budgetSummaryData]);
  // React renders first with the previous pair, then again at lower priority with the new one.
  const lastTotals = useDeferredValue(totals);
  // After an edit in April the date object is the same, so the older sums stay for the first pass.
  // On a change from March to April the deferred pair still holds March's date, so the current
  // pair is taken at once.
  const summaryData = (lastTotals.date === date ? lastTotals : totals).data;
  // Most months load too soon for the last one to fade.
  const isWaiting = useDebounce(!isDataAvailable, FADE_AFTER_MS) && !isDataAvailable;

  // Tested before the status, so that a first load shows the skeleton and not the offer to create
  // a budget.
  if (!budgetListData || !date) return <MonthSkeleton />;
  if (!budgetStatusData?.hasBudget) return <CreateBudgetCard status={budgetStatusData} />;
  return (
    <Dimmed disabled={isWaiting} className="flex-1">
      <BudgetHeader data={summaryData} date={date} />
      <BudgetList
        budget={budgetListData}
        date={date}
        summaryData={summaryData}
        isFlexBudgeting={isFlexBudgetSystem}
        isSavingsGoalsEnabled={isSavingsGoalsEnabled}
        isRefreshing={isRefreshing}
        onRefresh={() => void refresh()}
      />
    </Dimmed>
  );
}

/** The household's budget, month by month. */
export function BudgetScreen() {
  const client = useApolloClient();
  const { showModal } = useNavigation();
  const [date, setDate] = useShownMonth();
  const [isEmpty] = useShowEmptyState();
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  const { isOn: isSavingsGoalsEnabled, isDebtPaydownInBudgetEnabled } = useSavingsGoalsFeatureStatus();
  // In the empty state mock data fills the list. The same flag then disables the list, removes the
  // settings button and, outside privacy mode, adds the onboarding toast.
  const budget = useBudgetData(date, {
    isSavingsGoalsEnabled,
    isDebtPaydownInBudgetEnabled,
    shouldUseMockData: isEmpty,
  });
  useOnRouteFocus(() => forgetOtherMonths(client, date));
  // The other months are dropped first, then the month on view is fetched again. The promise is
  // returned to the hook.
  useReloadOn(['budget', 'categories', 'transactions', 'goals', 'accounts', 'businesses', 'household'], () => {
    forgetOtherMonths(client, date);
    return budget.refetch();
  });

  // The error is passed on only without data, so a failed refetch leaves a list that is already on
  // view in place.
  const { screenError } = useScreenRetry({
    error: !budget.isDataAvailable && budget.error,
    retryFn: budget.refetch,
    description: ERROR_MESSAGES.BUDGET,
  });
  // Keeps one object between renders, so NavBar gets a new button only when showModal changes.
  const settingsButton = useMemo(
    () => ({
      icon: 'settings' as const,
      accessibilityLabel: 'Budget settings',
      onPress: () => showModal(BudgetSettingsScreenRoute),
    }),
    [showModal],
  );

  return (
    <Screen testID={TEST_IDS.BUDGET.SCREEN}>
      <NavBar title="Budget" right={!isEmpty && settingsButton} />
      <View className="bg-nav-bar-primary-background pt-[5px] pb-[15px]">
        <DateSelector date={date} onChange={setDate} />
      </View>
      {screenError ? (
        <ErrorScreen screenError={screenError} />
      ) : (
        <Dimmed disabled={isEmpty} className="flex-1">
          <Month budget={budget} isSavingsGoalsEnabled={isSavingsGoalsEnabled} />
        </Dimmed>
      )}
      {isEmpty && !isPrivacyMode && <OnboardingToast title="Plan your month, and see what is left of it" />}
    </Screen>
  );
}
