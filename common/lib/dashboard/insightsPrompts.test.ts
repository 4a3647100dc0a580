/*
 * Checks the wording of a chart's range and of the ending that review mode adds to the
 * transactions prompt.
 */
import { getInsightsTimePeriodText, getTransactionsInsightPrompt } from './insightsPrompts';

// The 77 days of YTD don't show in its text: the display name wins over the duration.
test.each([
  ['2W', { weeks: 2 }, 'over the last 14 days'],
  ['YTD', { days: 77 }, 'for the year to date'],
  ['ALL', { years: 100 }, 'for all time'],
])('the range %s reads well in a question', (display, duration, text) => {
  expect(getInsightsTimePeriodText({ display, duration })).toBe(text);
});

// A member whose name is unknown drops the "by" part.
test.each([
  [false, 'all', undefined, ''],
  [true, 'needs_review', undefined, ' that need review by anyone'],
  [true, 'member-1', 'Sam', ' that need review by Sam'],
  [true, 'member-1', undefined, ' that need review'],
])('in review mode %s with the filter %s of %s', (isReviewModeActive, filter, selectedHouseholdMemberName, end) => {
  const card = { isReviewModeActive, filter, selectedHouseholdMemberName };
  expect(getTransactionsInsightPrompt(card)).toBe(`Provide insights about transactions from the last two weeks${end}`);
});
