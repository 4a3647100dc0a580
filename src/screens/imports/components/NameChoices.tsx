/*
 * Lists names from a file and opens a selection screen for the one pressed, to say what it
 * corresponds to. It keeps no choices itself: the value comes in with the row, and a new one goes
 * out through onChange under the row's name.
 */
import { useCallback } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import type { ListOptions } from '@/components/forms/listSelect/options';
import { flattenOptions } from '@/components/forms/listSelect/options';
import { ListSelectScreenRoute } from '@/components/forms/routes';
import { RowGroup } from '@/components/forms/RowGroup';
import { useNavigation } from '@/navigation/useNavigation';

export interface NameRow {
  /** What the file says. */
  name: string;
  /**
   * What is shown for the row and heads the selection screen, while name is what identifies it in
   * onChange and as the React key, so names must be unique within rows.
   */
  title: string;
  /**
   * Undefined, or a value not among the options, shows the placeholder.
   */
  value: string | undefined;
}

interface Props {
  title: string;
  rows: readonly NameRow[];
  options: ListOptions;
  placeholder: string;
  onChange: (name: string, value: string) => void;
}

/** A row for each name in a file, with what it is in this household. */
export function NameChoices({ title, rows, options, placeholder, onChange }: Props) {
  const { push } = useNavigation();
  const flat = flattenOptions(options);
  const open = useCallback(
    ({ name, title: of, value }: NameRow) =>
      push(ListSelectScreenRoute, {
        title: of,
        options,
        selected: flat.filter((option) => option.value === value),
        allowMultiple: false,
        allowFooter: false,
        // The screen hands over a list even for a single choice. An empty one is ignored, so the
        // earlier value stays.
        onChangeSelected: ([chosen]) => chosen && onChange(name, chosen.value),
      }),
    [push, options, flat, onChange],
  );
  if (rows.length === 0) return null;
  return (
    <RowGroup title={title}>
      {rows.map((row, index) => (
        <InputRow.Button
          key={row.name}
          title={row.title}
          value={flat.find((option) => option.value === row.value)?.title}
          placeholder={placeholder}
          onPress={() => open(row)}
          showDivider={index < rows.length - 1}
        />
      ))}
    </RowGroup>
  );
}
