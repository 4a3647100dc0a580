import { useState, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { useDraft } from '@/components/forms/useDraft';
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
  /**
   * Gets another signed amount when the field is left, as `useDraft` says. One that was emptied changes nothing.
   */
  onChange: (amount: number) => unknown;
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
  const draft = useDraft<number | null>(value, async (amount) => amount === null || (await onChange(amount)));
  const [isEditing, setIsEditing] = useState(false);
  // Neither zero nor an emptied field has a sign, so they keep the last one.
  const [chosenUnit, setChosenUnit] = useState(getAmountUnit(value));

  const unit = draft.value ? getAmountUnit(draft.value) : chosenUnit;
  const size = draft.value === null ? null : Math.abs(draft.value);
  const isCredit = unit === AMOUNT_UNIT_CREDIT;
  const debitPrefix = showNegativeSignWhenDebit && value !== 0 ? '-' : '';

  function enter(newSize: number | null, newUnit = unit) {
    setChosenUnit(newUnit);
    draft.change(newSize === null ? null : applyAmountUnit(newSize, newUnit));
  }

  return (
    <View className="w-full items-center" style={style}>
      {!isEditing && !!caption && <View className="min-h-9 w-full justify-center">{caption}</View>}
      {isEditing && (
        <View {...keepFocusProps} className="h-9 w-full max-w-[280px]">
          <AmountUnitControl
            background="base"
            titles={amountTypeTitles}
            value={unit}
            onChange={(chosen) => enter(size, chosen)}
          />
        </View>
      )}
      <AmountEntry
        value={size}
        prefix={isCredit ? '+' : debitPrefix}
        isCredit={isCredit}
        editable={editable}
        allowNullableValues
        onChange={(newSize) => enter(newSize)}
        // The switch closes with the field's focus, so a keyboard reaches it through these keys.
        onKeyPress={({ nativeEvent }) => {
          const chosen = UNIT_KEYS[nativeEvent.key];
          if (chosen) enter(size, chosen);
        }}
        onFocus={() => setIsEditing(editable)}
        onBlur={() => {
          setIsEditing(false);
          draft.finish();
        }}
      />
    </View>
  );
}
