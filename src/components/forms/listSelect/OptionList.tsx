/*
 * Draws the options as one flat list, in which sections become heading rows between option rows.
 * toRows does that step, and FlatList takes each row's key field as its key. The component holds
 * no state of its own: the caller passes the chosen values in and gets the pressed option back.
 */
import { useMemo, type ReactElement } from 'react';
import { FlatList } from 'react-native';
import { ListBand } from '@/components/kit/lists/ListBand';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { ToggleRow, type ToggleRowProps } from '../ToggleRow';
import { isOptionSections, type ListOption, type ListOptions } from './options';

type Row = { key: string; heading: string } | { key: string; option: ListOption };

/**
 * A first section Home with Rent gives the heading row "0" and the option row "0:rent". A section
 * without a title adds no heading.
 */
function toRows(list: ListOptions): Row[] {
  if (!isOptionSections(list)) return list.map((option) => ({ key: option.value, option }));
  // Keyed by section too, since an option may stand in two of them.
  return list.flatMap(({ title, options }, index) => [
    ...(title ? [{ key: `${index}`, heading: title }] : []),
    ...options.map((option) => ({ key: `${index}:${option.value}`, option })),
  ]);
}

type Props = Pick<ToggleRowProps, 'toggleComponent' | 'togglePosition'> & {
  options: ListOptions;
  chosenValues: ReadonlySet<string>;
  onPressOption: (option: ListOption) => void;
  empty: ReactElement;
  footer: ReactElement;
};

export function OptionList({ options, chosenValues, onPressOption, empty, footer, ...toggle }: Props) {
  const rows = useMemo(() => toRows(options), [options]);

  // A new choice leaves rows the same, so extraData is what makes the list redraw its check marks.
  // With keyboardShouldPersistTaps, a tap chooses an option even while the search keyboard is
  // open, instead of only closing it.
  return (
    <FlatList
      data={rows}
      extraData={chosenValues}
      initialNumToRender={20}
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={LIST_COLUMN}
      ListEmptyComponent={empty}
      ListFooterComponent={footer}
      renderItem={({ item }) =>
        'heading' in item ? (
          <ListBand title={item.heading} />
        ) : (
          <ToggleRow
            {...toggle}
            title={item.option.title}
            titleStyle={item.option.titleStyle}
            icon={item.option.icon}
            disabled={item.option.disabled}
            isChecked={chosenValues.has(item.option.value)}
            useMinimumArea={false}
            onPress={() => onPressOption(item.option)}
          />
        )
      }
    />
  );
}
