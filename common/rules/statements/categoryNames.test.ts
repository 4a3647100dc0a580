/*
 * Checks which of a household's categories a file's category name leads to, from the same name in
 * another form to names that match nothing.
 */
import { findCategories } from './categoryNames.ts';

const OWN = [
  'Paychecks',
  'Mortgage',
  'Rent',
  'Groceries',
  'Restaurants',
  'Fuel',
  'Gas & Electric',
  'Fitness',
  'Parking & Tolls',
  'Transfer',
  'Public Transit',
  'Travel',
  'My Boat',
  'Self-Care',
];

// A whole name goes before its parts: "Gas" is another name for "Fuel", so it never gets to "Gas &
// Electric". "Parking" finds "Parking & Tolls" but "Tolls" doesn't, since only the first part of
// an own name counts.
test.each([
  ['Restaurant', ['Restaurants']],
  ['Restaurants & Bars', ['Restaurants']],
  ['Paycheck', ['Paychecks']],
  ['Gym', ['Fitness']],
  ['Grocery', ['Groceries']],
  ['Gas', ['Fuel']],
  ['Gas and Electric', ['Gas & Electric']],
  ['my boats', ['My Boat']],
  ['Transfers', ['Transfer']],
  ['Mortgage & Rent', ['Mortgage', 'Rent']],
  ['Payments and Credits', []],
  ['Food & Restaurants:Groceries', ['Groceries']],
  ['Merchandise & Supplies-Groceries', ['Groceries']],
  ['Travel-Airline', ['Travel']],
  ['Self-Care', ['Self-Care']],
  ['Parking', ['Parking & Tolls']],
  ['Tolls', []],
  ['Savings Transfer', ['Transfer']],
  ['Merchandise', []],
  ['Transportation', ['Public Transit']],
  ['Airlines', ['Travel']],
])('takes %j for %j', (name, expected) => {
  const own = OWN.map((each) => ({ id: each, name: each }));
  expect(findCategories(name, own).map(({ id }) => id)).toEqual(expected);
});
