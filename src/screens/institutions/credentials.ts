import type { Credential } from '@common/generated/graphql';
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
