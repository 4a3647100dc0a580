/*
 * Holds the GraphQL operations behind the deletion of old transactions and balance snapshots: the
 * queries look up a date or preview a deletion, and the two mutations carry one out.
 */
import { gql } from '@/lib/graphQl/gql';
import { Common_OldestDeletableTransactionDateDocument } from '@common/generated/graphql';

export const GET_OLDEST_DELETABLE_TRANSACTION_DATE = Common_OldestDeletableTransactionDateDocument;

export const DELETE_TRANSACTIONS = gql(`
  mutation Common_DeleteTransactions($input: DeleteTransactionsInput!) {
    deleteTransactions(input: $input) {
      success
      errors {
        message
        code
      }
    }
  }
`);

export const GET_OLDEST_DELETABLE_SYNCED_SNAPSHOT_DATE = gql(`
  query Mobile_OldestDeletableSyncedSnapshotDate {
    oldestDeletableSyncedSnapshotDate
  }
`);

export const PREVIEW_DELETE_SYNCED_SNAPSHOTS = gql(`
  query Mobile_PreviewDeleteSyncedSnapshots($beforeDate: Date!) {
    previewDeleteSyncedSnapshots(beforeDate: $beforeDate)
  }
`);

/**
 * Besides the date, the input takes the number of snapshots that the caller expects to lose;
 * `useDeleteSyncedSnapshots` fills in both.
 */
export const DELETE_SYNCED_SNAPSHOTS_MUTATION = gql(`
  mutation Common_DeleteSyncedSnapshotsMutation($input: DeleteSyncedSnapshotsInput!) {
    deleteSyncedSnapshots(input: $input) {
      success
      errors {
        message
        code
      }
    }
  }
`);
