import { CurrencyInput } from '@/components/forms/CurrencyInput';
import { TextInputBordered } from '@/components/forms/TextInputBordered';
import { useDraft } from '@/components/forms/useDraft';

interface Props {
  /** Names the field for a screen reader. */
  label: string;
  amount: number | null | undefined;
  placeholder?: string;
  allowCents?: boolean;
  disabled?: boolean;
  /** Called when the field is left with another amount. A refusal puts the stored amount back. */
  onSave: (amount: number) => Promise<unknown>;
  /** For an amount that may be missing. Any other one comes back when its field is left empty. */
  onClear?: () => Promise<unknown>;
}

/** An amount that is saved when the field is left, and follows what is stored. */
export function AmountField({ label, amount = null, placeholder, allowCents, disabled, onSave, onClear }: Props) {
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
    />
  );
}
