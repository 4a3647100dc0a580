/*
 * Lists the household's connections as cards with their accounts as rows, and offers adding an
 * account, refreshing all and undeleting. `InstitutionSettingsScreen` owns the query and hands its
 * data down with a `reload` callback; `Connections` sorts and groups that data on every render and
 * keeps no copy. After a restored account or a reconnection, `reload` refetches, and the lists
 * follow from the new answer.
 */
import { partition } from 'es-toolkit';
import { useMemo } from 'react';
import { View } from 'react-native';
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { Text } from '@/components/kit/text/Text';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useLinkAccount } from '@/screens/accounts/shared/useLinkAccount';
import { useRefreshAllAccounts } from '@/screens/accounts/shared/useRefreshAllAccounts';
import { useHouseholdUsers } from '@/screens/household/shared/useHouseholdUsers';
import { sortCredentials } from '@/screens/institutions/credentials';
import { ForceRefreshSource } from '@common/constants/accounts';
import { MS_PER_SECOND } from '@common/constants/time';
import { HELP_CENTER_CONNECTION_ISSUES_URL } from '@common/constants/urls';
import type { Mobile_GetInstitutionSettingsQueryQuery } from '@common/generated/graphql';
import { GET_INSTITUTION_SETTINGS_QUERY, UNDELETE_ACCOUNT_MUTATION } from '../documents';
import { CredentialCard } from './CredentialCard';
import { InstitutionAccountRow } from './InstitutionAccountRow';

/**
 * Ten seconds, in milliseconds.
 */
const TOAST_MS = 10 * MS_PER_SECOND;

/**
 * Returns a function that restores one account by id, then tells the user and calls `onRestored`.
 * A failed write ends in an alert and never rejects, which lets the caller drop the promise.
 */
function useUndeleteAccount(onRestored: () => unknown) {
  const undelete = useWrite(UNDELETE_ACCOUNT_MUTATION);
  const toast = useToast(QelToast, { timeout: TOAST_MS });
  return async (id: string) => {
    try {
      await undelete({ input: { id } });
    } catch (error) {
      // Returning here keeps a failed write from showing the success toast or starting a reload.
      return alertFailedWrite(error);
    }
    // Opens before the reload, so the confirmation doesn't wait for the list.
    toast.open({
      title: 'Account restored',
      description: 'It will re-appear in the list and resume syncing.',
      actions: [{ text: 'dismiss', onPress: toast.close }],
    });
    await onRestored();
  };
}

function Connections({ data, reload }: { data: Mobile_GetInstitutionSettingsQueryQuery; reload: () => void }) {
  const addAccount = useLinkAccount();
  const [{ users }] = useHouseholdUsers();
  const undeleteAccount = useUndeleteAccount(reload);
  // Puts live accounts before deleted ones and keeps the order within each group: deleted A, live
  // B, live C becomes B, C, A.
  const accounts = partition(data.accounts, ({ deletedAt }) => !deletedAt).flat();
  // Holds the ids of credentials with at least one live account. The empty array makes `flatMap`
  // skip deleted accounts and manual ones, which have no credential. Hidden accounts still count
  // as use.
  const isUsed = new Set(
    accounts.flatMap(({ credential, deletedAt }) => (credential && !deletedAt ? credential.id : [])),
  );
  // Moves connections without a live account to the end, while both groups keep the order of
  // `sortCredentials`.
  const credentials = partition(sortCredentials(data.credentials ?? []), ({ id }) => isUsed.has(id)).flat();
  // Goes by connections, not accounts: a household with only manual accounts sees this too, as
  // their rows would have no card to sit on.
  if (credentials.length === 0) {
    return (
      <Empty
        icon="landmark"
        title="No institutions yet"
        subtitle="Add an account to connect your first one."
        buttonTitle="Add account"
        onPressButton={addAccount}
      />
    );
  }
  return credentials.map((credential) => {
    // Includes hidden and deleted accounts, so `accountCount` covers them too. Live ones come
    // first, so the `find` below takes a status from a live account before one from a deleted
    // account.
    const own = accounts.filter((account) => account.credential?.id === credential.id);
    return (
      <CredentialCard
        key={credential.id}
        credential={credential}
        status={own.find(({ connectionStatus }) => connectionStatus)?.connectionStatus}
        accountCount={own.length}
        isIdle={!isUsed.has(credential.id)}
        onReconnected={reload}
        isSingleMemberHousehold={users.length === 1}
      >
        {own.map((account) => (
          <InstitutionAccountRow
            key={account.id}
            account={account}
            onUndelete={() => void undeleteAccount(account.id)}
          />
        ))}
      </CredentialCard>
    );
  });
}

/** Every connection of the household, with all its accounts, hidden and deleted ones too. */
export function InstitutionSettingsScreen() {
  const addAccount = useLinkAccount();
  const { data, error, refetch } = useQuery(GET_INSTITUTION_SETTINGS_QUERY);
  // An error takes over the screen only while there is no data; once a list is there, a failed
  // reload leaves it standing.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  useReloadOn(['institutions', 'accounts'], refetch);
  const [refreshAll] = useRefreshAllAccounts({ source: ForceRefreshSource.MobileInstitutionSettings });

  // Memoized because the result is a component: a new one on each render would be a new type to
  // React, which would then unmount and remount the menu button.
  const menu = useMemo(
    () =>
      makeLayoutComponent(ContextMenuNavButton, {
        actions: [
          { title: 'Add account', icon: 'plus', onPress: addAccount },
          { title: 'Refresh all', icon: 'refresh-cw', onPress: () => void refreshAll() },
        ],
      }),
    [addAccount, refreshAll],
  );

  return (
    <Screen screenError={screenError}>
      <NavBar title="Institutions" right={{ component: menu }} />
      <ScrollView>
        <View className="w-full max-w-form gap-default self-center p-gutter pb-3xl">
          <Text size="small">
            Link all of your financial accounts to get a complete view of your finances. For more information about
            institutions we connect to, check out our
            <ExternalLinkText size="small" link={HELP_CENTER_CONNECTION_ISSUES_URL}>
              {' help center'}
            </ExternalLinkText>
            .
          </Text>
          {data ? (
            <Connections data={data} reload={() => void refetch()} />
          ) : (
            <View className="items-center py-3xl">
              <QelSpinner />
            </View>
          )}
        </View>
      </ScrollView>
    </Screen>
  );
}
