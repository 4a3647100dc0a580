import { QelBanner } from '@/components/qel/QelBanner';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { NewAccountDisconnectedBanner } from '@/screens/connections/NewAccountDisconnectedBanner';
import { isSyncDisabled } from '@/screens/institutions/credentials';
import type { AccountFieldsFragment, DisconnectedAccountFieldsFragment } from '@common/generated/graphql';
import { formatISODate } from '@common/lib/dates';
import { MayBeClosedNotice } from '../shared/MayBeClosedNotice';

interface Props {
  account: AccountFieldsFragment & DisconnectedAccountFieldsFragment;
  isSyncing: boolean;
}

/** The one thing most worth knowing about the state of an account, if there is any. */
export function AccountNotice({ account, isSyncing }: Props) {
  const { deactivatedAt, connectionStatus, credential } = account;
  if (deactivatedAt) {
    return <QelBanner variant="plain">{`This account was closed on ${formatISODate(deactivatedAt, 'DD')}.`}</QelBanner>;
  }
  if (account.mayBeClosedSince) return <MayBeClosedNotice accounts={[account]} />;
  if (isSyncing) {
    return (
      <QelBanner role="status" variant="plain" icon={<QelSpinner size="sm" />}>
        Getting the latest from your institution...
      </QelBanner>
    );
  }
  if (connectionStatus ?? (credential && isSyncDisabled(credential))) {
    return <NewAccountDisconnectedBanner account={account} />;
  }
  if (account.includeInNetWorth) return null;
  return <QelBanner variant="plain">This balance doesn’t count toward your net worth.</QelBanner>;
}
