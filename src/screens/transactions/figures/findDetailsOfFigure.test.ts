/*
 * Pins down which figures open to a details screen and which fall back to a list of transactions.
 * The first table expects a subject and period to be found, the second expects undefined. Today is
 * passed in as a fixed date, so the results don't depend on the clock.
 */
import { TransactionVisibility, type TransactionFilterInput } from '@common/generated/graphql';
import { findDetailsOfFigure } from './findDetailsOfFigure';

/**
 * Late December keeps "this year so far" apart from shorter periods: from January 1, the month and
 * quarter have already ended, so the year is what matches.
 */
const TODAY = '2026-12-27';
const month = { startDate: '2026-03-01', endDate: '2026-03-31' };
const groceries = { categories: ['groceries'] };
const { ALL_TRANSACTIONS, NON_HIDDEN_TRANSACTIONS_ONLY } = TransactionVisibility;

const choose = (filters: TransactionFilterInput) => findDetailsOfFigure({ title: 'Groceries', filters }, TODAY);

// toMatchObject compares just the keys given, so a row names what it is about and leaves the rest
// unchecked.
test.each<[string, TransactionFilterInput, object]>([
  [
    'a month',
    { ...month, ...groceries },
    { subject: { kind: 'categories', id: 'groceries' }, props: { timeframe: 'month' } },
  ],
  ['a quarter', { startDate: '2026-01-01', endDate: '2026-03-31', merchants: ['shop'] }, { subject: { id: 'shop' } }],
  ['a year', { startDate: '2025-01-01', endDate: '2025-12-31', ...groceries }, { props: { timeframe: 'year' } }],
  ['this month so far', { startDate: '2026-12-01', endDate: TODAY, ...groceries }, { props: { isUntilToday: true } }],
  ['this year so far', { startDate: '2026-01-01', endDate: TODAY, ...groceries }, { props: { timeframe: 'year' } }],
  [
    'a business and an account',
    { ...month, ...groceries, accounts: ['1'], tags: [], businessEntitySet: { businessEntityIds: ['shop'] } },
    { props: { transactionFilters: { accounts: ['1'] } } },
  ],
  [
    'all but hidden ones',
    { ...month, categoryGroups: ['food'], transactionVisibility: NON_HIDDEN_TRANSACTIONS_ONLY },
    { subject: { kind: 'categoryGroups' } },
  ],
])('a figure of %s opens to the details', (_name, filters, details) => {
  expect(choose(filters)).toMatchObject(details);
});

// A row fails for its range, its filters or its subject. March 1 to 15, for instance, starts a
// month but ends neither on the 31st nor today, while two categories leave no single subject.
test.each<[string, TransactionFilterInput]>([
  ['the end of a month', { startDate: '2025-12-27', endDate: '2025-12-31', ...groceries }],
  ['the start of a month', { startDate: '2026-03-01', endDate: '2026-03-15', ...groceries }],
  ['a week', { startDate: '2026-03-02', endDate: '2026-03-08', ...groceries }],
  ['all time', groceries],
  ['hidden transactions too', { ...month, ...groceries, transactionVisibility: ALL_TRANSACTIONS }],
  ['two categories', { ...month, categories: ['groceries', 'gifts'] }],
  ['a merchant within a category', { ...month, ...groceries, merchants: ['shop'] }],
  ['what has notes', { ...month, ...groceries, hasNotes: true }],
  ['the household', month],
])('a figure of %s opens to its transactions', (_name, filters) => {
  expect(choose(filters)).toBeUndefined();
});
