import { isNil, omitBy } from 'es-toolkit';
import { useMemo } from 'react';
import { Screen } from '@/components/kit/Screen';
import { useHasAccounts } from '@/lib/hooks/useHasAccounts';
import { NavBar } from '@/navigation/bars/NavBar';
import { NavButtonComponent } from '@/navigation/bars/NavButton';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { useLinkAccount } from '@/screens/accounts/manual/useLinkAccount';
import type { TransactionFilterFormValues } from '@common/lib/transactionFilters/formValues';
import { useTransactionFilters, type TransactionFiltersArguments } from './filters/useTransactionFilters';
import { TransactionsListContainer } from './list/TransactionsListContainer';
import { AddTransactionScreenRoute } from './routes';

export type TransactionsScreenProps = TransactionFiltersArguments &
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
  const { hasAccounts } = useHasAccounts();
  const linkAccount = useLinkAccount();
  const { filters, filterCount, orderBy, openFilters, clearFilters } = useTransactionFilters({
    ...props,
    initialFilters: { ...initialFilters, ...omitBy({ needsReview, needsReviewByUser, transactionVisibility }, isNil) },
  });

  // A link may ask for what needs review without naming a reviewer, which the count leaves out.
  const isReviewOnly = filters.needsReview && !filters.needsReviewByUser && !filters.needsReviewUnassigned;
  const badgeCount = filterCount + (isReviewOnly ? 1 : 0);
  const filterButton = useMemo(
    () => makeLayoutComponent(NavButtonComponent, { icon: 'filter', badgeCount, onPress: openFilters }),
    [badgeCount, openFilters],
  );

  function getEmptyState() {
    if (hasAccounts === false) {
      return {
        emptyMessage: 'Add an account, and its transactions will show up here.',
        emptyAction: { title: 'Add account', onPress: linkAccount },
      };
    }
    if (badgeCount === 0) return { emptyMessage: 'New transactions will show up here.' };
    return {
      emptyMessage: 'Nothing matches these filters.',
      emptyAction: { title: 'Clear filters', onPress: clearFilters },
    };
  }

  return (
    <Screen>
      <NavBar
        title="Transactions"
        right={[
          { component: filterButton },
          hasAccounts !== false && {
            icon: 'plus',
            accessibilityLabel: 'Add transaction',
            onPress: () => showModal(AddTransactionScreenRoute, {}),
          },
        ]}
      />
      <TransactionsListContainer
        showSearchBar
        filters={filters}
        orderBy={orderBy}
        initialSearch={initialSearch}
        {...getEmptyState()}
        onPressViewAll={clearFilters}
      />
    </Screen>
  );
}
