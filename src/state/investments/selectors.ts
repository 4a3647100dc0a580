/*
 * Turns the investment filters into the inputs of several queries. Each input selector converts
 * the whole form, then keeps only the keys its query takes.
 */
import { createSelector } from '@reduxjs/toolkit';
import { pick } from 'es-toolkit';

import { getTodayISODate } from '@common/lib/dates';
import { countActiveFilters } from '@common/lib/filterOptions';
import { convertFilterFormValuesToQueryInput } from '@common/lib/investments/filters';

import type { RootState } from '../types';

export const getInvestmentFilters = (state: RootState) => state.investments.filters;

type QueryInput = ReturnType<typeof convertFilterFormValuesToQueryInput>;

/** Every range ends today. The day is an argument, since a selector given the same state again doesn't run. */
function createInputSelector<Key extends keyof QueryInput>(keys: Key[]) {
  // The result function ignores the day; it serves only to make the cache miss when the date
  // changes. While filters and day stay the same, the same object comes back.
  const select = createSelector([getInvestmentFilters, (_: RootState, today: string) => today], (filters) =>
    pick(convertFilterFormValuesToQueryInput(filters), keys),
  );
  // Reads the day at each call, so the first call after midnight computes anew.
  return (state: RootState) => select(state, getTodayISODate());
}

export const getInvestmentFiltersForHistoricalPerformanceInput = createInputSelector([
  'securityIds',
  'startDate',
  'endDate',
]);
export const getInvestmentFiltersForPortfolioInput = createInputSelector(['accountIds']);
export const getInvestmentFiltersForSecurityHistoricalPerformanceInput = createInputSelector(['startDate', 'endDate']);

/**
 * Counts over accounts and benchmark only; the date range is not passed in.
 */
export const getInvestmentActiveFilterCount = ({ investments: { filters } }: RootState) =>
  countActiveFilters([filters.accounts, filters.selectedBenchmark]);
