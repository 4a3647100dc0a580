/*
 * Holds the filters of the recurring screen and which of its groups are collapsed. Filters are
 * replaced as a whole, while groups flip one key at a time.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import { INITIAL_FILTER_FORM_VALUES, type RecurringFilters } from '@common/lib/recurring/filters';

interface RecurringState {
  filters: RecurringFilters;
  collapsedGroupsMap: Record<string, boolean>;
}

const INITIAL_STATE: RecurringState = { filters: INITIAL_FILTER_FORM_VALUES, collapsedGroupsMap: {} };

/**
 * Filters are not on the list, so they start from their initial values with each new store.
 */
export const recurringPersistConfig = { key: 'recurring', whitelist: ['collapsedGroupsMap'] };

export const setRecurringFilters = createAction<RecurringFilters>('RECURRING/SET_RECURRING_FILTERS');
export const toggleCollapsedRecurringGroup = createAction<string>('RECURRING/TOGGLE_COLLAPSED_RECURRING_GROUP');

export const recurringReducer = createReducer(INITIAL_STATE, (builder) => {
  builder
    .addCase(setRecurringFilters, (state, { payload }) => {
      state.filters = payload;
    })
    .addCase(toggleCollapsedRecurringGroup, (state, { payload: key }) => {
      // An unknown key reads as undefined, so its first toggle stores true. The second stores
      // false and leaves the key in the map.
      state.collapsedGroupsMap[key] = !state.collapsedGroupsMap[key];
    });
});
