/*
 * Reads the top route's name, which is undefined until one is set.
 */
import type { RootState } from '../types';

export const getTopRouteName = (state: RootState) => state.navigation.topRouteName;
