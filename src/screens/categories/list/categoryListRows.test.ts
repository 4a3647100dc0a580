/*
 * Checks how the category list's rows are built and searched, and how a drop becomes a move to
 * save. Categories move by their place among the rows; groups move through a series of steps.
 */
import { CategoryGroupType } from '@common/generated/graphql';
import { SAMPLE_CATEGORIES } from './categories.fixtures';
import { getCategoryGroupMoves, getCategoryListRows, getCategoryMove, getRowId } from './categoryListRows';

/**
 * Asks for expenses throughout, yet "pay" finds an income category, because a search looks past
 * the type.
 */
const getRows = (search = '') => getCategoryListRows(SAMPLE_CATEGORIES, CategoryGroupType.EXPENSE, search);

test.each([
  ['', 'home rent garden food groceries coffee'],
  ['GRO', 'food groceries'],
  ['pay', 'work paychecks'],
  ['food', 'food'],
  ['yacht', ''],
])('the search %j lists %j', (search, ids) => {
  expect(getRows(search).map(getRowId).join(' ')).toBe(ids);
});

// The place counts with the dragged row already taken out. Rent dropped at 2 gives home, garden,
// rent, so its order within Home is 1. At 3 it lies just below Food and becomes that group's
// first.
test.each([
  // moved category, its new place in the list, the move
  ['rent', 2, { categoryGroupId: 'home', order: 1, categoryIds: ['garden', 'rent'] }],
  ['rent', 3, { categoryGroupId: 'food', order: 0, categoryIds: ['rent', 'groceries', 'coffee'] }],
  ['groceries', 3, { categoryGroupId: 'home', order: 2, categoryIds: ['rent', 'garden', 'groceries'] }],
  ['garden', 0, undefined],
])('%s dropped at %d', (id, position, move) => {
  const rows = getRows().filter((row) => getRowId(row) !== id);
  rows.splice(position, 0, ...getRows().filter((row) => getRowId(row) === id));
  expect(getCategoryMove(rows, position)).toEqual(move && { id, ...move });
});

// Orders count from 1 and apply to the list as the earlier moves left it. For CDAB, A goes to 4,
// giving BCDA, and then B goes to 4 as well.
test.each([
  // new order, dragged, moves
  ['CABD', 'C', 'C1'],
  ['CDAB', 'AB', 'A4 B4'],
  ['DBAC', 'DA', 'D1 A3'],
  ['ABCD', 'B', ''],
])('ABCD becomes %s when %s are dragged', (newOrder, dragged, expected) => {
  const moves = getCategoryGroupMoves([...'ABCD'], [...newOrder], new Set(dragged));
  expect(moves.map(({ id, order }) => id + order).join(' ')).toBe(expected);

  // Replays the moves one by one, taking each group out before putting it back, to prove that they
  // really lead to the new order.
  const order = [...'ABCD'];
  for (const move of moves) {
    order.splice(order.indexOf(move.id), 1);
    order.splice(move.order - 1, 0, move.id);
  }
  expect(order.join('')).toBe(newOrder);
});
