import { isEqual, isNil } from 'es-toolkit';
import type { TransactionFilterInput } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { SAVED_FILTER_KEYS } from '@common/rules/savedFilters';
import { decodeTransactionVisibilityFromHiddenFromReports, type SavedFilterSet } from './savedReport';

const LIST_KEYS = ['accounts', 'categories', 'categoryGroups', 'merchants', 'tags', 'goals', 'savingsGoals'] as const;

/** In any order. */
const areIdsEqual = (ids: Maybe<readonly string[]>, records: Maybe<readonly { id: string }[]>) =>
  isEqual([...(ids ?? [])].sort(), (records ?? []).map(({ id }) => id).sort());

const isEmpty = (value: unknown) => isNil(value) || value === '';

const areValuesEqual = (a: unknown, b: unknown) => a === b || (isEmpty(a) && isEmpty(b));

/** Whether a query asks for what a saved report does. Its range has to be as it was chosen, so a relative one unresolved. */
export function areFiltersEquivalent(input: TransactionFilterInput, saved: Maybe<SavedFilterSet>): boolean {
  const { ownershipSet: owners, businessEntitySet: businesses, timeframePeriod: period } = input;
  return (
    LIST_KEYS.every((key) => areIdsEqual(input[key], saved?.[key])) &&
    SAVED_FILTER_KEYS.every((key) => areValuesEqual(input[key], saved?.[key])) &&
    areValuesEqual(input.search, saved?.searchQuery) &&
    areValuesEqual(input.needsReviewByUser, saved?.needsReviewByUser?.id) &&
    areValuesEqual(input.uploadedStatement, saved?.uploadedStatement?.id) &&
    input.transactionVisibility === decodeTransactionVisibilityFromHiddenFromReports(saved?.hiddenFromReports) &&
    (['unit', 'value', 'includeCurrent'] as const).every((key) =>
      areValuesEqual(period?.[key], saved?.timeframePeriod?.[key]),
    ) &&
    // Filters on members alone say "not shared", which a saved set may leave open.
    Boolean(owners?.includeJointlyOwned) === Boolean(saved?.ownershipSet?.includeJointlyOwned) &&
    areIdsEqual(owners?.userIds, saved?.ownershipSet?.users) &&
    Boolean(businesses?.includeUnassigned) === Boolean(saved?.businessEntitySet?.includeUnassigned) &&
    areIdsEqual(businesses?.businessEntityIds, saved?.businessEntitySet?.businessEntities)
  );
}
