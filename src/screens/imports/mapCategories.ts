import { sortBy } from 'es-toolkit';
import type { useCategorySelectOptions } from '@/screens/categories/shared/useCategorySelectOptions';
import { CategoryGroupType } from '@common/generated/graphql';
import { toNameKey } from '@common/rules/names';
import { findCategories } from '@common/rules/statements/categoryNames';
import { isHistory, type Names } from '@common/rules/statements/nameList';
import type { Choices } from './useMappings';

type Options = ReturnType<typeof useCategorySelectOptions>['options'];

const NEW_GROUP = 'new in ';
const BY_MERCHANT = 'by merchant';
const NEW_ICON = '🏷️';

interface Context {
  names: Names;
  options: Options;
  choices: Choices;
  /** The file's categories in which more came in than went out. */
  incomes: ReadonlySet<string>;
}

/**
 * What a file's categories are in this household, as far as their names don't tell. Those of another app's history are made anew,
 * so that years of sorting stay. How a card sorts by itself is worth less than what the household does.
 */
export function mapCategories({ names, options, choices, incomes }: Context) {
  const own = options.flatMap((group) => group.options.map(({ title, value }) => ({ id: value, name: title })));
  const ownNames = new Set(own.map(({ name }) => toNameKey(name)));
  const groups = options.flatMap(({ title, options: [first] }) => (first ? { title, ...first.fields.group } : []));
  const isNew = choices.makesCategories ?? isHistory(names);

  function findGroup(name: string, groupName: string) {
    const wanted = incomes.has(name) ? CategoryGroupType.INCOME : CategoryGroupType.EXPENSE;
    const fitting = groups.filter(({ type }) => type === wanted);
    const find = (title: string) => fitting.find((group) => toNameKey(group.title) === toNameKey(title));
    return find(groupName) ?? find(incomes.has(name) ? 'Income' : 'Other') ?? fitting.at(-1);
  }

  const all = names.categories
    .filter(({ category }) => !ownNames.has(toNameKey(category)))
    .filter(({ category }, index, all) => all.findIndex((other) => other.category === category) === index)
    .map(({ category: name, categoryGroup }) => {
      const fitting = findCategories(name, own);
      const [found] = fitting.length > 1 ? [] : fitting;
      const group = findGroup(name, categoryGroup);
      const preset = isNew && group ? NEW_GROUP + group.id : BY_MERCHANT;
      const isOpen = isNew && fitting.length > 1;
      const value = choices.categories[name] ?? (isOpen ? undefined : (found?.id ?? preset));
      return { name, title: name, value, isOpen, isPreset: !choices.categories[name] && !found && !isOpen };
    });
  // What has to be answered comes first.
  const rows = sortBy(all, [({ isOpen }) => !isOpen]);

  return {
    rows,
    /** Whether those that nobody has chosen are made anew, if there are any. */
    makesNew: rows.some(({ isPreset }) => isPreset) ? isNew : undefined,
    options: [
      { title: 'As you sort it', options: [{ title: 'By merchant', value: BY_MERCHANT }] },
      ...options,
      {
        title: 'New category',
        options: groups.map(({ title, id }) => ({ title: `New in ${title}`, value: NEW_GROUP + id })),
      },
    ],
    /** What the household will call it, unless its merchant decides. */
    find(category: string) {
      const value = rows.find(({ name }) => name === category)?.value;
      if (value?.startsWith(NEW_GROUP)) return { name: category, icon: NEW_ICON };
      const option = options.flatMap((group) => group.options).find((each) => each.value === value);
      return option && { name: option.title, icon: option.fields.icon };
    },
    toInput: () =>
      rows.flatMap(({ name, value }) => {
        if (!value || value === BY_MERCHANT) return [];
        return [
          [name, value.startsWith(NEW_GROUP) ? { name, groupId: value.slice(NEW_GROUP.length) } : value] as const,
        ];
      }),
  };
}
