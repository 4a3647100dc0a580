/*
 * Picks the component of a form row by its `type` and hands it the other props. The kinds that are
 * also attached to `InputRow` can be used directly when the caller knows which one it needs; color
 * and emoji rows are reached through `type`.
 */
import type { ComponentType } from 'react';
import { ButtonRow } from './inputRow/ButtonRow';
import { ColorRow } from './inputRow/ColorRow';
import { CurrencyRow } from './inputRow/CurrencyRow';
import { DateRow } from './inputRow/DateRow';
import { EmojiRow } from './inputRow/EmojiRow';
import { PickerRow } from './inputRow/PickerRow';
import { SwitchRow } from './inputRow/SwitchRow';
import { TextRow } from './inputRow/TextRow';
import { InputType, type InputRowProps, type RowProps } from './inputRow/types';

export { InputType, type InputRowProps };

/**
 * `Record` makes the compiler ask for an entry for each input type, so a new type can't be added
 * without its row.
 */
const ROWS: Record<InputType, ComponentType<RowProps>> = {
  [InputType.Text]: TextRow,
  [InputType.Currency]: CurrencyRow,
  [InputType.Switch]: SwitchRow,
  [InputType.Date]: DateRow,
  [InputType.Button]: ButtonRow,
  [InputType.Picker]: PickerRow,
  [InputType.Color]: ColorRow,
  [InputType.Emoji]: EmojiRow,
};

/**
 * `type` stops here. A `ref` travels in `row` like the other props, so the caller's handle comes
 * from the chosen row.
 */
function RowOfType({ type, ...row }: InputRowProps) {
  const Row = ROWS[type];
  return <Row {...row} />;
}

/** A form row: a label, and a value that is edited in place or chosen from a sheet. */
export const InputRow = Object.assign(RowOfType, {
  Text: TextRow,
  Currency: CurrencyRow,
  Switch: SwitchRow,
  Date: DateRow,
  Button: ButtonRow,
  Picker: PickerRow,
});
