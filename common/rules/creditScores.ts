/** Between scores that lie further apart, a change says little about the last month. */
export const LONGEST_GAP = { days: 60 };
