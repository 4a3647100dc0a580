/*
 * Checks how rows become sections, how a section's amount is added up, how sections are flattened
 * for a list, and how a typed search is cleaned. The section tests share ROWS, so a change to it
 * alters several expected values at once.
 */
import { CategoryGroupType } from '@common/generated/graphql';
import { cleanSearchIfNumber } from './cleanSearchIfNumber';
import { flattenSections } from '@/components/kit/lists/flattenSections';
import { getSectionAmount, groupTransactionsByAmount, groupTransactionsByDate } from './sections';

/**
 * The day must be a single digit, as the template already holds the leading 0.
 */
const row = (id: string, day: number, amount: number, more = {}) => ({ id, date: `2025-01-0${day}`, amount, ...more });
/**
 * The second 'a' stands for a row that came twice; it must be neither shown nor summed again, so
 * the 2nd is 20 - 5 = 15.
 */
const ROWS = [row('a', 2, -5), row('b', 1, -7), row('c', 2, 20), row('a', 2, -5)];

describe('sections by date', () => {
  test.each([
    ['all are loaded', { totalCount: 3 }, ['02 a,c 15', '01 b -7']],
    ['more are to come', { totalCount: 45 }, ['02 a,c 15', '01 b undefined']],
    ['more are to come, oldest first', { totalCount: 45, isDescending: false }, ['01 b -7', '02 a,c undefined']],
    ['the total is unknown', {}, ['02 a,c 15', '01 b -7']],
  ])('when %s', (_, options, expected) => {
    const sections = groupTransactionsByDate({ transactions: ROWS, ...options });
    // A section is written as its day, its ids and its amount, so "01 b undefined" is one that may
    // still grow.
    expect(
      sections.map(({ date, data, amount }) => `${date.slice(-2)} ${data.map(({ id }) => id).join()} ${amount}`),
    ).toEqual(expected);
  });

  test('a day that cancels out is exactly 0', () => {
    // The running sum is rounded at each step: 1000.1, 1000.3, 0. toBe also tells 0 from -0.
    expect(getSectionAmount([row('a', 1, 1000.1), row('b', 1, 0.2), row('c', 1, -1000.3)])).toBe(0);
  });

  test('transfers count and hidden transactions do not, unless told otherwise', () => {
    const day = [
      row('plain', 1, 1),
      row('hidden', 1, 10, { hideFromReports: true }),
      row('transfer', 1, 100, { category: { group: { type: CategoryGroupType.TRANSFER } } }),
    ];
    // The defaults give 1 + 100, leaving transfers out gives 1, and letting hidden ones in gives 1
    // + 10 + 100.
    expect([getSectionAmount(day), getSectionAmount(day, false), getSectionAmount(day, true, false)]).toEqual([
      101, 1, 111,
    ]);
  });
});

test('by amount, each transaction is a section, in the order of arrival', () => {
  expect(groupTransactionsByAmount(ROWS).map(({ key, amount }) => `${key} ${amount}`)).toEqual([
    'a -5',
    'b -7',
    'c 20',
  ]);
});

test('flattening puts each header before its rows', () => {
  const { items, headerIndices } = flattenSections(groupTransactionsByDate({ transactions: ROWS }));
  expect(items.map(({ id }) => id)).toEqual(['2025-01-02', 'a', 'c', '2025-01-01', 'b']);
  // The first header has two rows under it, so the second stands at index 3.
  expect(headerIndices).toEqual([0, 3]);
});

// Commas go only where the rest is a number: "$1000" isn't one to Number(), so that text keeps its
// comma.
test.each([
  ['1,234.50', '1234.50'],
  ['-1,000', '-1000'],
  ['$1,000', '$1,000'],
  ['Smith, Jones', 'Smith, Jones'],
])('a search for %s sends %s', (typed, sent) => {
  expect(cleanSearchIfNumber(typed)).toBe(sent);
});
