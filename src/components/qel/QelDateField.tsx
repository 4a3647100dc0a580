/*
 * Puts the date button inside a labelled field with a calendar icon at its end. The open state is
 * kept here because the field shows it as active, while the date itself stays with the parent.
 * `disabled` and `inline` go to both the field and the button.
 */
import { useState } from 'react';
import { QelCalendarIcon } from './QelIcon';
import { QelDate, type QelDateProps } from './QelDate';
import { QelField, type QelFieldProps } from './QelField';

export type QelDateFieldProps = Omit<QelFieldProps, 'active' | 'trailing' | 'children'> &
  Pick<QelDateProps, 'value' | 'onValueChange' | 'placeholder' | 'dateFormat' | 'minDate' | 'maxDate'> & {
    /** Called each time the picker closes; forms take it as the field's blur. */
    onClose?: () => void;
  };

export function QelDateField({
  value,
  onValueChange,
  placeholder,
  dateFormat,
  minDate,
  maxDate,
  onClose,
  ...field
}: QelDateFieldProps) {
  const [isOpen, setIsOpen] = useState(false);

  return (
    <QelField {...field} active={isOpen} trailing={<QelCalendarIcon color="content.secondary" />}>
      <QelDate
        hideIcon
        value={value}
        onValueChange={onValueChange}
        placeholder={placeholder}
        dateFormat={dateFormat}
        minDate={minDate}
        maxDate={maxDate}
        disabled={field.disabled}
        inline={field.inline}
        onOpenChange={(open) => {
          setIsOpen(open);
          // A close is reported whether or not a date was chosen.
          if (!open) onClose?.();
        }}
      />
    </QelField>
  );
}
