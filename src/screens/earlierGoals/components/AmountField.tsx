import { useState } from 'react';
import { CurrencyInput } from '@/components/forms/CurrencyInput';
import { TextInputBordered } from '@/components/forms/TextInputBordered';
import { alertFailedWrite } from '@/lib/errors/alerts';

interface Props {
  /** Names the field for a screen reader. */
  label: string;
  amount: number | null | undefined;
  placeholder?: string;
  allowCents?: boolean;
  disabled?: boolean;
  /** Called when the field is left with another amount. A rejection puts the stored amount back. */
  onSave: (amount: number | null) => Promise<unknown>;
}

/** An amount that is saved when the field is left, and follows what is stored. */
export function AmountField({ label, amount = null, placeholder, allowCents, disabled, onSave }: Props) {
  const [stored, setStored] = useState(amount);
  const [value, setValue] = useState(amount);
  if (amount !== stored) {
    setStored(amount);
    setValue(amount);
  }

  const save = () => {
    if (value === amount) return;
    onSave(value).catch((error: unknown) => {
      alertFailedWrite(error);
      setValue(amount);
    });
  };

  return (
    <CurrencyInput
      allowNullableValues
      selectTextOnFocus
      aria-label={label}
      allowCents={allowCents}
      editable={!disabled}
      className={disabled ? 'opacity-50' : undefined}
      placeholder={placeholder}
      value={value}
      onChange={setValue}
      onBlur={save}
      InputComponent={TextInputBordered}
    />
  );
}
