/*
 * Shows an ISO date as formatted text on a button, with a date picker beside it that the button
 * opens through a ref. The parent owns the value: a date from the picker goes straight to its
 * callback and nothing is stored here. Opening is reported by the button's handler and closing by
 * the picker, so the parent follows both through one callback.
 */
import { DateTime } from 'luxon';
import { useRef } from 'react';
import { DatePicker, type DatePickerHandle, type DatePickerProps } from '@/components/kit/inputs/DatePicker';
import { ChoiceButton, type ChoiceControlProps } from './field/ChoiceButton';

/**
 * With this pattern `2024-01-15` reads as January 15, 2024.
 */
export const DEFAULT_DATE_FORMAT = 'MMMM d, yyyy';

export type QelDateProps = Omit<ChoiceControlProps, 'hideChevron'> &
  Pick<DatePickerProps, 'minDate' | 'maxDate'> & {
    /** An ISO date; empty or null for none. */
    value?: string | null;
    onValueChange?: (value: string) => void;
    onOpenChange?: (open: boolean) => void;
    dateFormat?: string;
    /**
     * Handed to the button as `hideChevron`, which is therefore left out of the accepted props.
     */
    hideIcon?: boolean;
  };

function QelDateRoot({
  value,
  onValueChange,
  onOpenChange,
  dateFormat = DEFAULT_DATE_FORMAT,
  minDate,
  maxDate,
  hideIcon,
  ...props
}: QelDateProps) {
  const picker = useRef<DatePickerHandle>(null);

  function openPicker() {
    picker.current?.open();
    onOpenChange?.(true);
  }

  return (
    <>
      <ChoiceButton
        {...props}
        text={value ? DateTime.fromISO(value).toFormat(dateFormat) : undefined}
        icon="calendar"
        hideChevron={hideIcon}
        onOpen={openPicker}
      />
      <DatePicker
        ref={picker}
        date={value}
        minDate={minDate}
        maxDate={maxDate}
        disabled={props.disabled}
        onChange={onValueChange}
        onCloseModal={() => onOpenChange?.(false)}
      />
    </>
  );
}

/** A date shown as text that opens the date picker. Made to sit inside a `QelField`. */
export const QelDate = Object.assign(QelDateRoot, { Root: QelDateRoot });
