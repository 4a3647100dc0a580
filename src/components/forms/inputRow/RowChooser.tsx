/*
 * Renders what a row opens to choose from, picked by the row's type, and gives the row one handle
 * for all kinds: `focus` opens and `blur` closes. Dates and options use pickers mounted here,
 * while colors and emojis go to a screen of their own. A choice comes back through `onChange`, and
 * the end of choosing through `onClose`.
 */
import { useImperativeHandle, useRef, type Ref } from 'react';
import { Keyboard } from 'react-native';
import { DatePicker, type DatePickerHandle } from '@/components/kit/inputs/DatePicker';
import { Picker, type PickerHandle } from '@/components/kit/inputs/Picker';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { ColorPickerRoute, EmojiPickerModalRoute } from '../routes';
import { toText } from './RowValue';
import { InputType, type InputRowHandle, type InputRowProps } from './types';

type Props = Pick<InputRowProps, 'type' | 'value' | 'options' | 'colors' | 'minDate' | 'maxDate'> & {
  ref: Ref<InputRowHandle>;
  label?: string;
  onChange: (value: unknown) => void;
  onClose: () => void;
};

function DateChooser({ ref, value, minDate, maxDate, onChange, onClose }: Props) {
  const picker = useRef<DatePickerHandle>(null);
  useImperativeHandle(ref, () => ({
    focus() {
      // Puts the keyboard away before the picker comes up.
      Keyboard.dismiss();
      picker.current?.open();
    },
    blur: () => picker.current?.close(),
  }));
  return (
    <DatePicker
      ref={picker}
      date={toText(value) || undefined}
      minDate={minDate}
      maxDate={maxDate}
      onChange={onChange}
      onCloseModal={onClose}
    />
  );
}

function OptionChooser({ ref, label, value, options = [], onChange, onClose }: Props) {
  const picker = useRef<PickerHandle>(null);
  useImperativeHandle(ref, () => ({
    focus: () => picker.current?.togglePicker(),
    blur: () => picker.current?.close(),
  }));
  return <Picker ref={picker} label={label} value={value} options={options} onChange={onChange} onClose={onClose} />;
}

function ScreenChooser({ ref, type, value, colors = [], onChange, onClose }: Props) {
  const { showModal } = useNavigation();
  // The screen reports only a choice, so this also ends the visit: the value is set first, then
  // `onClose` runs. Leaving the screen without a choice calls neither from here.
  const choose = useStableCallback((choice: string) => {
    onChange(choice);
    onClose();
  });
  useImperativeHandle(ref, () => ({
    focus() {
      if (type === InputType.Color) showModal(ColorPickerRoute, { colors, selected: toText(value), onSelect: choose });
      else showModal(EmojiPickerModalRoute, { onEmojiSelected: choose });
    },
    // The handle needs a `blur`, but this chooser holds no reference to the screen it opened.
    blur() {},
  }));
  return null;
}

/** The sheet or screen that a row opens, for the kinds that have one. */
export function RowChooser(props: Props) {
  switch (props.type) {
    case InputType.Date:
      return <DateChooser {...props} />;
    case InputType.Picker:
      return <OptionChooser {...props} />;
    case InputType.Color:
    case InputType.Emoji:
      return <ScreenChooser {...props} />;
    default:
      // Other kinds mount nothing, so `ref` gets no handle from here.
      return null;
  }
}
