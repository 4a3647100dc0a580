/*
 * Lays out the investments page: navigation bar, charts, list of holdings and, for an empty
 * portfolio, an invitation to begin. `usePortfolio` supplies the data and the flags that decide
 * between these states. An empty portfolio keeps the layout but dims the charts, fills the list
 * with mock data and takes away the filter and add buttons. A failed load replaces just the
 * charts, with a retry.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { QelButton } from '@/components/qel/QelButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { NavButtonComponent } from '@/navigation/bars/NavButton';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { AccountDetailScreenRoute, ManualAccountCreationScreenRoute } from '@/screens/accounts/routes';
import { OnboardingToast } from '@/screens/accounts/shared/OnboardingToast';
import { useSelector } from '@/state/hooks';
import { getIsPrivacyMode } from '@/state/persistentUi/selectors';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { AccountTypeName } from '@common/constants/accounts';
import { INVESTMENTS_EMPTY_STATE_TITLE_NEW } from '@common/copy/investments';
import { supportsManualHoldings } from '@common/lib/accounts/accountKinds';
import { useInvestmentsFilters } from './filters/useInvestmentsFilters';
import { getAccountItself } from './holdings/holdings';
import { HoldingsListContainer } from './holdings/HoldingsListContainer';
import type { ListedAggregate } from './holdings/periods';
import { InvestmentCharts } from './InvestmentCharts';
import type { Benchmark } from './benchmarks';
import { HoldingAggregateDetailScreenRoute, SelectSecurityScreenRoute } from './routes';
import { usePortfolio } from './usePortfolio';

/**
 * Props for creating an account from here, which starts it as a brokerage account.
 */
const ACCOUNT = { accountType: AccountTypeName.BROKERAGE, headerTitle: 'Investments' };

/**
 * With three active filters, one of them the benchmark, the badge shows 2.
 */
function useFilterButton(benchmarks: readonly Benchmark[]) {
  const { activeFilters, filterCount, openFilters } = useInvestmentsFilters();
  // There is a benchmark by default, so it isn't worth a badge.
  const badgeCount = filterCount - (activeFilters.selectedBenchmark ? 1 : 0);
  // To React a newly made component is a new type, which would remount the button at each render.
  // It is therefore remade just when the count, the benchmarks or the opener change.
  return useMemo(
    () =>
      makeLayoutComponent(NavButtonComponent, {
        icon: 'filter',
        badgeCount,
        onPress: () => openFilters({ benchmarks }),
      }),
    [badgeCount, benchmarks, openFilters],
  );
}

export function InvestmentsScreen() {
  const { push, showModal } = useNavigation();
  const isPrivacyMode = useSelector(getIsPrivacyMode);
  // `isEmpty` steers most of the page below, while `accounts` may still be undefined during
  // loading.
  const { isEmpty, accounts, benchmarks, portfolio, benchmarkChart, isLoading, hasFailed, refetch } = usePortfolio();
  const filterButton = useFilterButton(benchmarks);
  // Holdings or accounts changed elsewhere in the app make the portfolio load again, by the same
  // `refetch` as the retry button.
  useReloadOn(['investments', 'accounts'], refetch);

  /** Where no account takes one, it begins with an account that does. */
  function addHolding() {
    // While the accounts are unknown it goes straight to choosing a security. An empty list has no
    // account that qualifies, so it leads to creating one.
    if (accounts && !accounts.some(supportsManualHoldings)) showModal(ManualAccountCreationScreenRoute, ACCOUNT);
    else push(SelectSecurityScreenRoute);
  }
  // A row can stand for an account of which just the balance is known. It has no security to show,
  // so it opens the account's page instead of the holding's.
  function openHolding(holdingAggregate: ListedAggregate) {
    const account = getAccountItself(holdingAggregate);
    if (account) push(AccountDetailScreenRoute, { accountId: account.id });
    else push(HoldingAggregateDetailScreenRoute, { holdingAggregate });
  }
  // Shared by the list's footer and the invitation. The footer needs a portfolio that isn't empty
  // and the invitation an empty one, so the two never show it together. The invitation also needs
  // at least one account, and stays away in privacy mode.
  const addHoldingButton = <QelButton onPress={addHolding}>Add holding</QelButton>;

  return (
    <Screen>
      <NavBar
        title="Investments"
        right={
          isEmpty
            ? []
            : [{ component: filterButton }, { icon: 'plus', accessibilityLabel: 'Add holding', onPress: addHolding }]
        }
      />
      <ScrollView
        tabIndex={isEmpty ? 0 : undefined}
        contentContainerClassName="gap-xs"
        contentContainerStyle={LIST_COLUMN}
      >
        {hasFailed ? (
          <View className="bg-background-primary">
            <InlineError className="py-2xl" message="We couldn't load your portfolio." onRetry={refetch} />
          </View>
        ) : (
          <InvestmentCharts
            portfolio={portfolio}
            benchmarkPerformanceData={benchmarkChart}
            isLoading={isLoading}
            disabled={isEmpty}
          />
        )}
        <HoldingsListContainer
          useMockData={isEmpty}
          disabled={isEmpty}
          footer={
            !isEmpty && (
              <View className="h-24 w-full max-w-[480px] justify-center self-center px-default">
                {addHoldingButton}
              </View>
            )
          }
          onPressHoldingAggregate={openHolding}
        />
      </ScrollView>
      {isEmpty && !isPrivacyMode && (
        <OnboardingToast
          title={INVESTMENTS_EMPTY_STATE_TITLE_NEW}
          secondaryButton={accounts?.length ? addHoldingButton : undefined}
        />
      )}
    </Screen>
  );
}
