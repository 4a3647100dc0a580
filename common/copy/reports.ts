/**
 * Holds the fixed report texts: the empty state, the chart's placeholder and mode labels.
 */
export const REPORTS = {
  EMPTY_STATE_TITLE: 'See where your money comes from and where it goes',
  EMPTY_STATE_BUTTON: 'Add an account',
  CHART_PLACEHOLDER_TITLE: 'No transactions match these filters',
  CHART_MODE: { BREAKDOWN: 'Breakdown', TRENDS: 'Trends' },
};
