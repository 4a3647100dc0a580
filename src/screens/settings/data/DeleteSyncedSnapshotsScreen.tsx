/*
 * Lets the user delete account balance snapshots from before a chosen date. The date drives a
 * preview query, whose count goes to both the page and the deletion hook. HistoryDeletionPage
 * draws the form.
 */
import { useState } from 'react';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { pluralize } from '@common/lib/pluralize';
import { GET_OLDEST_DELETABLE_SYNCED_SNAPSHOT_DATE, PREVIEW_DELETE_SYNCED_SNAPSHOTS } from './documents';
import { HistoryDeletionPage } from './HistoryDeletionPage';
import { useDeleteSyncedSnapshots } from './useHistoryDeletion';

export function DeleteSyncedSnapshotsScreen() {
  // The empty string means no date. It skips the preview and keeps the page's button disabled.
  const [beforeDate, setBeforeDate] = useState('');
  const oldest = useQuery(GET_OLDEST_DELETABLE_SYNCED_SNAPSHOT_DATE);
  const preview = useQuery(PREVIEW_DELETE_SYNCED_SNAPSHOTS, { variables: { beforeDate }, skip: !beforeDate });
  // Undefined means not known yet, which the page treats differently from 0, where there is
  // nothing to delete.
  const count = preview.isDataAvailable ? preview.data?.previewDeleteSyncedSnapshots : undefined;

  // The preview is repeated only with a date, as it is skipped without one.
  const reload = () => Promise.all([oldest.refetch(), beforeDate && preview.refetch()]);
  useReloadOn(['accounts'], reload);
  const { onClickDelete, isDeleting } = useDeleteSyncedSnapshots({
    beforeDate,
    snapshotsCount: count ?? 0,
    // Clearing the date returns the page to its start, so the old count can't be used for a second
    // deletion.
    onDeleted: () => setBeforeDate(''),
    // Counts again after a failure. A failed reload is swallowed here, since nothing awaits it.
    onFailed: () => void reload().catch(() => undefined),
  });

  return (
    <HistoryDeletionPage
      explanation="Quorvan saves a snapshot of your balances in synced accounts every day to track your net worth over time. You can delete any balance history before the date you specify below. This is useful for cleaning up historical data when you didn’t have all of your accounts synced yet. Manual accounts will not be affected."
      dateTitle="Delete account balance history before..."
      dateLabel="Select a date"
      datePlaceholder="Date..."
      date={beforeDate}
      onChangeDate={setBeforeDate}
      oldestDate={oldest.data?.oldestDeletableSyncedSnapshotDate}
      count={count}
      summary={`${pluralize('snapshot', count ?? 0, { inclusive: true })} will be deleted.`}
      error={(!oldest.data && oldest.error) || (count === undefined && preview.error)}
      onRetry={reload}
      buttonTitle="Delete account snapshots"
      isBusy={preview.isNetworkRequestInFlight || isDeleting}
      onPressDelete={onClickDelete}
    />
  );
}
