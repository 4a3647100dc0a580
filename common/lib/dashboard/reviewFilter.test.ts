/*
 * Checks that one filter value leads to matching results in four places: the card's query, the
 * full list's props, analytics and the insights prompt. A filter is `all`, `needs_review` or a
 * member's id.
 */
import { getTodayISODate } from '@common/lib/dates';

import {
  getDashboardWidgetFilters,
  getParamsForTransactionList,
  getTransactionsInsightPrompt,
  sanitizeFilterForAnalytics,
} from './reviewFilter';

const IN_REVIEW = { needsReview: true, transactionVisibility: 'all_transactions' };

// "Anyone" is a flag in the query but a value of `needsReviewByUser` in the list's props.
// Analytics gets a fixed word in place of the member's id. The end date, today, is expected in the
// query alone.
test.each([
  // filter, the card's query, the full list's props, analytics
  ['all', { transactionVisibility: 'non_hidden_transactions_only' }, undefined, 'all'],
  [
    'needs_review',
    { ...IN_REVIEW, needsReviewUnassigned: true },
    { ...IN_REVIEW, needsReviewByUser: 'anyone' },
    'needs_review',
  ],
  ['17', { ...IN_REVIEW, needsReviewByUser: '17' }, { ...IN_REVIEW, needsReviewByUser: '17' }, 'needs_review_by_user'],
])('the filter "%s"', (filter, query, listProps, tracked) => {
  expect(getDashboardWidgetFilters(filter)).toEqual({ ...query, endDate: getTodayISODate() });
  expect(getParamsForTransactionList(filter)).toEqual(listProps);
  expect(sanitizeFilterForAnalytics(filter)).toBe(tracked);
});

// Without a name, the id 17 must not appear in the prompt.
test.each([
  ['all', undefined, /two weeks$/],
  ['needs_review', undefined, /that need review by anyone$/],
  ['17', 'Sam', /that need review by Sam$/],
  ['17', undefined, /that need review$/],
])('the prompt for "%s" and the name %s', (filter, selectedHouseholdMemberName, ending) => {
  const isReviewModeActive = filter !== 'all';
  expect(getTransactionsInsightPrompt({ isReviewModeActive, filter, selectedHouseholdMemberName })).toMatch(ending);
});
