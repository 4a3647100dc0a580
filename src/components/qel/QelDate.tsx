import { DateTime } from 'luxon';
import { useId, useImperativeHandle, useRef, type Ref } from 'react';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { cn } from '@/theme/classNames';
import { DatePicker, type DatePickerHandle, type DatePickerProps } from '../kit/DatePicker';
import type { FieldInputProps } from './field/QelFieldControl';
import { QelCalendarIcon } from './QelIcon';
import { QelPressable } from './QelPressable';
import { QelText } from './QelText';

export const DEFAULT_DATE_FORMAT = 'MMMM d, yyyy';

export type QelDateProps = FieldInputProps &
  Pick<DatePickerProps, 'minDate' | 'maxDate' | 'disabled'> & {
    /** `focus()` opens the picker. */
    ref?: Ref<{ focus: () => void }>;
    /** An ISO date; empty or null for none. */
    value?: string | null;
    onValueChange?: (value: string) => void;
    onOpenChange?: (open: boolean) => void;
    placeholder?: string;
    dateFormat?: string;
    inline?: boolean;
    hideIcon?: boolean;
    testID?: string;
  };

/** The colour of a picker's value text. */
export function valueColorClass(disabled: boolean | undefined, hasValue: boolean) {
  if (disabled) return 'text-input-disabled-text';
  return hasValue ? 'text-content-primary' : 'text-content-secondary';
}

function QelDateRoot({
  ref,
  value,
  onValueChange,
  onOpenChange,
  placeholder,
  dateFormat = DEFAULT_DATE_FORMAT,
  minDate,
  maxDate,
  disabled,
  inline,
  hideIcon,
  className,
  testID,
  'aria-labelledby': labelledBy,
  'aria-describedby': describedBy,
}: QelDateProps) {
  const picker = useRef<DatePickerHandle>(null);
  const valueId = useId();

  const open = useStableCallback(() => {
    if (disabled) return;
    picker.current?.open();
    onOpenChange?.(true);
  });
  useImperativeHandle(ref, () => ({ focus: open }), [open]);

  return (
    <>
      <QelPressable
        role="button"
        disabled={disabled}
        onPress={open}
        aria-labelledby={labelledBy}
        // The label replaces the button's own text as its name, so the date is read as its description.
        aria-describedby={labelledBy ? [valueId, describedBy].join(' ').trim() : describedBy}
        className={cn('min-h-5 flex-row items-center gap-xs', !disabled && 'active:opacity-70', className)}
        testID={testID}
      >
        <QelText
          id={valueId}
          numberOfLines={1}
          className={cn(
            'min-w-0 flex-1',
            inline ? 'text-right' : 'text-left',
            valueColorClass(disabled, Boolean(value)),
          )}
        >
          {value ? DateTime.fromISO(value).toFormat(dateFormat) : placeholder}
        </QelText>
        {!hideIcon && <QelCalendarIcon color="content-secondary" />}
      </QelPressable>
      <DatePicker
        ref={picker}
        date={value}
        minDate={minDate}
        maxDate={maxDate}
        disabled={disabled}
        onChange={onValueChange}
        onCloseModal={() => onOpenChange?.(false)}
      />
    </>
  );
}

/** A date shown as text that opens the date picker. Made to sit inside a `QelField`. */
export const QelDate = Object.assign(QelDateRoot, { Root: QelDateRoot });
