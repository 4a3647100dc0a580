/*
 * Loads one account by id and shows its balance history, notices, facts, holdings and transactions
 * under a nav bar with a context menu. The outer screen owns the query, its retry and its reloads,
 * and picks between skeleton, detail and not-found. The inner component mounts only with a loaded
 * account, so its hooks can rely on one. Refreshing passes back up: useAccountRefresh calls
 * reloadAccount, which refetches this same query.
 */
import { useEffect, useMemo, useRef } from 'react';
import { Screen } from '@/components/kit/layout/Screen';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { OverviewColumn, OverviewPage } from '@/components/pages/Overview';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { AccountNotFound } from '../components/AccountNotFound';
import { DoubledAccountsNotice } from '../shared/DoubledAccountsNotice';
import { useAccountContextOptions } from '../shared/useAccountContextOptions';
import { useHasInvestmentTransactions } from '../shared/useHasInvestmentTransactions';
import { ConnectionStatusCard } from '@/screens/connections/ConnectionStatusCard';
import { AccountHoldings } from '@/screens/investments/components/AccountHoldings';
import { TransactionsListContainer } from '@/screens/transactions/components/TransactionsListContainer';
import { TEST_IDS } from '@common/constants/testIds';
import { TransactionVisibility, type Mobile_GetAccountDetailScreenQuery } from '@common/generated/graphql';
import { AccountHistory } from './AccountHistory';
import { AccountNotice } from './AccountNotice';
import { AccountSummaryCard } from './AccountSummaryCard';
import { useAccountRefresh, type ReloadAccount } from './useAccountRefresh';

/**
 * isBalanceSum is asked for beside the fragments because AccountNotice needs it on top of its own
 * fragment types.
 */
const GET_ACCOUNT_DETAIL_SCREEN = gql(`
  query Mobile_GetAccountDetailScreen($id: UUID!) {
    account(id: $id) {
      id
      isBalanceSum
      ...AccountFields
      ...AccountSummaryCardAccountFields
      ...ConnectionStatusCardFields
    }
  }
`);

interface DetailProps {
  account: NonNullable<Mobile_GetAccountDetailScreenQuery['account']>;
  reloadAccount: ReloadAccount;
}

function AccountDetail({ account, reloadAccount }: DetailProps) {
  const { credential } = account;
  const [contextActions, { areHoldingsSupported, areTransactionsSupported }] = useAccountContextOptions(account);
  const hasInvestmentTransactions = useHasInvestmentTransactions();
  const { refresh, canRefresh, isSyncing } = useAccountRefresh(account, reloadAccount);

  // Memoized because the result is handed to the nav bar as a component: React remounts a
  // component whose identity changes, so it should change only when the actions do.
  const menu = useMemo(() => {
    const refreshAction: ContextMenuAction = {
      title: 'Refresh account',
      icon: 'refresh-cw',
      disabled: isSyncing,
      onPress: () => void refresh(),
    };
    // During a sync the refresh entry stays in the menu, disabled, even if canRefresh has turned
    // false. It is left out only when no refresh is possible and none is running.
    const actions = canRefresh || isSyncing ? [...contextActions, refreshAction] : contextActions;
    return makeLayoutComponent(ContextMenuNavButton, { actions });
  }, [contextActions, canRefresh, isSyncing, refresh]);

  // Built once for two layouts: the header of the transactions list, or a page of its own when the
  // account has no list to show. An account with a deactivation date gets neither the connection
  // card nor the holdings.
  const overview = {
    figure: <AccountHistory account={account} />,
    children: (
      <>
        <AccountNotice account={account} isSyncing={isSyncing} />
        <DoubledAccountsNotice accountIds={[account.id]} />
        <AccountSummaryCard account={account} />
        {credential && !account.deactivatedAt && <ConnectionStatusCard account={{ ...account, credential }} />}
        {areHoldingsSupported && !account.deactivatedAt && <AccountHoldings account={account} />}
      </>
    ),
  };

  return (
    <>
      <NavBar title={account.displayName} right={{ component: menu }} />
      {areTransactionsSupported || hasInvestmentTransactions ? (
        <TransactionsListContainer
          filters={{ accounts: [account.id], transactionVisibility: TransactionVisibility.ALL_TRANSACTIONS }}
          emptyMessage="This account has no transactions yet."
          ListHeaderComponent={<OverviewColumn {...overview} />}
        />
      ) : (
        <OverviewPage {...overview} />
      )}
    </>
  );
}

export function AccountDetailScreen({ accountId }: { accountId: string }) {
  const { goBack } = useNavigation();
  const { data, error, refetch } = useQuery(GET_ACCOUNT_DETAIL_SCREEN, { variables: { id: accountId } });
  // An error counts only while there is no data. A failed reload therefore leaves the account on
  // screen instead of replacing it with the error.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  // A lost request resolves to undefined instead of rejecting. useAccountRefresh takes a missing
  // account as a sign to stay quiet, so it shows no outcome it can't know.
  const reloadAccount: ReloadAccount = async () => (await refetch().catch(() => undefined))?.data?.account;
  useReloadOn(['accounts'], refetch);

  // The screen goes with an account that is deleted while it shows.
  const account = data?.account;
  // Tells an account that vanished from one that was never there. If the first answer is null, the
  // ref is still false and the not-found message stays. If an account was shown and a reload
  // brings null, the screen goes back.
  const hasShownAccount = useRef(false);
  useEffect(() => {
    // Compares with null on purpose: undefined means there is no answer yet, and must not close
    // the screen.
    if (account === null && hasShownAccount.current) goBack();
    // Set after the check, so the check sees the previous value. It also returns to false once the
    // account is gone, which keeps a later run from going back twice.
    hasShownAccount.current = !!account;
  }, [account, goBack]);

  function renderContent() {
    // Has to come before the account check, or a query still under way would read as a missing
    // account.
    if (!data) return <PageSkeleton shape="overview" />;
    return account ? <AccountDetail account={account} reloadAccount={reloadAccount} /> : <AccountNotFound />;
  }

  return (
    <Screen screenError={screenError} testID={TEST_IDS.ACCOUNTS.DETAIL_SCREEN}>
      {renderContent()}
    </Screen>
  );
}
