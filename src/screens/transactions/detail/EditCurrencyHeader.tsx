import { useState, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { useUnmount } from '@/lib/hooks/useUnmount';
import { keepFocusProps } from '@/platform/inputProps';
import { AmountEntry } from '../fields/AmountEntry';
import { AmountUnitControl } from '../fields/AmountUnitControl';
import {
  AMOUNT_UNIT_CREDIT,
  AMOUNT_UNIT_DEBIT,
  applyAmountUnit,
  getAmountUnit,
  type AmountUnit,
} from '../transactionAmounts';

type Props = {
  value: number;
  /** Gets the signed amount when the field is left, also by closing the screen. One that was emptied changes nothing. */
  onChange: (amount: number) => void;
  editable?: boolean;
  amountTypeTitles?: readonly [debit: string, credit: string];
  showNegativeSignWhenDebit?: boolean;
  /** A line over the amount. The switch takes its room, so that the second half of a double click can't land on it. */
  caption?: ReactNode;
  style?: StyleProp<ViewStyle>;
};

const UNIT_KEYS: Partial<Record<string, AmountUnit>> = { '+': AMOUNT_UNIT_CREDIT, '-': AMOUNT_UNIT_DEBIT };

/** A large amount that is edited in place, with a switch between debit and credit while it has the focus. */
export function EditCurrencyHeader(props: Props) {
  const {
    value,
    onChange,
    editable = true,
    amountTypeTitles,
    showNegativeSignWhenDebit = false,
    caption,
    style,
  } = props;
  const [draft, setDraft] = useState<number | null>();
  // Zero has no sign, so it keeps the last one.
  const [chosenUnit, setChosenUnit] = useState(getAmountUnit(value));

  const isEditing = draft !== undefined;
  const unit = isEditing || value === 0 ? chosenUnit : getAmountUnit(value);
  const isCredit = unit === AMOUNT_UNIT_CREDIT;
  const debitPrefix = showNegativeSignWhenDebit && value !== 0 ? '-' : '';

  function startEditing() {
    if (!editable) return;
    setChosenUnit(unit);
    setDraft(Math.abs(value));
  }

  function finishEditing() {
    if (!isEditing) return;
    setDraft(undefined);
    if (draft !== null) onChange(applyAmountUnit(draft, unit));
  }
  useUnmount(finishEditing);

  return (
    <View className="w-full items-center" style={style}>
      {!isEditing && !!caption && <View className="min-h-9 w-full justify-center">{caption}</View>}
      {isEditing && (
        <View {...keepFocusProps} className="h-9 w-full max-w-[280px]">
          <AmountUnitControl background="base" titles={amountTypeTitles} value={unit} onChange={setChosenUnit} />
        </View>
      )}
      <AmountEntry
        value={isEditing ? draft : Math.abs(value)}
        prefix={isCredit ? '+' : debitPrefix}
        isCredit={isCredit}
        editable={editable}
        allowNullableValues
        onChange={setDraft}
        // The switch closes with the field's focus, so a keyboard reaches it through these keys.
        onKeyPress={({ nativeEvent }) => setChosenUnit((current) => UNIT_KEYS[nativeEvent.key] ?? current)}
        onFocus={startEditing}
        onBlur={finishEditing}
      />
    </View>
  );
}
