/*
 * Reads the recurring screen's filters and collapsed groups, and derives from the filters both the
 * query input and the count of active ones.
 */
import { createSelector } from '@reduxjs/toolkit';

import { countActiveFilters } from '@common/lib/filterOptions';
import { convertFilterFormValuesToQueryInput } from '@common/lib/recurring/filters';

import type { RootState } from '../types';

export const getRecurringFilters = (state: RootState) => state.recurring.filters;
export const getCollapsedGroupsMap = (state: RootState) => state.recurring.collapsedGroupsMap;

/**
 * Memoized on the filters record, so the same input object comes back until `setRecurringFilters`
 * replaces that record.
 */
export const getRecurringFiltersForQueryInput = createSelector(
  [getRecurringFilters],
  convertFilterFormValuesToQueryInput,
);
export const getRecurringActiveFilterCount = (state: RootState) =>
  countActiveFilters(Object.values(getRecurringFilters(state)));
