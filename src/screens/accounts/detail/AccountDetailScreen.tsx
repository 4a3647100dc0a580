import { useEffect, useMemo, useRef } from 'react';
import { View } from 'react-native';
import { TransactionVisibility, type Mobile_GetAccountDetailScreenQuery } from '@common/generated/graphql';
import type { ContextMenuAction } from '@/components/kit/ContextMenu';
import { LoadingArea } from '@/components/kit/LoadingArea';
import { Screen } from '@/components/kit/Screen';
import { ScrollView } from '@/components/kit/ScrollView';
import { QelButton } from '@/components/qel/QelButton';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountHoldings } from '@/screens/investments/holdings/AccountHoldings';
import { TransactionsListContainer } from '@/screens/transactions/list/TransactionsListContainer';
import { AccountNotFound } from '../components/AccountNotFound';
import { useAccountContextOptions } from '../list/useAccountContextOptions';
import { RouteName } from '../routeNames';
import { AccountHistory } from './AccountHistory';
import { AccountNotice } from './AccountNotice';
import { AccountSummaryCard } from './AccountSummaryCard';
import { useAccountRefresh } from './useAccountRefresh';
import { useAfterTransactionWrites } from './useAfterTransactionWrites';

export const GET_ACCOUNT_DETAIL_SCREEN = gql(`
  query Mobile_GetAccountDetailScreen($id: UUID!) {
    account(id: $id) {
      id
      ...AccountFields
      ...AccountSummaryCardAccountFields
    }
  }
`);

function AccountDetail({ account }: { account: NonNullable<Mobile_GetAccountDetailScreenQuery['account']> }) {
  const { showModalByName } = useNavigation();
  const [contextActions, { areHoldingsSupported }] = useAccountContextOptions(account);
  const { refresh, canRefresh, isSyncing } = useAccountRefresh(account.id);

  const menu = useMemo(() => {
    const refreshAction: ContextMenuAction = {
      title: 'Refresh account',
      icon: 'refresh-cw',
      disabled: isSyncing,
      onPress: () => void refresh(),
    };
    const actions = canRefresh || isSyncing ? [...contextActions, refreshAction] : contextActions;
    return makeLayoutComponent(ContextMenuNavButton, { actions });
  }, [contextActions, canRefresh, isSyncing, refresh]);

  const overview = (
    <View className="gap-default pt-default pb-2xs">
      <AccountHistory account={account} />
      <View className="gap-default px-gutter">
        <AccountNotice account={account} isSyncing={isSyncing} />
        <AccountSummaryCard account={account} />
      </View>
    </View>
  );

  return (
    <>
      <NavBar title={account.displayName} right={{ component: menu }} />
      {areHoldingsSupported ? (
        <ScrollView contentContainerClassName="gap-sm pb-xl">
          {overview}
          <AccountHoldings accountId={account.id} />
          {!account.deactivatedAt && (
            <View className="px-gutter pt-2xs">
              <QelButton
                variant="default"
                onPress={() => showModalByName(RouteName.SelectSecurity, { accountId: account.id })}
              >
                Add holding
              </QelButton>
            </View>
          )}
        </ScrollView>
      ) : (
        <TransactionsListContainer
          filters={{ accounts: [account.id], transactionVisibility: TransactionVisibility.ALL_TRANSACTIONS }}
          emptyMessage="This account has no transactions yet."
          ListHeaderComponent={overview}
        />
      )}
    </>
  );
}

export function AccountDetailScreen({ accountId }: { accountId: string }) {
  const { goBack } = useNavigation();
  const { data, error, refetch } = useQuery(GET_ACCOUNT_DETAIL_SCREEN, { variables: { id: accountId } });
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  useAfterTransactionWrites(() => refetch().catch(() => undefined));

  // The screen goes with an account that is deleted while it shows.
  const account = data?.account;
  const hasShownAccount = useRef(false);
  useEffect(() => {
    if (account === null && hasShownAccount.current) goBack();
    hasShownAccount.current = !!account;
  }, [account, goBack]);

  function renderContent() {
    if (!data) return <LoadingArea />;
    return account ? <AccountDetail account={account} /> : <AccountNotFound />;
  }

  return <Screen screenError={screenError}>{renderContent()}</Screen>;
}
