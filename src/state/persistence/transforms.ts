import { DateTime } from 'luxon';
import { createTransform } from 'redux-persist';

import { EMPTY_ASSISTANT_STATE, type PersistentUiState } from '../persistentUi/slice';
import type { UserState } from '../user/slice';

type StoredUi = Partial<PersistentUiState> | null;

const onUiRestore = (restore: (stored: StoredUi) => StoredUi) =>
  createTransform<StoredUi, StoredUi>(null, restore, { whitelist: ['persistentUi'] });

const isToday = (time: unknown) => typeof time === 'number' && DateTime.fromMillis(time).hasSame(DateTime.now(), 'day');

/** The assistant starts afresh each calendar day, and a rate limit that has run out is forgotten. */
export const clearExpiredAssistantStateTransform = onUiRestore((stored) => {
  if (!stored?.assistantState) return stored;
  const { openedAt, rateLimitExpiresAt } = stored.assistantState;
  if (!isToday(openedAt)) return { ...stored, assistantState: EMPTY_ASSISTANT_STATE };
  if (rateLimitExpiresAt && Date.now() > rateLimitExpiresAt) {
    return { ...stored, assistantState: { ...stored.assistantState, rateLimitExpiresAt: null } };
  }
  return stored;
});

/** A forced refresh of the accounts never survives a restart. */
export const clearStaleForceRefreshStateTransform = onUiRestore((stored) => ({
  ...stored,
  activeForceRefreshOperationId: null,
  forceRefreshOrderedAccounts: [],
  forceRefreshRateLimitError: false,
}));

/** Keeps the token out of the plain storage; `storedToken.ts` keeps it instead. */
export const omitTokenTransform = createTransform<UserState, Omit<UserState, 'token'>>(
  ({ token: _token, ...user }) => user,
  null,
  { whitelist: ['user'] },
);
