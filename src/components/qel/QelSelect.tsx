/*
 * Shows the chosen options as text on a button and leaves the choosing to a separate list screen.
 * Opening it hands over the options, the current selection and a callback; the screen reports a
 * list of options, which is turned back into plain values for the caller. Nothing is stored here,
 * so the text changes only when the caller passes a new value.
 */
import type { ReactElement } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import type { ListOption } from '../forms/listSelect/options';
import { ListSelectScreenRoute } from '../forms/routes';
import { ChoiceButton, type ChoiceControlProps } from './field/ChoiceButton';

type QelSelectOption = { value: string; label: string; icon?: ReactElement; disabled?: boolean };
export type SelectValue<Multiple extends boolean> = Multiple extends true ? string[] : string;

export type QelSelectProps<Multiple extends boolean = false> = ChoiceControlProps & {
  options: readonly QelSelectOption[];
  value?: string | readonly string[] | null;
  /** A single select reports the empty text for no choice. */
  onValueChange?: (value: SelectValue<Multiple>) => void;
  multiple?: Multiple;
  /** The title of the list screen. */
  title?: string;
  modal?: boolean;
};

function QelSelectRoot<Multiple extends boolean = false>({
  options,
  value,
  onValueChange,
  multiple,
  title,
  modal = false,
  ...props
}: QelSelectProps<Multiple>) {
  const { push, showModal } = useNavigation();
  // Brings each form of value to one list: `'a'` becomes `['a']`, an array stays as it is, and
  // null or the empty text gives an empty list.
  const values = [value || []].flat();
  const listOptions = options.map(({ label, ...option }) => ({ ...option, title: label }));
  // Follows the order of the options, not of the values, and drops values that have no option.
  // With Apple before Banana, `['banana', 'apple']` reads "Apple, Banana".
  const selected = listOptions.filter((option) => values.includes(option.value));

  // The list screen receives this function once, when it opens, and may call it after this
  // component has rendered again. The cast is needed because the compiler can't link the runtime
  // flag to the type.
  const onChangeSelected = useStableCallback((list: readonly ListOption[]) => {
    const chosen = list.map((option) => option.value);
    onValueChange?.((multiple ? chosen : (chosen[0] ?? '')) as SelectValue<Multiple>);
  });
  const openList = () =>
    (modal ? showModal : push)(ListSelectScreenRoute, {
      title,
      options: listOptions,
      selected,
      allowMultiple: Boolean(multiple),
      allowFooter: Boolean(multiple),
      onChangeSelected,
    });

  return (
    <ChoiceButton
      {...props}
      text={selected.map((option) => option.title).join(', ')}
      icon={modal ? 'chevron-down' : 'chevron-right'}
      onOpen={openList}
    />
  );
}

/** A choice made on the list-selection screen. Made to sit inside a `QelField`. */
export const QelSelect = Object.assign(QelSelectRoot, { Root: QelSelectRoot, displayName: 'QelSelect' });
