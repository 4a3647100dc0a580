/*
 * Shows form values that came from a saved report as pills that can be removed. The values are
 * flattened into one list of choices, each with a name and the change that removes it. A press
 * merges that change into the form's current values, and the list is then derived anew from them.
 */
import { View } from 'react-native';
import { FilterPill } from '@/components/forms/filters/FilterPill';
import { FilterSectionHeader } from '@/components/forms/filters/FilterSectionHeader';
import { useFormContext } from '@/components/forms/FormContext';
import { useCategories } from '@/screens/categories/shared/useCategories';
import { CategoryType } from '@common/generated/graphql';
import type { ReportsFilterValues } from './reportsFilterValues';

const TYPE_NAMES = {
  [CategoryType.EXPENSE]: 'Expenses',
  [CategoryType.INCOME]: 'Income',
  [CategoryType.TRANSFER]: 'Transfers',
};

/** What they say when they are true, and when they are false. */
const FLAG_NAMES = {
  isUncategorized: ['Uncategorized', 'Categorized'],
  isUntagged: ['Untagged', 'Tagged'],
  isFlexSpending: ['Flexible', 'Not flexible'],
  importedFromMint: ['Imported', 'Not imported'],
} as const;
const FLAGS = Object.keys(FLAG_NAMES) as (keyof typeof FLAG_NAMES)[];

/**
 * `without` sets the removed key to undefined explicitly, since it is spread over the current
 * values and a missing key would leave the old value in place. `id` is set for category groups,
 * whose names may coincide, and serves as the React key.
 */
type Choice = { id?: string; name: string; without: Partial<ReportsFilterValues> };

/** What a saved report asks for beyond the other rows. It can be taken away here, but not chosen. */
export function SavedReportFilters() {
  const { values, setValues } = useFormContext<ReportsFilterValues>();
  const { categoryGroups, categoryType, search, uploadedStatement } = values;
  // The lookup serves the group names alone, so it is skipped when there are no groups.
  const { getCategoryGroup } = useCategories({ fetchPolicy: 'cache-first', skip: !categoryGroups?.length });

  const choices: Choice[] = [
    ...(categoryGroups ?? []).map((id) => {
      // Removing "a" from ["a", "b"] leaves ["b"]; removing the last one gives undefined instead
      // of an empty list, so the filter counts as unset.
      const others = categoryGroups?.filter((other) => other !== id);
      return {
        id,
        name: getCategoryGroup(id)?.name ?? 'A category group',
        without: { categoryGroups: others?.length ? others : undefined },
      };
    }),
    ...(categoryType ? [{ name: TYPE_NAMES[categoryType], without: { categoryType: undefined } }] : []),
    ...FLAGS.flatMap((key) => {
      // False is a filter of its own: `isUntagged: false` shows "Tagged", while an unset flag
      // shows nothing.
      const value = values[key];
      return typeof value === 'boolean'
        ? [{ name: FLAG_NAMES[key][value ? 0 : 1], without: { [key]: undefined } }]
        : [];
    }),
    ...(search ? [{ name: `“${search}”`, without: { search: undefined } }] : []),
    ...(uploadedStatement ? [{ name: 'One uploaded statement', without: { uploadedStatement: undefined } }] : []),
  ];
  if (choices.length === 0) return null;

  return (
    <>
      <FilterSectionHeader title="From the saved report" />
      <View className="flex-row flex-wrap bg-background-primary px-xl py-sm">
        {choices.map(({ id, name, without }) => (
          <FilterPill
            key={id ?? name}
            titleStyle={{ maxWidth: 240 }}
            onPress={() => void setValues({ ...values, ...without })}
          >
            {name}
          </FilterPill>
        ))}
      </View>
    </>
  );
}
