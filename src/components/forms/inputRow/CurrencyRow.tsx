/*
 * Puts a currency input into a row, with focus and frame behavior supplied by `useRowInput`.
 */
import { CurrencyInput } from '../CurrencyInput';
import { RowFrame } from './RowFrame';
import { RowIcon, toText } from './RowValue';
import type { RowProps } from './types';
import { useRowInput } from './useRowInput';

/**
 * An empty value is handed on as null, because `Number(null)` and `Number('')` are both 0 and
 * would show an amount nobody entered.
 */
export function CurrencyRow(row: RowProps<number | null>) {
  const { inputKey, inputProps, frameProps } = useRowInput(row);
  return (
    <RowFrame row={row} {...frameProps}>
      <RowIcon icon={row.icon} />
      <CurrencyInput
        key={inputKey}
        // Emptied, it would be worth 0, and no required field would ever lack its amount.
        allowNullableValues={row.required}
        {...inputProps}
        value={toText(row.value) === '' ? null : Number(row.value)}
        editable={!row.disabled}
        onChange={row.onChange}
      />
    </RowFrame>
  );
}
