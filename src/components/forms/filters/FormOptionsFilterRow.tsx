/*
 * Connects a filter row to a form: `useSelectedOptions` supplies the choice and the setter, and
 * the row passes both on to the list it opens.
 */
import { flattenOptions } from '../listSelect/options';
import { OptionsFilterRow, type OptionsFilterRowProps } from './OptionsFilterRow';
import { useHydrateSelectedOptions } from './useHydrateSelectedOptions';
import { useSelectedOptions } from './useSelectedOptions';

export type FormOptionsFilterRowProps = Omit<
  OptionsFilterRowProps,
  'selected' | 'onChangeSelected' | 'emptySubtitle' | 'arrowColor'
>;

/** An `OptionsFilterRow` whose choice lives in the form field `name`. */
export function FormOptionsFilterRow(props: FormOptionsFilterRowProps) {
  const [selected, setSelected] = useSelectedOptions(props.name);
  // Without options there is nothing to match, so entries that lack a title stay as they are until
  // some arrive.
  useHydrateSelectedOptions(props.name, flattenOptions(props.options ?? []));

  return (
    <OptionsFilterRow
      {...props}
      selected={selected}
      onChangeSelected={setSelected}
      emptySubtitle=""
      arrowColor="content.secondary"
    />
  );
}
