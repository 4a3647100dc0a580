/*
 * Puts a picker inside a labelled field and keeps track of whether its sheet is open, so that the
 * field can show itself as active meanwhile.
 */
import { useState } from 'react';
import { QelField, type QelFieldProps } from './QelField';
import { QelDynamicIcon } from './QelIcon';
import { QelPicker, type QelPickerProps } from './QelPicker';

export type QelPickerFieldProps = Omit<QelFieldProps, 'active' | 'trailing' | 'children'> &
  Pick<QelPickerProps, 'options' | 'value' | 'onValueChange' | 'placeholder'> & {
    /** Called each time the sheet closes; forms take it as the field's blur. */
    onClose?: () => void;
  };

export function QelPickerField({ options, value, onValueChange, placeholder, onClose, ...field }: QelPickerFieldProps) {
  const [isOpen, setIsOpen] = useState(false);

  // The field draws the chevron as its trailing icon, hence `hideChevron` on the picker.
  // `disabled` and `inline` go to both, which keeps the two in step.
  return (
    <QelField {...field} active={isOpen} trailing={<QelDynamicIcon name="chevron-down" color="content.secondary" />}>
      <QelPicker
        hideChevron
        options={options}
        value={value}
        onValueChange={onValueChange}
        placeholder={placeholder}
        disabled={field.disabled}
        inline={field.inline}
        onOpenChange={(open) => {
          setIsOpen(open);
          // Opening must not reach `onClose`, or a form would count the field as left too early.
          if (!open) onClose?.();
        }}
      />
    </QelField>
  );
}
