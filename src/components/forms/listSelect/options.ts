import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { toSearchKey } from '@common/rules/names';

export type ListOption<Fields = unknown> = {
  title: string;
  value: string;
  /** What else a search finds it by. */
  otherNames?: string;
  icon?: ReactNode;
  /** In place of `icon` where the choice is shown in a line of text. */
  smallIcon?: ReactNode;
  titleStyle?: StyleProp<TextStyle>;
  disabled?: boolean;
  /** The caller's own record, handed back with the choice. */
  fields?: Fields;
};

export type OptionSection<Fields = unknown> = { title: string; options: readonly ListOption<Fields>[] };

export type ListOptions<Fields = unknown> = readonly ListOption<Fields>[] | readonly OptionSection<Fields>[];

/** A choice as a caller remembers it: perhaps by its value alone. */
export type SelectedOption<Fields = unknown> = Partial<ListOption<Fields>> & { value: string };

export function isOptionSections<Fields>(list: ListOptions<Fields>): list is readonly OptionSection<Fields>[] {
  return list[0] !== undefined && 'options' in list[0];
}

export function flattenOptions<Fields>(list: ListOptions<Fields>): readonly ListOption<Fields>[] {
  return isOptionSections(list) ? list.flatMap(({ options }) => options) : list;
}

function filterOptions(search: string) {
  const term = toSearchKey(search);
  return <Option extends Pick<ListOption, 'title' | 'otherNames'>>(options: readonly Option[]) =>
    options.filter(({ title, otherNames = '' }) =>
      [title, otherNames].some((name) => toSearchKey(name).includes(term)),
    );
}

const filterOptionSections =
  (search: string) =>
  <Fields>(sections: readonly OptionSection<Fields>[]) =>
    sections
      .map((section) => ({ ...section, options: filterOptions(search)(section.options) }))
      .filter(({ options }) => options.length > 0);

export const filterOptionsOrSections =
  (search: string) =>
  <Fields>(list: ListOptions<Fields>): ListOptions<Fields> =>
    isOptionSections(list) ? filterOptionSections(search)(list) : filterOptions(search)(list);
