/*
 * Plain reads of the `recap` slice, whole or by field, which return the stored references
 * unchanged.
 */
import type { RootState } from '../types';

export const getRecapState = (state: RootState) => state.recap;
export const getRecapData = (state: RootState) => state.recap.data;
export const getRecapIsLoading = (state: RootState) => state.recap.isLoading;
export const getRecapError = (state: RootState) => state.recap.error;
