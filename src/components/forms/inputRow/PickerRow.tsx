/*
 * Shows the label of the chosen option and opens a picker mounted beside the row, whose closing
 * counts as leaving the field.
 */
import { useRef } from 'react';
import { Picker, type PickerHandle } from '@/components/kit/inputs/Picker';
import { OpeningRow } from './OpeningRow';
import { getRowName } from './RowLabel';
import type { RowProps } from './types';

export function PickerRow(row: RowProps) {
  const picker = useRef<PickerHandle>(null);
  // The label is found by strict equality: the value '2' does not match an option worth 2, and the
  // row then shows its placeholder.
  const { value, options = [] } = row;

  return (
    <OpeningRow
      row={row}
      text={options.find((option) => option.value === value)?.label ?? ''}
      open={() => picker.current?.togglePicker()}
      close={() => picker.current?.close()}
      chooser={
        <Picker
          ref={picker}
          label={getRowName(row)}
          value={value}
          options={options}
          onChange={row.onChange}
          onClose={row.onBlur}
        />
      }
    />
  );
}
