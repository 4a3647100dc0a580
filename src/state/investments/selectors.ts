import { createSelector } from '@reduxjs/toolkit';
import { pick } from 'es-toolkit';

import { countActiveFilters } from '@common/lib/filterOptions';
import { convertFilterFormValuesToQueryInput } from '@common/lib/investments/filters';

import type { RootState } from '../types';

export const getInvestmentFilters = (state: RootState) => state.investments.filters;

const getQueryInput = createSelector([getInvestmentFilters], convertFilterFormValuesToQueryInput);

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
