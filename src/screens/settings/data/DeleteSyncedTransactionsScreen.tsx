/*
 * Lets the user delete transactions from before a chosen date, narrowed by how they got into the
 * app. The date and the three switches drive a preview query, and the same selection and its count
 * go to the deletion hook. HistoryDeletionPage draws the form, with the switches as its children.
 */
import { useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useReloadOn } from '@/navigation/useReloadOn';
import { KeepCopy } from '@/screens/imports/DownloadRows';
import { SETTINGS_DATA } from '@common/copy/settingsData';
import { Common_PreviewDeleteTransactionsDocument } from '@common/generated/graphql';
import { GET_OLDEST_DELETABLE_TRANSACTION_DATE } from './documents';
import { HistoryDeletionPage } from './HistoryDeletionPage';
import { useDeleteTransactions, type TransactionKinds } from './useHistoryDeletion';

const { DATE, INCLUDE_MANUAL, INCLUDE_SYNCED, INCLUDE_UPLOADED } = SETTINGS_DATA.FIELDS;

/**
 * Each kind is both the key in the state and the name of the query variable, so a new switch needs
 * a matching field in TransactionKinds.
 */
const SWITCHES: { kind: keyof TransactionKinds; label: string }[] = [
  { kind: 'includeSynced', label: INCLUDE_SYNCED.LABEL },
  { kind: 'includeManual', label: INCLUDE_MANUAL.LABEL },
  { kind: 'includeUploaded', label: INCLUDE_UPLOADED.LABEL },
];

export function DeleteSyncedTransactionsScreen() {
  const [beforeDate, setBeforeDate] = useState('');
  const [kinds, setKinds] = useState<TransactionKinds>({
    includeSynced: true,
    includeManual: true,
    includeUploaded: true,
  });
  // The oldest date depends on the kinds, so flipping a switch asks for it again and can move the
  // earliest day on offer.
  const oldest = useQuery(GET_OLDEST_DELETABLE_TRANSACTION_DATE, { variables: kinds });
  const preview = useQuery(Common_PreviewDeleteTransactionsDocument, {
    variables: { beforeDate, ...kinds },
    skip: !beforeDate,
  });
  // Once data is available, a missing result counts as 0 and leaves the button disabled. Before
  // that the count is undefined, so the page doesn't claim that there is nothing to delete.
  const count = preview.isDataAvailable ? (preview.data?.previewDeleteTransactions?.totalCount ?? 0) : undefined;

  // Without a date just the oldest date is asked for again, as there is no count to refresh.
  const reload = () => Promise.all([oldest.refetch(), beforeDate && preview.refetch()]);
  useReloadOn(['transactions'], reload);
  // Gets the kinds and the count the user saw, so that the request can carry the expected number
  // along with the selection.
  const { onClickDelete, isDeleting } = useDeleteTransactions({
    beforeDate,
    kinds,
    transactionsCount: count,
    // The date is cleared but the switches stay as they were set.
    onDeleted: () => setBeforeDate(''),
    // A refusal may mean that the count is outdated, so it is asked for again while the date
    // stays. Errors of this reload are swallowed, as nothing awaits it.
    onFailed: () => void reload().catch(() => undefined),
  });

  // The button names the count itself, so no summary is passed. Without a date it gets undefined
  // and reads "Delete transactions"; with 12 found it reads "Delete 12 transactions". An error is
  // passed on only where its query has nothing to show.
  return (
    <HistoryDeletionPage
      explanation="Deletes your older transactions for good. The balances of your accounts and goals stay as they are."
      dateTitle={DATE.LABEL}
      dateLabel="Date"
      datePlaceholder={DATE.PLACEHOLDER}
      date={beforeDate}
      onChangeDate={setBeforeDate}
      oldestDate={oldest.data?.oldestDeletableTransactionDate}
      count={count}
      error={(!oldest.data && oldest.error) || (count === undefined && preview.error)}
      onRetry={reload}
      buttonTitle={SETTINGS_DATA.BUTTONS.SUBMIT(beforeDate ? count : undefined)}
      isBusy={preview.isNetworkRequestInFlight || isDeleting}
      onPressDelete={onClickDelete}
    >
      <KeepCopy />
      <RowGroup>
        {SWITCHES.map(({ kind, label }) => (
          <InputRow.Switch
            key={kind}
            title={label}
            value={kinds[kind]}
            onChange={(isIncluded) => setKinds({ ...kinds, [kind]: isIncluded })}
            showDivider
          />
        ))}
      </RowGroup>
    </HistoryDeletionPage>
  );
}
