/*
 * Shows the transactions with search, filters and a button to add one. Filters start from the
 * props, live in `useTransactionFilters` and go down to the list. The list reports back which
 * filters it is showing, and the download uses those. The number of active filters drives the
 * badge, the empty message and whether a browser offers the download.
 */
import { isNil, omitBy } from 'es-toolkit';
import { useMemo, useState } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import { QelButton } from '@/components/qel/QelButton';
import { QelDynamicIcon } from '@/components/qel/QelIcon';
import { useShowEmptyState } from '@/lib/hooks/useShowEmptyState';
import { NavBar } from '@/navigation/bars/NavBar';
import { NavButtonComponent } from '@/navigation/bars/NavButton';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { isWeb } from '@/platform/device';
import { TEST_IDS } from '@common/constants/testIds';
import type { TransactionFilterInput } from '@common/generated/graphql';
import type { TransactionFilterFormValues } from '@common/lib/transactionFilters/formValues';
import { TransactionsListContainer } from './components/TransactionsListContainer';
import { useTransactionFilters, type TransactionFiltersArguments } from './filters/useTransactionFilters';
import { PlaceholderTransactions } from './list/PlaceholderTransactions';
import { AddTransactionScreenRoute } from './routes';
import { useDownload } from './useDownload';

type TransactionsScreenProps = TransactionFiltersArguments &
  Pick<TransactionFilterFormValues, 'needsReview' | 'needsReviewByUser' | 'transactionVisibility'> & {
    initialSearch?: string;
    /** Says that the screen is pushed, where the stack gives it a back button by itself. */
    backButton?: boolean;
    /** Where it was opened from. */
    source?: string;
  };

export function TransactionsScreen({ initialSearch, initialFilters, ...props }: TransactionsScreenProps) {
  const { needsReview, needsReviewByUser, transactionVisibility } = props;
  const { showModal } = useNavigation();
  const [showsPlaceholder] = useShowEmptyState();
  // Drops null and undefined review props before merging, because spreading them would overwrite
  // `initialFilters`: with `needsReview: true` there and no such prop, the merge would end in
  // undefined. A prop that is set, false included, wins over `initialFilters`.
  const { filters, filterCount, orderBy, openFilters, clearFilters } = useTransactionFilters({
    ...props,
    initialFilters: { ...initialFilters, ...omitBy({ needsReview, needsReviewByUser, transactionVisibility }, isNil) },
  });

  // A link may ask for what needs review without naming a reviewer, which the count leaves out.
  const isReviewOnly = filters.needsReview && !filters.needsReviewByUser && !filters.needsReviewUnassigned;
  // A link with just `needsReview: true` gives 0 + 1, so the badge counts 1.
  const badgeCount = filterCount + (isReviewOnly ? 1 : 0);
  // Memoized because React treats a newly made component as a different type and would remount the
  // button on each render.
  const filterButton = useMemo(
    () => makeLayoutComponent(NavButtonComponent, { icon: 'filter', badgeCount, onPress: openFilters }),
    [badgeCount, openFilters],
  );

  // Starts as the requested filters and then follows what the list reports through
  // `onChangeFilters`. The download reads this copy so that it matches the list.
  const [shownFilters, setShownFilters] = useState<TransactionFilterInput>(filters);
  const download = useDownload(shownFilters);
  const addTransaction = () => showModal(AddTransactionScreenRoute, {});

  // Returns early only after the hooks above, since React needs them to run in the same order on
  // every render.
  if (showsPlaceholder) {
    return (
      <Screen testID={TEST_IDS.TRANSACTIONS.SCREEN}>
        <NavBar title="Transactions" right={[]} />
        <PlaceholderTransactions />
      </Screen>
    );
  }

  // Uses the badge count rather than `filterCount`, so a screen of just what needs review also
  // counts as filtered. Its empty state then offers to clear the filters instead of adding a
  // transaction.
  const isFiltered = badgeCount > 0;
  return (
    <Screen testID={TEST_IDS.TRANSACTIONS.SCREEN}>
      <NavBar
        title="Transactions"
        right={[
          { component: filterButton },
          {
            icon: 'plus',
            accessibilityLabel: 'Add transaction',
            onPress: addTransaction,
          },
        ]}
      />
      <TransactionsListContainer
        showSearchBar
        filters={filters}
        onChangeFilters={setShownFilters}
        orderBy={orderBy}
        initialSearch={initialSearch}
        emptyMessage={isFiltered ? 'Nothing matches these filters.' : 'New transactions will show up here.'}
        emptyAction={
          isFiltered
            ? { title: 'Clear filters', onPress: clearFilters }
            : { title: 'Add a transaction', onPress: addTransaction }
        }
        onPressViewAll={clearFilters}
        // A phone's bar has no room for a third button beside its title.
        belowTotal={
          isFiltered &&
          isWeb && (
            <QelButton
              variant="text"
              className="mt-xs self-end"
              icon={<QelDynamicIcon name="download" />}
              isLoading={download.isDownloadingTransactions}
              onPress={download.downloadTransactions}
            >
              Download these transactions
            </QelButton>
          )
        }
      />
    </Screen>
  );
}
