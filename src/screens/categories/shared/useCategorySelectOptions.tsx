/*
 * Turns the category groups into sections of options, taking group order from the groups and each
 * category's details from the look-up by id.
 */
import { useMemo } from 'react';
import { QelText } from '@/components/qel/QelText';
import { isNotNil } from '@common/lib/guards';
import { useCategories, type Category } from './useCategories';

const toOption = (category: Category) => ({
  value: category.id,
  title: category.name,
  icon: <QelText>{category.icon}</QelText>,
  fields: category,
});

/** The categories for a list-select screen: one section for each group. */
export function useCategorySelectOptions() {
  const { categoryGroups, getCategory, isLoadingInitialData, data, error, refetch } = useCategories();

  // An id that getCategory doesn't find is dropped, so a group can end up with fewer options, or
  // with none.
  const options = useMemo(
    () =>
      categoryGroups.map(({ name, categories }) => ({
        title: name,
        options: categories
          .map(({ id }) => getCategory(id))
          .filter(isNotNil)
          .map(toOption),
      })),
    [categoryGroups, getCategory],
  );

  // An error counts as failure only when there is no data to show.
  return { options, isLoadingInitialData, hasFailed: !data && !!error, refetch };
}
