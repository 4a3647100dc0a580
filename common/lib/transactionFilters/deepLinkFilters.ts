import { TransactionVisibility } from '@common/generated/graphql';

import { isShortcutIndex } from './dateRangeShortcuts';
import { BOOLEAN_KEYS, OPTION_LIST_KEYS, type TransactionFilterFormValues } from './formValues';
import { ANYONE_VALUE } from './reviewStatus';

const TRANSACTIONS_DEEP_LINK = 'transactions';

type LinkQuery = Record<string, string | undefined>;

const LINKED_BOOLEAN_KEYS = BOOLEAN_KEYS.filter((key) => key !== 'isRecurring');
const WHOLE_NUMBER = /^\d+$/;

/** The filters in a link's query. A link is outside input: what isn't a known key with a sound value is ignored. */
export function convertQueryParamsToFilters(query: LinkQuery): TransactionFilterFormValues {
  const filters: TransactionFilterFormValues = {};

  for (const key of LINKED_BOOLEAN_KEYS) {
    if (query[key]) filters[key] = query[key] === 'true';
  }
  for (const key of OPTION_LIST_KEYS) {
    const value = query[key];
    if (value) filters[key] = [{ value, label: '' }];
  }

  const shortcut = query.dateRangeShortcut ?? '';
  if (WHOLE_NUMBER.test(shortcut) && isShortcutIndex(Number(shortcut))) filters.dateRangeShortcut = Number(shortcut);

  const visibility = Object.values(TransactionVisibility).find((member) => member === query.transactionVisibility);
  if (visibility) filters.transactionVisibility = visibility;

  const reviewer = query.needsReviewUnassigned === 'true' ? ANYONE_VALUE : query.needsReviewByUser;
  if (reviewer) filters.needsReviewByUser = reviewer;

  return filters;
}

/** The filters of the link last opened, if it leads to the transactions list. */
export function getDeepLinkFilters(
  openedDeepLink: { path: string; query: LinkQuery } | null | undefined,
): TransactionFilterFormValues | undefined {
  return openedDeepLink?.path === TRANSACTIONS_DEEP_LINK
    ? convertQueryParamsToFilters(openedDeepLink.query)
    : undefined;
}
