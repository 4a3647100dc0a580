/*
 * Shows the chosen option's label in a floating-label box and leaves the choosing to a `Picker`
 * mounted beside it in `Invisible`. Focusing the field toggles that picker through its ref. The
 * picker's changes go to the form, and its closing counts as the blur.
 */
import { useRef } from 'react';
import { Picker, type PickerHandle, type PickerOption } from '@/components/kit/inputs/Picker';
import { Invisible } from '@/components/kit/layout/Invisible';
import { Text } from '@/components/kit/text/Text';
import { GenericFormControl } from './GenericFormControl';
import { useMobileField, type MobileFieldProps } from './useMobileField';

export type PickerFieldProps = MobileFieldProps<string> & { options: readonly PickerOption[] };

export function PickerField({ options, ...props }: PickerFieldProps) {
  const picker = useRef<PickerHandle>(null);
  const { value, formControlProps, inputProps } = useMobileField(props, {
    focus: () => picker.current?.togglePicker(),
  });
  // An option can have the empty text as its value. With `{ value: '', label: 'Other' }` and the
  // value "", `chosen` is found, so "Other" is shown and the label rises although the value is
  // empty.
  const chosen = options.find((option) => option.value === value);

  return (
    <>
      <GenericFormControl
        {...formControlProps}
        showPlaceholder={formControlProps.showPlaceholder && !chosen}
        rightIcon="chevron-down"
      >
        {chosen && <Text>{chosen.label}</Text>}
      </GenericFormControl>
      <Invisible>
        <Picker
          ref={picker}
          label={props.label ?? undefined}
          options={options}
          value={value}
          onChange={inputProps.onChange}
          onClose={inputProps.onBlur}
        />
      </Invisible>
    </>
  );
}
