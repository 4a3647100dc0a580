/*
 * Shows the first few transactions on the dashboard, either of all or of those that need review.
 * useReviewFilter holds the choice and works out the filter in effect; from that one value follow
 * the query, the headings, the insight prompt and the parameters of the full list, so they agree
 * with each other. A new choice, from the modal or from the empty view, goes through changeFilter,
 * which tracks it and stores it, and the changed variables then bring other rows.
 */
import { StyleSheet } from 'react-native';
import { RowsSkeleton } from '@/components/kit/feedback/RowsSkeleton';
import { track } from '@/lib/analytics/analytics';
import { gql } from '@/lib/graphQl/gql';
import { useMockableQuery } from '@/lib/placeholder/useMockableQuery';
import { createScreenState } from '@/navigation/createScreenState';
import { useNavigation } from '@/navigation/useNavigation';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { getTransactionRowProps } from '@/screens/transactions/components/getTransactionRowProps';
import { NeedsReviewEmpty } from '@/screens/transactions/components/NeedsReviewEmpty';
import { Transaction } from '@/screens/transactions/components/Transaction';
import {
  SelectCategoryScreenRoute,
  TransactionDetailScreenRoute,
  TransactionsScreenRoute,
} from '@/screens/transactions/routes';
import { AppScreenSource, DashboardEventNames } from '@common/constants/analytics';
import { DashboardWidgetName } from '@common/constants/dashboard';
import { ERROR_MESSAGES } from '@common/copy/errors';
import { NEEDS_REVIEW_BY } from '@common/copy/needsReviewBy';
import { getTransactionsInsightPrompt } from '@common/lib/dashboard/insightsPrompts';
import { TransactionsDropdownFilter } from '@common/lib/transactionFilters/reviewStatus';
import { CardChoiceButton } from '../card/CardChoiceButton';
import { DashboardCard } from '../card/DashboardCard';
import { DashboardInsightsButton } from '../card/DashboardInsightsButton';
import { useDashboardWidgetLifecycle } from '../card/useDashboardWidgetLifecycle';
import { useOpenFromWidget } from '../card/useOpenFromWidget';
import { SelectReviewSlideOverModalRoute } from '../routes';
import type { DashboardWidgetProps } from '../widgetHelpers';
import { NoTransactions } from './NoTransactions';
import {
  getDashboardWidgetFilters,
  getParamsForTransactionList,
  sanitizeFilterForAnalytics,
  type ReviewFilter,
} from './reviewFilter';

const TRANSACTIONS_CARD_QUERY = gql(`
  query Mobile_GetTransactionsDashboardCard($filters: TransactionFilterInput, $limit: Int) {
    allTransactions(filters: $filters) {
      results(limit: $limit, orderBy: date) {
        ...TransactionRowFields
      }
    }
  }
`);

const WIDGET = DashboardWidgetName.TRANSACTIONS;
/**
 * Also sets the height of the skeleton and of the empty review view, so the card keeps about the
 * same size as rows come and go.
 */
const ROW_COUNT = 5;
const CHOICE_TITLE = 'Show transactions';
const { All, NeedsReview } = TransactionsDropdownFilter;

const useChosenFilter = createScreenState<ReviewFilter>();

/** The card keeps its filter to itself, because the dashboard's configuration is shared by all members. */
function useReviewFilter() {
  const { showModal } = useNavigation();
  const [chosenFilter, setFilter] = useChosenFilter(() => All);
  // Names are needed only to label a member or to notice that one has gone, so "all" doesn't ask
  // for them.
  const [{ users }] = useHouseholdUsers({ skip: chosenFilter === All });
  const memberName = users.find(({ id }) => id === chosenFilter)?.displayName;
  // An empty list means that the members aren't known yet, not that they have left. With "17"
  // chosen, an empty list keeps "17", while a list of "3" and "8" makes the card fall back to
  // "all". NeedsReview is exempt because it matches no member's id.
  const hasLeft = users.length > 0 && !memberName && chosenFilter !== NeedsReview;
  // Worked out on each render and not stored, so a filter for a member who is gone isn't sent to
  // the server.
  const filter = hasLeft ? All : chosenFilter;

  function changeFilter(chosen: ReviewFilter) {
    // Compares with the filter in effect, so tapping the row that is already checked neither
    // tracks nor stores anything.
    if (chosen === filter) return;
    // Both ends are reduced before tracking: a change from "17" to "21" is recorded as
    // "needs_review_by_user" twice, without the ids.
    const [from, to] = [filter, chosen].map(sanitizeFilterForAnalytics);
    track(DashboardEventNames.DashboardWidgetUpdated, { type: WIDGET, filter_name: 'review', from, to });
    setFilter(chosen);
  }

  // Undefined while a chosen member's name is loading; the label then reads "Member".
  const reviewer = filter === NeedsReview ? NEEDS_REVIEW_BY.ANYONE_OPTION : memberName;

  return {
    filter,
    label: filter === All ? 'All' : (reviewer ?? 'Member'),
    memberName,
    changeFilter,
    // Passes the filter in effect and not the stored one, so the modal opens with "All
    // transactions" checked when the stored member has left.
    chooseFilter: () =>
      showModal(SelectReviewSlideOverModalRoute, { title: CHOICE_TITLE, value: filter, onChange: changeFilter }),
  };
}

export function TransactionsDashboardCard({ shouldUseMockData = false }: DashboardWidgetProps) {
  const open = useOpenFromWidget(WIDGET);
  const { showModal } = useNavigation();
  // Turns null into undefined, so that the row's prop counts as not given.
  const canEditPending = useHouseholdPreference('pendingTransactionsCanBeEdited') ?? undefined;
  const { filter, label, memberName, changeFilter, chooseFilter } = useReviewFilter();
  const query = useMockableQuery(TRANSACTIONS_CARD_QUERY, shouldUseMockData, {
    variables: { filters: getDashboardWidgetFilters(filter), limit: ROW_COUNT },
  });
  // Empty also while loading or after an error, so an empty list alone doesn't prove that there
  // are no transactions; the card gets `isLoading` and `widgetError` as well.
  const transactions = query.data?.allTransactions.results ?? [];

  // Another filter's rows must not stand under the new heading.
  const isLoading = query.isLoadingInitialData || (!query.isDataAvailable && query.isNetworkRequestInFlight);
  // Takes the combined flag, so a switch to a filter without data counts as loading just as the
  // first load does.
  const lifecycle = useDashboardWidgetLifecycle(WIDGET, isLoading);
  const isReviewModeActive = filter !== All;

  // For "all" the parameters are undefined, and spreading that adds nothing; for "17" the list
  // opens with the same review filter as the card.
  const openList = () => open(TransactionsScreenRoute, { backButton: true, ...getParamsForTransactionList(filter) });

  // Pressing a row opens the transaction, while pressing its icon goes straight to choosing a
  // category. The two empty views differ because an empty review list may only mean that the
  // filter is narrow: its button returns to "all" through changeFilter, so that change is tracked
  // too.
  return (
    <DashboardCard
      {...lifecycle}
      testID="dashboard-transactions"
      title="Transactions"
      subtitle={isReviewModeActive ? 'Needs review' : 'Most recent'}
      pressLabel={isReviewModeActive ? 'See all that need review' : 'See all transactions'}
      headerAccessory={
        <DashboardInsightsButton
          content={getTransactionsInsightPrompt({
            isReviewModeActive,
            filter,
            selectedHouseholdMemberName: memberName,
          })}
          source={AppScreenSource.DashboardWidgetTransactions}
          widgetState={{ review: sanitizeFilterForAnalytics(filter) }}
        />
      }
      button={<CardChoiceButton label={CHOICE_TITLE} value={label} onPress={chooseFilter} />}
      onPress={openList}
      getData={() => query.refetch()}
      isLoading={isLoading}
      loadingView={<RowsSkeleton count={ROW_COUNT} rowHeight={Transaction.heightPx} />}
      widgetError={query.error && { message: ERROR_MESSAGES.TRANSACTIONS }}
      showEmptyState={shouldUseMockData}
    >
      {transactions.map((transaction, index) => (
        <Transaction
          key={transaction.id}
          {...getTransactionRowProps(transaction)}
          showDivider={index > 0}
          pendingTransactionsCanBeEdited={canEditPending}
          onPress={() => open(TransactionDetailScreenRoute, { transactionId: transaction.id })}
          onPressIcon={() => showModal(SelectCategoryScreenRoute, { transactionId: transaction.id })}
        />
      ))}
      {transactions.length === 0 &&
        (isReviewModeActive ? (
          <NeedsReviewEmpty style={styles.empty} onPressViewAll={() => changeFilter(All)} />
        ) : (
          <NoTransactions />
        ))}
    </DashboardCard>
  );
}

const styles = StyleSheet.create({ empty: { minHeight: ROW_COUNT * Transaction.heightPx } });
