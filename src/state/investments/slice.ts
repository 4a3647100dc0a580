/*
 * Holds the filter form of the investments screens, starting from the form's shared initial
 * values.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import { INITIAL_FILTER_FORM_VALUES, type InvestmentFilters } from '@common/lib/investments/filters';

interface InvestmentsState {
  filters: InvestmentFilters;
}

const INITIAL_STATE: InvestmentsState = { filters: INITIAL_FILTER_FORM_VALUES };

export const setInvestmentsFilterValue = createAction<InvestmentFilters>('INVESTMENTS/SET_INVESTMENTS_FILTER_VALUE');

export const investmentsReducer = createReducer(INITIAL_STATE, (builder) => {
  builder.addCase(setInvestmentsFilterValue, (state, { payload }) => {
    // Replaces the whole form without merging, so a caller that changes one filter passes the
    // others along.
    state.filters = payload;
  });
});
