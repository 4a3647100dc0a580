/*
 * Picks at most one banner for an account by going through its states in a fixed order and
 * returning at the first that holds. The order is the priority: closed, possibly closed, syncing,
 * disconnected, balance known only as a sum, left out of net worth. An account in none of these
 * states gets nothing. Moving a check changes which message wins when several apply.
 */
import { QelBanner } from '@/components/qel/QelBanner';
import { QelButton } from '@/components/qel/QelButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { useNavigation } from '@/navigation/useNavigation';
import { NewAccountDisconnectedBanner } from '@/screens/connections/NewAccountDisconnectedBanner';
import { isSyncDisabled } from '@/screens/institutions/credentials';
import type { AccountFieldsFragment, DisconnectedAccountFieldsFragment } from '@common/generated/graphql';
import { formatISODate } from '@common/lib/dates';
import { MayBeClosedNotice } from '../shared/MayBeClosedNotice';

interface Props {
  account: AccountFieldsFragment & DisconnectedAccountFieldsFragment & { isBalanceSum: boolean };
  isSyncing: boolean;
}

/** The one thing most worth knowing about the state of an account, if there is any. */
export function AccountNotice({ account, isSyncing }: Props) {
  const { showModalByName } = useNavigation();
  const { deactivatedAt, connectionStatus, credential } = account;
  // Comes first, so a closed account that is also disconnected shows only its closing date and no
  // call to reconnect.
  if (deactivatedAt) {
    return <QelBanner variant="plain">{`This account was closed on ${formatISODate(deactivatedAt, 'DD')}.`}</QelBanner>;
  }
  if (account.mayBeClosedSince) return <MayBeClosedNotice accounts={[account]} />;
  // Ahead of the connection check, so a broken connection isn't reported while a sync that may
  // change it is running.
  if (isSyncing) {
    return (
      <QelBanner role="status" variant="plain" icon={<QelSpinner size="sm" />}>
        Getting the latest from your institution...
      </QelBanner>
    );
  }
  // A connection status decides by itself. Only when it is null or undefined does the credential
  // count, and an account without a credential, such as a manual one, falls through to the checks
  // below.
  if (connectionStatus ?? (credential && isSyncDisabled(credential))) {
    return <NewAccountDisconnectedBanner account={account} />;
  }
  if (account.isBalanceSum) {
    return (
      <QelBanner.Root>
        <QelBanner.Icon />
        <QelBanner.Title>This balance is only the sum of its transactions</QelBanner.Title>
        <QelBanner.Description>
          What was in the account before them isn’t known. Type in today’s balance, and the earlier days follow from it.
        </QelBanner.Description>
        <QelButton
          className="mt-xs self-start"
          onPress={() => showModalByName('EditAccount', { accountId: account.id })}
        >
          Edit Account
        </QelButton>
      </QelBanner.Root>
    );
  }
  // The last check, so an account left out of net worth says so only if nothing above applied.
  if (account.includeInNetWorth) return null;
  return <QelBanner variant="plain">This balance doesn’t count toward your net worth.</QelBanner>;
}
