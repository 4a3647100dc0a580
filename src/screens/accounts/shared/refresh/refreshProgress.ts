/*
 * Turns account groups and the server's refresh operation into the rows, fractions and sentences
 * that describe a refresh. `getOrderedRefreshAccounts` fixes which accounts appear and in what
 * order, and `buildAccountRefreshProgress` then joins that list with the server's entries by
 * account id. The state of each entry decides its ring and status text, and the summaries add up
 * counts over a whole list of accounts. Nothing here keeps state, but the texts for completion
 * times depend on the current clock.
 */
import { compact, sortBy, sumBy } from 'es-toolkit';
import { DateTime } from 'luxon';
import { pluralize } from '@/lib/privacy/formatNumbers';
import type { ForceRefreshAccount } from '@/state/persistentUi/slice';
import { MS_PER_MINUTE } from '@common/constants/time';
import { ForceRefreshAccountState, type Common_ForceRefreshOperationQuery } from '@common/generated/graphql';
import { formatRelativeTime } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import type { AccountGroupOverview } from '../useAccountGroups';

/**
 * Derived from the query, so a field is available here once the query's document selects it.
 */
export type RefreshOperation = NonNullable<Common_ForceRefreshOperationQuery['forceRefreshOperation']>;
type AccountProgress = RefreshOperation['accounts'][number];

/** A row of the progress list. */
export type AccountRefreshProgress = AccountProgress &
  Pick<ForceRefreshAccount, 'institutionLogoUrl' | 'dataProvider'> & { accountName: string };

const { WAITING, REQUESTING_DATA, CONNECTING, DOWNLOADING, COMPLETED, SKIPPED, ERRORED } = ForceRefreshAccountState;

/**
 * Skipped and errored are as final as completed: an account in one of these states is done,
 * whether or not it brought anything.
 */
const TERMINAL_STATES: ReadonlySet<ForceRefreshAccountState> = new Set([COMPLETED, SKIPPED, ERRORED]);

/**
 * States that are absent here, the terminal ones included, fall back to 0 in `stagePercent`. A
 * full ring for a finished account therefore has to come from `isTerminalState`.
 */
const STAGE_FRACTIONS: Partial<Record<ForceRefreshAccountState, number>> = {
  [REQUESTING_DATA]: 0.25,
  [CONNECTING]: 0.5,
  [DOWNLOADING]: 0.75,
};

/** A bar that has not moved yet still shows where it starts. */
const MIN_BAR_PERCENT = 2;

export const isTerminalState = (state: ForceRefreshAccountState) => TERMINAL_STATES.has(state);

/** How far an account's ring is filled, from 0 to 1. */
export const stagePercent = (state: ForceRefreshAccountState) => STAGE_FRACTIONS[state] ?? 0;

/**
 * The check for a total of 0 avoids 0 / 0, whose NaN would pass straight through `Math.max`. 3 of
 * 4 gives 75 and 0 of 4 gives 2. There is no upper cap, so `done` must not exceed `total`.
 */
export const getBarPercent = (done: number, total: number) =>
  Math.max(MIN_BAR_PERCENT, total === 0 ? 0 : (done / total) * 100);

function getCompletedTimeText(isoTime: string) {
  const time = DateTime.fromISO(isoTime);
  // `diffNow` is negative for a past time. Taking the absolute value lets a time slightly ahead of
  // the device's clock read "Just now" as well.
  return Math.abs(time.diffNow().toMillis()) < MS_PER_MINUTE ? 'Just now' : `${formatRelativeTime(time)} ago`;
}

export function getStatusText(progress: Pick<AccountProgress, 'state' | 'completedAt' | 'errorMessage'>) {
  const { state, completedAt, errorMessage } = progress;
  switch (state) {
    case WAITING:
      return 'Waiting...';
    case REQUESTING_DATA:
      return 'Checking for updates...';
    case CONNECTING:
      return 'Connecting...';
    case DOWNLOADING:
      return 'Downloading updates...';
    case COMPLETED:
      return completedAt ? getCompletedTimeText(completedAt) : 'Just now';
    // A skipped account without a time was not refreshed just now, hence a different fallback from
    // that of a completed one.
    case SKIPPED:
      return completedAt ? getCompletedTimeText(completedAt) : 'Up to date';
    case ERRORED:
      // The fallback is for null and undefined; an empty message would be shown as it is.
      return errorMessage ?? 'Error syncing';
    // Keeps a row readable for a state that has no case above.
    default:
      return 'Syncing...';
  }
}

type Outcome = Pick<AccountProgress, 'state' | 'newTransactionCount' | 'updatedTransactionCount'>;

/**
 * Gives false for a count of 0, which `compact` in `getCompletionSummary` then drops, so that no
 * "0 new transactions" is ever worded.
 */
const countTransactions = (count: number, modifier: string) =>
  count > 0 && pluralize('transaction', count, { inclusive: true, modifier });

const countFailures = (accounts: readonly Outcome[]) => accounts.filter(({ state }) => state === ERRORED).length;

/** Nothing when no account has failed. */
export function getFailureSummary(accounts: readonly Outcome[]) {
  const count = countFailures(accounts);
  return count > 0 ? `${pluralize('account', count, { inclusive: true })} couldn't be refreshed` : undefined;
}

/** What a finished refresh brought. */
export function getCompletionSummary(accounts: readonly Outcome[]) {
  // New comes before updated. With 3 new and 0 updated one part remains, and the sentence has no
  // "and".
  const found = compact([
    countTransactions(
      sumBy(accounts, (account) => account.newTransactionCount),
      'new',
    ),
    countTransactions(
      sumBy(accounts, (account) => account.updatedTransactionCount),
      'updated',
    ),
  ]);
  // Found transactions take precedence over failures: if one account errored and another brought
  // 2, this sentence tells of the 2. The failure is worded apart, by `getFailureSummary`.
  if (found.length > 0) return `Quorvan found ${found.join(' and ')}`;
  // After a failure it can't be claimed that all accounts are up to date, so the text says no more
  // than that nothing new came.
  return countFailures(accounts) > 0 ? 'No new transactions' : 'All accounts are up to date';
}

/** The visible accounts, in the order of the Accounts screen. */
export const getOrderedRefreshAccounts = (groups: readonly AccountGroupOverview[]): ForceRefreshAccount[] =>
  groups
    .flatMap(({ accounts }) => sortBy(accounts, ['order']))
    .filter(({ isHidden }) => !isHidden)
    .map(({ id, displayName, logoUrl, credential }) => ({
      id,
      displayName,
      institutionLogoUrl: logoUrl ?? null,
      dataProvider: credential?.dataProvider ?? null,
    }));

/** One row for each ordered account that takes part in the refresh. */
export function buildAccountRefreshProgress(
  orderedAccounts: readonly ForceRefreshAccount[],
  progress: Maybe<readonly AccountProgress[]>,
): AccountRefreshProgress[] {
  // Missing progress makes an empty map and so no rows. If an account id occurs twice, the later
  // entry wins.
  const progressById = new Map(progress?.map((entry) => [entry.accountId, entry]));
  return orderedAccounts.flatMap(({ id, displayName, institutionLogoUrl, dataProvider }) => {
    const entry = progressById.get(id);
    // The entry is spread first, so the name, logo and provider come from the ordered account. The
    // empty array makes `flatMap` leave the account out.
    return entry ? { ...entry, accountName: displayName, institutionLogoUrl, dataProvider } : [];
  });
}
