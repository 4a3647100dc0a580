/*
 * Turns what the field holds into a wrapping row of pills, reading and writing through
 * `useSelectedOptions`. A press stores the list without that option's value, so the form field
 * stays the one source of what is shown.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { SelectedOption } from '../listSelect/options';
import { FilterPill } from './FilterPill';
import { useSelectedOptions } from './useSelectedOptions';

type Props<Fields> = { fieldName: string; renderLeft?: (option: SelectedOption<Fields>) => ReactNode };

/** A pill for each option that a field holds; a press removes it. */
export function FormFilterPill<Fields = unknown>({ fieldName, renderLeft }: Props<Fields>) {
  const [selected, setSelected] = useSelectedOptions<Fields>(fieldName);
  // An option known only by its value gets a pill with a blank label until its title is filled in.
  // A field that is null or undefined gives an empty row.
  return (
    <View className="flex-row flex-wrap">
      {selected?.map((option) => (
        <FilterPill
          key={option.value}
          left={renderLeft?.(option)}
          onPress={() => setSelected(selected.filter(({ value }) => value !== option.value))}
        >
          {option.title ?? ''}
        </FilterPill>
      ))}
    </View>
  );
}
