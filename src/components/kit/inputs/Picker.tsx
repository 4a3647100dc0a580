/*
 * Offers a list of options in a modal sheet and reports the one pressed. The caller opens it
 * through the handle, `useMenu` holds whether it is visible, and `MenuModal` tells when it has
 * closed. The selected value belongs to the caller: a press calls `onChange` and closes the sheet,
 * and the mark moves only when a new `value` comes in.
 */
import { useImperativeHandle, type Ref } from 'react';
import { Keyboard, ScrollView, View } from 'react-native';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { cn } from '@/theme/classNames';
import { QelPressable } from '@/components/qel/QelPressable';
import { ActionSheetPanel } from '../overlays/ActionSheet';
import { MenuModal } from '../overlays/menu/MenuModal';
import { Text } from '../text/Text';
import { useMenu } from '../overlays/menu/useMenu';

export type PickerOption<Value = string> = { value: Value; label: string };
/**
 * `togglePicker` has no closing branch of its own; it just calls the menu's `open`. Use `close` to
 * take the sheet away.
 */
export type PickerHandle = { togglePicker: () => void; close: () => void };

export type PickerProps<Value = string> = {
  ref?: Ref<PickerHandle>;
  /** The sheet's title. */
  label?: string;
  /**
   * Each value's text form is the React key, so values must differ as text too: 1 and '1' in one
   * list would clash.
   */
  options?: readonly PickerOption<Value>[];
  /**
   * Compared with `===`, so an object value is marked only if it is the very object in the
   * options. With no match, no option is marked.
   */
  value?: unknown;
  onChange?: (value: Value) => void;
  /** Called when the sheet has closed, with or without a choice, or is taken off the screen while open. */
  onClose?: () => void;
};

type PickerItemProps = {
  option: PickerOption<unknown>;
  index: number;
  isSelected: boolean;
  /**
   * Passes the position rather than the value, which spares the item from knowing the value's
   * type.
   */
  onPress: (index: number) => void;
};

function PickerItem({ option, index, isSelected, onPress }: PickerItemProps) {
  return (
    <QelPressable
      role="radio"
      aria-checked={isSelected}
      onPress={() => onPress(index)}
      className={cn(
        'min-h-12 justify-center rounded-md px-default py-sm',
        isSelected
          ? 'bg-background-info active:bg-background-info-hover'
          : 'active:bg-background-secondary web:hover:bg-background-secondary',
      )}
    >
      <Text
        fontStyle={isSelected ? 'medium' : 'book'}
        color={isSelected ? 'content.info' : 'content.primary'}
        className="text-center"
      >
        {option.label}
      </Text>
    </QelPressable>
  );
}

/** One choice in a sheet. It draws nothing until `togglePicker()` is called on its reference. */
export function Picker<Value = string>({ ref, label, options = [], value, onChange, onClose }: PickerProps<Value>) {
  const { open, close, modalProps } = useMenu();
  useUnmount(() => {
    // A picker that goes while its sheet is closed has nothing to report.
    if (modalProps.visible) onClose?.();
  });
  useImperativeHandle(
    ref,
    () => ({
      togglePicker() {
        // The keyboard goes first, so it doesn't take up room the sheet needs.
        Keyboard.dismiss();
        open();
      },
      close,
    }),
    [open, close],
  );

  function choose(index: number) {
    const option = options[index];
    // Pressing the option that is already selected reports it again. A position that no longer has
    // an option reports nothing, but the sheet still closes.
    if (option) onChange?.(option.value);
    close();
  }

  return (
    <MenuModal isDimmed label={label || 'Options'} {...modalProps} onClosed={() => onClose?.()}>
      <ActionSheetPanel>
        <View className="shrink overflow-hidden rounded-xl bg-background-primary">
          {!!label && (
            <View className="border-b border-divider-primary p-default">
              <Text role="heading" size="large" color="content.primary" className="text-center">
                {label}
              </Text>
            </View>
          )}
          <ScrollView role="radiogroup" alwaysBounceVertical={false} contentContainerClassName="p-xs">
            {options.map((option, index) => (
              <PickerItem
                key={String(option.value)}
                option={option}
                index={index}
                isSelected={option.value === value}
                onPress={choose}
              />
            ))}
          </ScrollView>
        </View>
      </ActionSheetPanel>
    </MenuModal>
  );
}
