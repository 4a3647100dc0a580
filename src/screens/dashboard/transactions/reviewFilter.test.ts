import { getDashboardWidgetFilters, getParamsForTransactionList, sanitizeFilterForAnalytics } from './reviewFilter';

// In Tokyo, New Year's Day has begun, and a partner there has bought something.
beforeEach(() => jest.useFakeTimers({ now: new Date(2025, 11, 31, 18) }));

const IN_REVIEW = { needsReview: true, transactionVisibility: 'all_transactions' };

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
  expect(getDashboardWidgetFilters(filter)).toEqual({ ...query, endDate: '2026-01-01' });
  expect(getParamsForTransactionList(filter)).toEqual(listProps);
  expect(sanitizeFilterForAnalytics(filter)).toBe(tracked);
});
