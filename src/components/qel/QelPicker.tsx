/*
 * Joins a button that shows the current choice to a picker sheet kept in an invisible wrapper.
 * Pressing the button opens the sheet through a ref, and the chosen value goes straight to the
 * caller, who owns it.
 */
import { useRef } from 'react';
import { Picker, type PickerHandle, type PickerOption } from '@/components/kit/inputs/Picker';
import { Invisible } from '@/components/kit/layout/Invisible';
import { ChoiceButton, type ChoiceControlProps } from './field/ChoiceButton';

export type QelPickerProps = ChoiceControlProps & {
  options: readonly PickerOption[];
  value?: string | null;
  onValueChange?: (value: string) => void;
  onOpenChange?: (open: boolean) => void;
};

function QelPickerRoot({ options, value, onValueChange, onOpenChange, ...props }: QelPickerProps) {
  const picker = useRef<PickerHandle>(null);

  // Opening is reported here and closing by the picker's `onClose`, so the caller hears of both.
  function openSheet() {
    picker.current?.togglePicker();
    onOpenChange?.(true);
  }

  // A value that matches no option, such as an empty string, gives the button no text.
  return (
    <>
      <ChoiceButton
        {...props}
        text={options.find((option) => option.value === value)?.label}
        icon="chevron-down"
        onOpen={openSheet}
      />
      <Invisible>
        <Picker
          ref={picker}
          options={options}
          value={value}
          onChange={onValueChange}
          onClose={() => onOpenChange?.(false)}
        />
      </Invisible>
    </>
  );
}

/** A choice among a few options, made in a sheet. Made to sit inside a `QelField`. */
export const QelPicker = Object.assign(QelPickerRoot, { Root: QelPickerRoot, displayName: 'QelPicker' });
