import { useRef, useState } from 'react';
import { CurrencyInput } from '@/components/forms/CurrencyInput';
import { useDraft } from '@/components/forms/useDraft';
import { formatCurrencyWithCode } from '@/lib/privacy/formatCurrency';
import type { Maybe } from '@common/lib/guards';
import { EditableValue } from './EditableValue';

type Props = {
  value: Maybe<number>;
  /** Absent for dollars. */
  currency?: Maybe<string>;
  /** Gets another amount as `useDraft` says. */
  onSave: (amount: number) => unknown;
  isSaving: boolean;
  /** What the amount is, for a screen reader. */
  label?: string;
};

/** An amount that is corrected in place, and saved when it is left. One that was emptied stays as it was. */
export function MagicImportEditableCurrencyField({ value, currency, onSave, isSaving, label = 'Amount' }: Props) {
  // A refund's amounts are entered without their sign.
  const amount = Math.abs(value ?? 0);
  const draft = useDraft<number | null>(amount, async (entered) => entered === null || (await onSave(entered)));
  const [isEditing, setIsEditing] = useState(false);
  const returnsFocus = useRef(false);
  const shown = draft.value === amount ? value : draft.value;

  if (!isEditing) {
    return (
      <EditableValue
        // Return and Escape leave the keyboard's focus where it was.
        ref={(button) => {
          if (returnsFocus.current) button?.focus();
          returnsFocus.current = false;
        }}
        label={label}
        text={typeof shown === 'number' ? formatCurrencyWithCode(shown, currency) : 'Add'}
        isPlaceholder={typeof shown !== 'number'}
        isSaving={isSaving}
        onPress={() => setIsEditing(true)}
      />
    );
  }
  return (
    <CurrencyInput
      autoFocus
      allowCents
      allowNullableValues
      selectTextOnFocus
      aria-label={label}
      sign={currency ? '' : undefined}
      value={draft.value}
      onChange={draft.change}
      onSubmitEditing={() => (returnsFocus.current = true)}
      onKeyPress={(event) => {
        if (event.nativeEvent.key !== 'Escape') return;
        event.preventDefault();
        returnsFocus.current = true;
        draft.cancel();
        setIsEditing(false);
      }}
      onBlur={() => {
        draft.finish();
        setIsEditing(false);
      }}
      className="w-30 p-0 text-right font-primary-medium text-lg tabular-nums"
    />
  );
}
