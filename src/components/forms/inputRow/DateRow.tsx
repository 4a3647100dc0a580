/*
 * Shows a date in words and opens a date picker that is mounted beside the row. `OpeningRow`
 * decides when to open or close it, and closing the picker counts as leaving the field.
 */
import { useRef } from 'react';
import { Keyboard } from 'react-native';
import { DatePicker, type DatePickerHandle } from '@/components/kit/inputs/DatePicker';
import { formatISODate } from '@common/lib/dates';
import { OpeningRow } from './OpeningRow';
import { toText } from './RowValue';
import type { RowProps } from './types';

export function DateRow(row: RowProps<string>) {
  const picker = useRef<DatePickerHandle>(null);
  const date = toText(row.value);

  // The keyboard of a text field that was in use goes away before the picker appears. A disabled
  // row never gets here, as `OpeningRow` returns first.
  function open() {
    Keyboard.dismiss();
    picker.current?.open();
  }

  return (
    <OpeningRow
      row={row}
      text={formatISODate(date, row.dateFormat ?? 'DD')}
      open={open}
      close={() => picker.current?.close()}
      chooser={
        <DatePicker
          ref={picker}
          date={date || undefined}
          minDate={row.minDate}
          maxDate={row.maxDate}
          onChange={row.onChange}
          onCloseModal={row.onBlur}
        />
      }
    />
  );
}
