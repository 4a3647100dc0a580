import { sortBy } from 'es-toolkit';
import type { ConnectionStatuscode, Credential } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

export const SyncDisabledReason = {
  DataProvider: 'data_provider',
  InactiveUser: 'inactive_user',
  UserDisabled: 'user_disabled',
} as const;
export type SyncDisabledReason = (typeof SyncDisabledReason)[keyof typeof SyncDisabledReason];

export const isSyncDisabledWithReason = (
  credential: Maybe<Pick<Credential, 'syncDisabledAt' | 'syncDisabledReason'>>,
  reason: SyncDisabledReason,
) => !!credential?.syncDisabledAt && credential.syncDisabledReason === reason;

export type SyncState = Partial<Pick<Credential, 'syncDisabledAt' | 'disconnectedFromDataProviderAt'>>;

/** Whether a connection has ended for good: nothing syncs, and no new login helps. */
export const isSyncDisabled = ({ syncDisabledAt, disconnectedFromDataProviderAt }: SyncState) =>
  !!syncDisabledAt || !!disconnectedFromDataProviderAt;

type SortedCredential = SyncState & Pick<Credential, 'updateRequired'> & { institution?: Maybe<{ name: string }> };

function rankOf(credential: SortedCredential) {
  if (isSyncDisabled(credential)) return 2;
  return credential.updateRequired ? 0 : 1;
}

/** Those that need a new login first, ended ones last; among themselves by the institution's name. */
export const sortCredentials = <T extends SortedCredential>(credentials: readonly T[]) =>
  sortBy([...credentials], [rankOf, ({ institution }) => institution?.name.toLowerCase() ?? '']);

const LABELS: Partial<Record<string, string>> = {
  NOT_READ: 'Not up to date',
  NOT_SHARED: 'Not up to date',
  CONSENT_ENDS: 'Needs a new login soon',
};

/** What is wrong with a connection, in a few words. */
export const getStatusLabel = (status: Maybe<Pick<ConnectionStatuscode, 'connectionStatusCode'>>) =>
  LABELS[status?.connectionStatusCode ?? ''] ?? 'Account disconnected';
