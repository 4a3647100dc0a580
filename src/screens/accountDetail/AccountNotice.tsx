/*
 * Chooses at most one banner for an account by checks in a fixed order, where the first that
 * applies returns. An account that is both closed and disconnected therefore shows only its
 * closing date. Moving a check changes which message wins.
 */
import { QelBanner } from '@/components/qel/QelBanner';
import { QelButton } from '@/components/qel/QelButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import type { AccountFieldsFragment } from '@common/generated/graphql';
import { formatISODate } from '@common/lib/dates';

interface Props {
  account: AccountFieldsFragment;
  isSyncing: boolean;
  /**
   * Without it the connection warning still shows, but has no button.
   */
  onReconnect?: () => unknown;
}

/** The one thing most worth knowing about the state of an account, if there is any. */
export function AccountNotice({ account, isSyncing, onReconnect }: Props) {
  const { deactivatedAt, connectionStatus } = account;
  if (deactivatedAt) {
    return <QelBanner variant="plain">{`This account was closed on ${formatISODate(deactivatedAt, 'DD')}.`}</QelBanner>;
  }
  // Stands before the connection check, so the warning and its Reconnect button stay away while a
  // sync runs.
  if (isSyncing) {
    return (
      <QelBanner role="status" variant="plain" icon={<QelSpinner size="sm" />}>
        Getting the latest from your institution...
      </QelBanner>
    );
  }
  if (connectionStatus) {
    return (
      <QelBanner.Root variant="warning">
        <QelBanner.Icon />
        <QelBanner.Title>{connectionStatus.copyTitle}</QelBanner.Title>
        <QelBanner.Description>{connectionStatus.inAppCopy}</QelBanner.Description>
        {onReconnect && (
          <QelButton size="sm" className="mt-xs self-start" onPress={() => void onReconnect()}>
            Reconnect
          </QelButton>
        )}
      </QelBanner.Root>
    );
  }
  // Reached only by an open account that is not syncing and has no connection status.
  if (account.includeInNetWorth) return null;
  return <QelBanner variant="plain">This balance doesn’t count toward your net worth.</QelBanner>;
}
