/*
 * Checks that each filter means the same to the server query and to the app's own list, by reading
 * the generated link back with the app's parser.
 */
import { convertQueryParamsToFilters } from '@common/lib/transactionFilters/deepLinkFilters';
import { convertSettingsToSearchParams, convertSettingsToTransactionQueryParams } from './transactionsData';

test.each([
  // the filter, what the server is asked for, how the app's list reads the link
  ['mostRecent', { limit: 20 }, {}],
  ['needsReview', { limit: 20, needsReview: true }, { needsReview: true }],
  ['uncategorized', { limit: 20, isUncategorized: true }, { categories: [{ value: '7', label: '' }] }],
] as const)('%s', (filter, variables, filters) => {
  const settings = { filter, uncategorizedCategoryId: '7' };
  expect(convertSettingsToTransactionQueryParams(settings)).toEqual(variables);
  // Parsing the string first gives the parser plain text values, as a real link would: the
  // category arrives as "7".
  const query = Object.fromEntries(new URLSearchParams(convertSettingsToSearchParams(settings)));
  expect(convertQueryParamsToFilters(query)).toEqual(filters);
});
