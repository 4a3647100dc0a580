import { createSelector } from '@reduxjs/toolkit';

import type { RootState } from '../types';

/** A lookup from a marker's name to its value; false for one that was never set. */
export const getFlag = createSelector(
  [(state: RootState) => state.flags.flags],
  (flags) => (name: string) => flags[name] ?? false,
);
