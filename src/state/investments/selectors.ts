import { createSelector } from '@reduxjs/toolkit';
import { pick } from 'es-toolkit';

import { getTodayISODate } from '@common/lib/dates';
import { countActiveFilters } from '@common/lib/filterOptions';
import { convertFilterFormValuesToQueryInput } from '@common/lib/investments/filters';

import type { RootState } from '../types';

export const getInvestmentFilters = (state: RootState) => state.investments.filters;

// Every range ends today, so a new day makes a new input.
const getQueryInput = createSelector([getInvestmentFilters, () => getTodayISODate()], (filters) =>
  convertFilterFormValuesToQueryInput(filters),
);

export const getInvestmentFiltersForHistoricalPerformanceInput = createSelector([getQueryInput], (input) =>
  pick(input, ['securityIds', 'startDate', 'endDate']),
);
export const getInvestmentFiltersForPortfolioInput = createSelector([getQueryInput], (input) =>
  pick(input, ['accountIds']),
);
export const getInvestmentFiltersForSecurityHistoricalPerformanceInput = createSelector([getQueryInput], (input) =>
  pick(input, ['startDate', 'endDate']),
);

export const getInvestmentActiveFilterCount = ({ investments: { filters } }: RootState) =>
  countActiveFilters([filters.accounts, filters.selectedBenchmark]);
