/*
 * Shows the chosen day in a form control and keeps the picker that changes it out of sight beside
 * it. The form's focus opens the picker, a picked date goes to the field's `onChange`, and closing
 * counts as leaving the field.
 */
import { useRef } from 'react';
import { DatePicker, type DatePickerHandle, type DatePickerProps } from '@/components/kit/inputs/DatePicker';
import { Invisible } from '@/components/kit/layout/Invisible';
import { Text } from '@/components/kit/text/Text';
import { formatISODate } from '@common/lib/dates';
import { DEFAULT_DATE_FORMAT } from '../../qel/QelDate';
import { GenericFormControl } from './GenericFormControl';
import { useMobileField, type MobileFieldProps } from './useMobileField';

/**
 * `dateFormat` affects just the text shown, not the value stored.
 */
export type DateFieldProps = MobileFieldProps<string> &
  Pick<DatePickerProps, 'minDate' | 'maxDate'> & { dateFormat?: string };

/** A day, held as "yyyy-MM-dd". */
export function DateField({ dateFormat = DEFAULT_DATE_FORMAT, minDate, maxDate, ...props }: DateFieldProps) {
  const picker = useRef<DatePickerHandle>(null);
  // There is no text input to focus, so opening the picker takes its place.
  const { value, formControlProps, inputProps } = useMobileField(props, { focus: () => picker.current?.open() });

  // An empty value leaves the control without text, so `formatISODate` is not called for it.
  return (
    <>
      <GenericFormControl {...formControlProps} rightIcon="calendar">
        {!!value && <Text lines={1}>{formatISODate(value, dateFormat)}</Text>}
      </GenericFormControl>
      <Invisible>
        <DatePicker
          ref={picker}
          date={value}
          minDate={minDate}
          maxDate={maxDate}
          onChange={inputProps.onChange}
          onCloseModal={inputProps.onBlur}
        />
      </Invisible>
    </>
  );
}
