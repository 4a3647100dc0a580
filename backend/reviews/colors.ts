/** Each reads on a light and on a dark page, and carries white text. */
export const COLORS = {
  green: '#2a7e57',
  red: '#bf407b',
  series: ['#2c73ba', '#b05621', '#2a7e57', '#8d58bb', '#207d7e', '#bf407b', '#5b65c8', '#8f6a14'],
  rest: '#796f63',
};

/** Under dark text in a light theme. The app fades them in a dark one. */
export const TINTS = {
  income: { now: '#6ecb98', before: '#c8ebd7' },
  expense: { now: '#f2a06a', before: '#fbd9c2' },
};

/** Both carry white text, and so do all colours between them. */
export const COVERS = { month: ['#712f0e', '#3a1c31'], year: ['#1b4770', '#2b2350'] };
