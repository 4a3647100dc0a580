import { Keyboard } from 'react-native';
import { KeyboardAccessoryView } from '@/components/forms/accessories/KeyboardAccessoryView';
import { CurrencyInput } from '@/components/forms/CurrencyInput';
import { TextInputBordered } from '@/components/forms/TextInputBordered';
import { useDraft } from '@/components/forms/useDraft';
import { QelButton } from '@/components/qel/QelButton';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { sumCurrencyAmounts } from '@common/lib/money';

interface Props {
  /** Names the field for a screen reader. */
  label: string;
  amount: number | null | undefined;
  placeholder?: string;
  allowCents?: boolean;
  disabled?: boolean;
  /** Can be added to the amount above the keyboard. */
  addable?: number;
  /** Called when the field is left with another amount. A refusal puts the stored amount back. */
  onSave: (amount: number) => Promise<unknown>;
  /** For an amount that may be missing. Any other one comes back when its field is left empty. */
  onClear?: () => Promise<unknown>;
}

/** An amount that is saved when the field is left, and follows what is stored. */
export function AmountField({
  label,
  amount = null,
  placeholder,
  allowCents,
  disabled,
  addable = 0,
  onSave,
  onClear,
}: Props) {
  const draft = useDraft(amount, async (value) => {
    await (value === null ? onClear?.() : onSave(value));
  });

  return (
    <CurrencyInput
      allowNullableValues
      selectTextOnFocus
      aria-label={label}
      allowCents={allowCents}
      editable={!disabled}
      className={disabled ? 'opacity-50' : undefined}
      placeholder={placeholder}
      value={draft.value}
      onChange={draft.change}
      onBlur={draft.finish}
      InputComponent={TextInputBordered}
      accessoryViewIdSuffix={label}
      accessoryView={
        addable > 0 && (
          <KeyboardAccessoryView>
            <QelButton
              onPress={() => {
                draft.change(sumCurrencyAmounts([amount, addable]));
                Keyboard.dismiss();
              }}
            >
              {`Add ${formatCurrency(addable)}`}
            </QelButton>
          </KeyboardAccessoryView>
        )
      }
    />
  );
}
