/*
 * Offers options in a bottom sheet and reports the one that is pressed. The sheet is driven
 * through its reference, not by state: `togglePicker` presents it, and a choice, the header button
 * or `close` dismisses it. The chosen value stays with the caller, so the mark moves only when a
 * new `value` comes in.
 */
import { useImperativeHandle, useRef, type Ref } from 'react';
import { Keyboard, View } from 'react-native';
import { QelBottomSheet, type QelBottomSheetHandle } from '../qel/QelBottomSheet';
import { ToggleRow } from './ToggleRow';

/**
 * With 7 options the sheet neither scrolls nor asks for the half size; an eighth turns on both.
 */
const MAX_UNSCROLLED_OPTIONS = 7;

export type PickerOption<Value = unknown> = { label: string; value: Value };
export type PickerHandle = { togglePicker: () => void; close: () => void };

export type PickerProps<Value> = {
  ref?: Ref<PickerHandle>;
  label?: string;
  options: readonly PickerOption<Value>[];
  /**
   * Compared by `===`, so an object must be the very one in `options` to show as checked.
   */
  value?: unknown;
  onChange?: (value: Value) => void;
  /** Called whenever the sheet has closed, with or without a choice. */
  onClose?: () => void;
};

/** A sheet of options. It draws nothing until `togglePicker()` is called on its reference. */
export function Picker<Value>({ ref, label, options, value, onChange, onClose }: PickerProps<Value>) {
  const sheet = useRef<QelBottomSheetHandle>(null);
  const close = () => void sheet.current?.dismiss();
  const isLong = options.length > MAX_UNSCROLLED_OPTIONS;

  useImperativeHandle(ref, () => ({
    // This only presents the sheet; closing is left to `close`. The keyboard is dismissed first,
    // so that the two don't compete for the bottom of the screen.
    togglePicker() {
      Keyboard.dismiss();
      void sheet.current?.present();
    },
    close,
  }));

  return (
    <QelBottomSheet
      ref={sheet}
      title={label || 'Select an option'}
      size={isLong ? 'half' : undefined}
      scrollable={isLong}
      pageSizing={false}
      headerLeft={<QelBottomSheet.HeaderButton icon="x" accessibilityLabel="Close" onPress={close} />}
      onDismiss={onClose}
    >
      <View role="radiogroup" aria-label={label} className="-mx-default">
        {options.map((option, index) => (
          <ToggleRow
            key={index}
            title={option.label}
            isChecked={option.value === value}
            showBottomBorder={index < options.length - 1}
            onPress={() => {
              // The choice is reported before the sheet is dismissed, so `onChange` has been
              // called by the time `onClose` is. A press on the option that is already checked
              // reports it again.
              onChange?.(option.value);
              close();
            }}
          />
        ))}
      </View>
    </QelBottomSheet>
  );
}
