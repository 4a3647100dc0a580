/*
 * Draws the debt page from one plan, which useDebtPaydown fetches with the calculator settings
 * kept in the store. The accounts and projections it returns decide which debts count as planned,
 * and from those follow the card of missing terms and the menu's way into the budget. The summary,
 * charts and account list read the same plan, so they change together. Pulling down, retrying
 * after an error and reloading on changed accounts or transactions share one refetch.
 */
import { noop } from 'es-toolkit';
import { useDeferredValue, useMemo, type ReactNode } from 'react';
import { RefreshControl, View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { Card } from '@/components/kit/layout/Card';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useLinkAccount } from '@/screens/accounts/shared/useLinkAccount';
import { useSavingsGoalsFeatureStatus } from '@/screens/savingsGoals/shared/useSavingsGoalsFeatureStatus';
import { useSelector } from '@/state/hooks';
import { getSavingsCalculatorState } from '@/state/persistentUi/selectors';
import { PAGE_COLUMN } from '@/theme/pageColumn';
import { DEBT_PAYDOWN } from '@common/copy/debtPaydown';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';
import { DebtPaydownMethod } from '@common/generated/graphql';
import { getMissingRequiredInfoLabel } from './accounts/debtAccountLabels';
import { DebtAccountListItem } from './accounts/DebtAccountListItem';
import { DebtAccountsList, DebtAccountsListSkeleton } from './accounts/DebtAccountsList';
import { SavingsCalculatorBanner, useOpenCalculator } from './calculator/SavingsCalculatorBanner';
import { DebtPaydownCharts } from './charts/DebtPaydownCharts';
import { DebtPaydownSaveProjectionConfirmationModalRoute, EditPayDownAccountsScreenRoute } from './routes';
import type { DebtAccount } from './documents';
import { DebtPaydownSummary } from './summary/DebtPaydownSummary';
import { useDebtPaydownDisplayValues } from './summary/displayValues';
import { useDebtPaydown } from './useDebtPaydown';

/**
 * The footer sits inside the scroll view, under the plan or the empty state, and goes away when
 * the error screen takes over. Samples also hide the buttons of the top bar.
 */
interface Props {
  /** Shows samples, for a household without accounts. */
  shouldUseMockData?: boolean;
  /** What ends the page. */
  footer?: ReactNode;
}

interface MenuOptions {
  onSelectAccounts: () => void;
  /** Missing where the budget doesn't show debts, or there are none to plan. */
  onApply?: () => void;
}

/** The menu of the top bar, which stays the same component while its actions change. */
function useMenuButton({ onSelectAccounts, onApply }: MenuOptions) {
  // The page passes new functions on each render. Wrapped like this they keep their identity, so
  // the memo below isn't invalidated by them.
  const selectAccounts = useStableCallback(onSelectAccounts);
  // Does nothing when there is no plan to apply, so the wrapper can exist whether or not the
  // action is offered.
  const apply = useStableCallback(() => onApply?.());
  // The memo depends on whether the action exists, not on the function, so the menu is rebuilt
  // when the entry appears or goes.
  const canApply = !!onApply;
  // React takes a new component type for a different element and would remount the button, losing
  // any state it holds. This has to stay memoized for that reason.
  return useMemo(() => {
    const actions: ContextMenuAction[] = [
      { title: SAVINGS_GOALS.EDIT_PAY_DOWN_ACCOUNTS_MODAL.TITLE, icon: 'layers', onPress: selectAccounts },
    ];
    if (canApply) actions.push({ title: 'Apply plan to budget', icon: 'map', onPress: apply });
    return makeLayoutComponent(ContextMenuNavButton, { accessibilityLabel: 'Pay down options', actions });
  }, [selectAccounts, apply, canApply]);
}

/** Tells how the plan's way into the budget went. */
function useApplyToasts() {
  const toast = useToast(QelToast);
  const { navigateToRouteName } = useNavigation();

  function viewBudget() {
    // Closed before leaving, as the toast's action has been used.
    toast.close();
    navigateToRouteName('Budget', { backButton: true });
  }

  // The keys are spread straight into the options of useDebtPaydown, so they must keep the names
  // that it expects.
  return {
    onSaveProjectionToBudgetSuccess: () =>
      toast.open({
        variant: 'success',
        title: 'Your pay down plan is in your budget',
        actions: [{ text: 'View budget', onPress: viewBudget }],
      }),
    onSaveProjectionToBudgetError: (error: Error) =>
      alertFailedWrite(error, { toast, title: "Your budget couldn't be updated", text: 'Please try again.' }),
  };
}

/** Whether something is owed, and nobody has entered its interest rate or its payment. */
const isMissingTerms = (account: DebtAccount) =>
  (account.displayBalance ?? 0) > 0 &&
  !!getMissingRequiredInfoLabel({ ...account, accountTypeName: account.type.name });

/** The debts of the household, and the plan that pays them down. */
export function DebtPaydown({ shouldUseMockData = false, footer }: Props) {
  const { showModal } = useNavigation();
  const linkAccount = useLinkAccount();
  const openCalculator = useOpenCalculator();
  const calculator = useSelector(getSavingsCalculatorState);
  const toasts = useApplyToasts();

  // Before the status, whose request would hold up the plan's.
  const plan = useDebtPaydown({ input: calculator, showMockData: shouldUseMockData, ...toasts });
  // Decides just whether the plan can go to the budget; the plan itself is shown either way.
  const { isDebtPaydownInBudgetEnabled } = useSavingsGoalsFeatureStatus();
  const { debtAccounts, debtPaydownPlan, debtProjectionForecastLimit, isLoadingInitialData, refetch } = plan;
  const figures = useDebtPaydownDisplayValues({ debtPaydownPlan, debtProjectionForecastLimit });
  // The accounts come below the first page, and after its chart.
  const areAccountsDue = useDeferredValue(!isLoadingInitialData, false);
  // The spinner follows refetches started by a pull. A retry or a reload calls refetch directly
  // and leaves it still. A pull that fails is swallowed where it starts, since errors reach the
  // page through plan.error.
  const [isRefreshing, refresh] = useLoading(refetch);
  const { screenError } = useScreenRetry({ error: plan.error, retryFn: refetch });
  useReloadOn(['accounts', 'transactions'], refetch);

  // Planned means neither excluded by the user nor paid in full each month. With Summit included
  // and Harbor excluded the result is Summit; if Summit's projection says paid in full, the result
  // is empty, and so are the missing card and the menu's apply entry.
  const plannedAccounts = useMemo(() => {
    const projections = debtPaydownPlan?.debtAccountProjections ?? [];
    // Debts that aren't paid in full give an empty array, which flatMap drops. A projection
    // without an account adds undefined, which matches no account's id.
    const paidInFull = new Set(projections.flatMap((debt) => (debt.isPaidInFull ? debt.account?.id : [])));
    return debtAccounts.filter(({ id, excludeFromDebtPaydown }) => !excludeFromDebtPaydown && !paidInFull.has(id));
  }, [debtAccounts, debtPaydownPlan]);
  // Starts from the planned debts, so nobody is asked for the terms of a debt that the plan leaves
  // out. A balance of zero or null counts as nothing owed and isn't missing anything.
  const missingAccounts = plannedAccounts.filter(isMissingTerms);
  // When the household's debts are all excluded or paid in full there is nothing to apply, and the
  // menu keeps its account chooser alone.
  const canApply = isDebtPaydownInBudgetEnabled && plannedAccounts.length > 0;
  const { saveCurrentDebtPaydownProjectionToBudget: applyToBudget } = plan;
  const menuButton = useMenuButton({
    onSelectAccounts: () => showModal(EditPayDownAccountsScreenRoute),
    onApply: canApply
      ? () =>
          showModal(DebtPaydownSaveProjectionConfirmationModalRoute, {
            accounts: plannedAccounts,
            // Gets the ids that were left ticked, then those that weren't. The promise isn't
            // awaited, because the toasts given to useDebtPaydown tell the outcome.
            onConfirm: (included, excluded) => void applyToBudget(included, excluded),
          })
      : undefined,
  });

  const hasDebts = debtAccounts.length > 0;
  // A household without debts gets no menu or calculator, as neither has anything to work on. With
  // an error the accounts may simply not have come, so the buttons stay.
  const areButtonsShown = !shouldUseMockData && (hasDebts || !!screenError);
  // A missing amount counts as zero, so settings without extra payments, such as those of the
  // Planned method, give false.
  const hasAdditionalPayments =
    (calculator.additionalMonthlyPayment ?? 0) > 0 || (calculator.additionalOneTimePayment ?? 0) > 0;

  function renderPlan() {
    // Waits for the first load to end; an empty list before that would tell a household with debts
    // that it has none.
    if (!isLoadingInitialData && !hasDebts) {
      return (
        <Empty
          icon="credit-card"
          title="No debts to pay down"
          subtitle="Add your credit cards and loans to see when you’ll be debt-free."
          buttonTitle="Add account"
          onPressButton={linkAccount}
        />
      );
    }
    // Also runs during the first load, when the plan may be absent: the summary is told so, and
    // the skeleton holds the place of the accounts. A calculator without a chosen method counts as
    // Planned, which hides the banner.
    return (
      <>
        <DebtPaydownSummary
          debtPaydownPlan={debtPaydownPlan}
          debtProjectionForecastLimit={debtProjectionForecastLimit}
          isLoadingInitialData={isLoadingInitialData}
        />
        {missingAccounts.length > 0 && (
          <Card title={DEBT_PAYDOWN.MISSING_TERMS.TITLE} largeTitleStyle>
            <QelText size="sm" color="secondary" className="px-default pt-sm">
              {DEBT_PAYDOWN.MISSING_TERMS.SUBTITLE}
            </QelText>
            {missingAccounts.map((account, index) => (
              <DebtAccountListItem
                key={account.id}
                account={account}
                isLastItemInGroup={index === missingAccounts.length - 1}
              />
            ))}
          </Card>
        )}
        <Card>
          <View className="px-default pt-default pb-2xs">
            <DebtPaydownCharts
              debtAccountProjections={debtPaydownPlan?.debtAccountProjections}
              maxDebtPaydownChartDataWithoutAdditionalPayments={
                debtPaydownPlan?.maxDebtPaydownChartWithoutAdditionalPayments
              }
              debtPaydownPlan={debtPaydownPlan}
              debtProjectionForecastLimit={debtProjectionForecastLimit}
              hasInsufficientData={figures.hasInsufficientData}
              isDebtFreeDateBeyondForecastLimit={figures.areAllProjectionsBeyondForecastLimit}
            />
          </View>
        </Card>
        <SavingsCalculatorBanner
          shouldShowBanner={(calculator.debtPaydownMethod ?? DebtPaydownMethod.PLANNED) !== DebtPaydownMethod.PLANNED}
          hasAdditionalPayments={hasAdditionalPayments}
        />
        {areAccountsDue ? (
          <DebtAccountsList accounts={debtAccounts} debtAccountProjections={debtPaydownPlan?.debtAccountProjections} />
        ) : (
          <DebtAccountsListSkeleton />
        )}
      </>
    );
  }

  // The bar stands outside the choice between error and plan, so the title stays in place in both.
  // The buttons array is emptied and not left out when they are hidden.
  return (
    <>
      <NavBar
        title="Goals"
        right={
          areButtonsShown
            ? [
                { component: menuButton },
                { icon: 'calculator', accessibilityLabel: 'Savings Calculator', onPress: openCalculator },
              ]
            : []
        }
      />
      {screenError ? (
        <ErrorScreen screenError={screenError} />
      ) : (
        <ScrollView
          contentContainerClassName="grow gap-sm px-gutter pt-2xs pb-lg"
          contentContainerStyle={PAGE_COLUMN}
          refreshControl={<RefreshControl refreshing={isRefreshing} onRefresh={() => void refresh().catch(noop)} />}
        >
          {renderPlan()}
          {footer}
        </ScrollView>
      )}
    </>
  );
}
