/*
 * Checks what `mapCategories` proposes for three unknown categories when nobody has chosen
 * anything: one that fits two of the household's, one that fits a single one and one that fits
 * none. The same names run twice, and only the tags differ.
 */
import { CategoryGroupType } from '@common/generated/graphql';
import { NO_NAMES } from '@common/rules/statements/nameList';
import { mapCategories } from './mapCategories';
import { NOTHING_CHOSEN } from './useMappings';

const group = (title: string, type: CategoryGroupType, names: string[]) => ({
  title,
  options: names.map((name) => ({ title: name, value: name, fields: { icon: '', group: { id: title, type } } })),
});
const OPTIONS = [
  group('Income', CategoryGroupType.INCOME, ['Paychecks']),
  group('Other', CategoryGroupType.EXPENSE, ['Mortgage', 'Rent', 'Restaurants']),
] as Parameters<typeof mapCategories>[0]['options'];

// A tag makes the file count as a history. "Mortgage & Rent" then fits both Mortgage and Rent and
// stays undefined, while "Boat" fits nothing and falls to the group Other, as `incomes` is empty.
test.each([
  ['another app’s history', ['Trip'], [undefined, 'Restaurants', 'new in Other']],
  ['a card’s own sorting', [], ['by merchant', 'Restaurants', 'by merchant']],
])('asks which category is meant only in %s', (_, tags, expected) => {
  const categories = ['Mortgage & Rent', 'Dining', 'Boat'].map((category) => ({
    category,
    categoryGroup: '',
    categoryType: '',
  }));
  const names = { ...NO_NAMES, categories, tags };
  const { rows } = mapCategories({ names, options: OPTIONS, choices: NOTHING_CHOSEN, incomes: new Set() });
  expect(rows.map(({ value }) => value)).toEqual(expected);
});
