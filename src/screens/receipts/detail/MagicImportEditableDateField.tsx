/*
 * Shows a date as a pressable value and opens a date picker from it. The chosen date goes straight
 * to `onSave`, as no draft is kept here.
 */
import { useRef } from 'react';
import { DatePicker, type DatePickerHandle } from '@/components/kit/inputs/DatePicker';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import { EditableValue } from './EditableValue';

type Props = { /** "yyyy-MM-dd", or empty. */ date: string; onSave: (date: string) => void; isSaving: boolean };

export function MagicImportEditableDateField({ date, onSave, isSaving }: Props) {
  const picker = useRef<DatePickerHandle>(null);
  // The picker is rendered next to the value at all times, since `open` is called through its ref.
  return (
    <>
      <EditableValue
        label="Date"
        text={date ? isoDateToAbbreviatedMonthDayAndYear(date) : 'Select date'}
        size="base"
        isPlaceholder={!date}
        isSaving={isSaving}
        onPress={() => picker.current?.open()}
      />
      <DatePicker ref={picker} date={date} maxDate={new Date()} onChange={onSave} />
    </>
  );
}
